#include "engine/Clock.h"
#include "features/growth/skilltree/Game_Popup_SkillTree_Detail.h"
#include "features/growth/skilltree/SkillTreeEquipUI.h"
#include "features/growth/skilltree/SkillTreeUI.h"
#include "game/Window.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/skills/SkillTreeManager.h"
#include "game/skills/SkillTreePageList.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/sets/JobType.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "sample/server/growth/LearnedSkills.h"
#include "tests/support/FieldTest.h"

namespace {

using Ids = std::array<int16_t, 3>;
using W = UIControlType;

class SkillWindowsTest : public FieldTest {
protected:
    static SkillTreeManager& Skills() { return *SkillTreeManager::Instance(); }
    static SkillTreeManager::Node At(int page, int position) {
        return Skills().m_MySkillTreeList->GetPage(page)->GetNode(position);
    }
    template <class T>
    static ::Ref<T> Top(const UIControlType* type) { return As<T>(OrvaneUIManager::FindTopUIControlByUIView(type)); }
    static ::Ref<SkillTreeUI> Tree() { return Top<SkillTreeUI>(W::WINDOW_SKILLTREE); }
    static ::Ref<SkillTreeEquipUI> Buttons() { return Top<SkillTreeEquipUI>(W::GAME_POPUP_SKILLTREE_EQUIP); }
    void TapSkill(int position) {
        Tap(Tree()->GetSlot(position));
        Wait(0.3);
    }
    void TapJobSkill(int page, int position) {
        Tap(Buttons()->FindSlot(*At(page, position)));
        Wait(0.3);
    }
    void Enter(Hero hero) {
        Join(hero);
        Wait(4);
    }
    std::pair<Ids, int> OnTheServer() {
        std::pair<Ids, int> found;
        OnServer([&](::User& user) {
            LearnedSkills& skills = LearnedSkills::Of(PlayedBy(user));
            for (const int i : {0, 1, 2}) found.first[i] = static_cast<int16_t>(skills.SkillIn(i));
            found.second = skills.enchantPoints;
        });
        return found;
    }
};

TEST_F(SkillWindowsTest, SkillIsLearnedEquippedUsedUpgradedAndRemoved) {
    Enter({.job = 1, .level = 12, .map = 102});
    Tap("Menu");
    Tap("Skills");
    Tap("Skill tree");
    Wait(0.5);
    Picture("skill_tree");
    TapSkill(8);
    WaitFor("at level 16");
    Picture("skill_locked");
    Tap("SkillTreeDetailUI/CloseButton");
    Wait(0.3);
    TapSkill(3);
    WaitFor("Spend skill points");
    Picture("skill_learnable");

    const int points = Skills().SkillPoint();
    Tap("m_btnActivate");
    WaitFor("To put it on a button now");
    Picture("skill_learned");
    EXPECT_EQ(Skills().SkillPoint(), points - 1);
    Tap("Skill slots");
    Wait(0.5);
    ASSERT_TRUE(Buttons());
    EXPECT_EQ(Buttons()->m_CurrSlot->m_NodeData, At(1, 3));
    EXPECT_FALSE(At(1, 3)->IsNew);
    Picture("skill_buttons");
    Tap("Equip");
    WaitFor("Choose where it goes");
    Picture("skill_choose_button");
    Tap(Buttons()->m_SkillSlotList.at(2));
    Wait(0.3);
    EXPECT_EQ(Skills().m_nEquipedSkillId, (Ids{11001, 11003, 13011}));
    EXPECT_EQ(OnTheServer().first, Skills().m_nEquipedSkillId);
    Picture("skill_on_button");

    Tap("SkillTreeEquipUI/CloseButton");
    Wait(0.3);
    const int enchantPoints = Skills().SkillEnchantPoint();
    Wait(3);
    Tap("m_btnLevelUp");
    Wait(0.15);
    Clock::SetScale(0.05f);
    Picture("skill_raised");
    Clock::SetScale(1);
    EXPECT_EQ(std::pair(At(1, 3)->m_nLevel(), Skills().SkillEnchantPoint()), std::pair(2, enchantPoints - 2));
    EXPECT_EQ(OnTheServer(), std::pair(Ids{11001, 11003, 13012}, enchantPoints - 2));
    Back();
    Wait(0.3);
    Back();
    Wait(0.3);
    OrvaneUIManager::Instance()->CloseAllUI();
    Wait(0.3);

    Wait(2);
    Me().playerHealth->SetEnergy(100);
    Tap("Skill3");
    Wait(0.3);
    Picture("skill_cast");
    EXPECT_EQ(Me().playerHealth->FP(), 100 - 16);
    EXPECT_NE(Read("Skill3"), "") << "the cooldown is shown";
    Wait(8);
    OrvaneUIManager::OpenUIControl(W::GAME_POPUP_SKILLTREE_EQUIP);
    Wait(0.5);
    TapJobSkill(1, 3);
    Tap("Take out");
    Wait(0.2);
    Tap("Equip"); // as in a double tap: it is the same button, with a new caption
    Wait(0.3);
    EXPECT_EQ(OnTheServer().first, (Ids{11001, 11003, 0}));
    EXPECT_FALSE(Sees("Choose where it goes"));
}

TEST_F(SkillWindowsTest, SkillSlotsOpenEvenIfTheTreeWasReloaded) {
    Enter({.job = 1, .level = 12});
    Game_Popup_SkillTree_Detail::Open(At(1, 3));
    Wait(0.3);
    Tap("m_btnActivate");
    WaitFor("To put it on a button now");
    Skills().ResetSkillTree();
    Wait(0.3); // the skill tree is also reset when a map is joined
    Tap("Skill slots");
    Wait(0.5);
    ASSERT_TRUE(Buttons() && Buttons()->m_CurrSlot);
    EXPECT_EQ(Buttons()->m_CurrSlot->m_NodeData, At(1, 3));
}

TEST_F(SkillWindowsTest, ResetCostsDiamondsAndClearsTheSkills) {
    Enter({.job = 2, .level = 12, .more = [](::User& user, OwnedCharacter& c) {
               for (const int row : {12231, 12241, 12232}) LearnedSkills::Of(c).Learn(row);
               Belongings::Of(user).freeDia = 150;
           }});
    OrvaneUIManager::OpenUIControl(W::GAME_POPUP_SKILLTREE_EQUIP);
    Wait(0.3);
    TapJobSkill(1, 4);
    OrvaneUIManager::OpenUIControl(W::WINDOW_SKILLTREE);
    Wait(0.3);
    Tap("Reset");
    WaitFor("Forget all skills");
    Picture("skill_reset");
    OnServer([&](::User& user) { Belongings::Of(user).freeDia = 0; });
    Tap("OK");
    Wait(0.5);
    EXPECT_TRUE(At(1, 3)->IsActivated());
    OnServer([&](::User& user) { Belongings::Of(user).freeDia = 150; });
    if (CanTap("OK")) {
        Tap("OK");
        Wait(0.3);
    }
    Tap("Reset");
    WaitFor("Forget all skills");
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(std::pair(At(1, 3)->IsActivated(), AccountDataManager::Instance()->Dia()), std::pair(false, 50));
    EXPECT_EQ(OnTheServer().first, Ids{});
    Tap("Reset");
    WaitFor("nothing to forget"); // no price is shown
    Picture("skill_reset_nothing");
    Tap("OK");
    Wait(0.3);
    OnServer([](::User& user) { Belongings::Of(user).freeDia = 150; });
    AccountDataManager::Instance()->SetFreeDia(150);
    Skills().Request_InitSkillTree(); // nothing is charged, as nothing is reset
    WaitFor("Couldn't reset");
    Tap("OK");
    Wait(0.3);
    OnServer([](::User& user) { EXPECT_EQ(Belongings::Of(user).freeDia, 150); });
    Tap("SkillTreeUI/CloseButton");
    Wait(0.3);
    EXPECT_EQ(Buttons()->m_CurrSlot->m_NodeData, At(1, 0)) << "the slot must show the new tree's skill";
    Tap("Equip");
    Tap(Buttons()->m_SkillSlotList.at(1));
    Wait(0.3);
    EXPECT_EQ(OnTheServer().first, (Ids{0, 11001, 0}));
    Tap(Buttons()->m_SkillSlotList.at(0));
    Tap(Buttons()->m_SkillSlotList.at(1));
    Wait(0.3);
    EXPECT_EQ(OnTheServer().first, (Ids{0, 11001, 0})) << "if no skill is selected, a tap only selects the slot";
}

TEST_F(SkillWindowsTest, UnlearnedSkillOpensItsDetails) {
    Enter({.job = 3, .level = 30, .map = 102});
    Tap("Skill3/plusButton");
    Wait(0.5);
    Tap("Mastery");
    Wait(0.3);
    TapJobSkill(2, 1);
    WaitFor("haven't learned");
    Tap("Learn");
    Wait(0.5);
    EXPECT_TRUE(Sees("at level 10, after:"));
    Picture("skill_requires_others");
    Back();
    Wait(0.3);
    Tap("Wizard");
    Wait(0.3);
    TapSkill(1);
    WaitFor("LV.1 Battle Cry");
    const auto& asked = Watch(Protocol::CHARACTERISTIC_UPDATE);
    const int points = Skills().SkillEnchantPoint();
    int spare = 0;
    OnServer([&](::User& user) { std::swap(LearnedSkills::Of(PlayedBy(user)).enchantPoints, spare); });
    Tap("m_btnLevelUp");
    Wait(0.5);
    if (CanTap("OK")) {
        Tap("OK");
        Wait(0.3);
    }
    EXPECT_EQ(std::pair(At(1, 1)->m_nLevel(), Skills().SkillEnchantPoint()), std::pair(1, points));
    OnServer([&](::User& user) { std::swap(LearnedSkills::Of(PlayedBy(user)).enchantPoints, spare); });
    const Vector2 button = PlaceOf("m_btnLevelUp");
    TapAt(button);
    TapAt(button);
    Wait(0.5);
    EXPECT_EQ(At(1, 1)->m_nLevel(), 2) << "a double tap must count only once";
    EXPECT_EQ(asked.size(), 2u);
    for (int i = 0; i < 3 && CanTap("m_btnLevelUp"); i++) {
        Tap("m_btnLevelUp");
        Wait(0.3);
    }
    EXPECT_TRUE(Sees("LV.MAX"));
    Picture("skill_highest");
}

/// The window shrinks at the last level, while the finger is still where the button was.
TEST_F(SkillWindowsTest, ExtraTapAtTheHighestLevelClosesNothing) {
    Enter({.job = 3, .level = 60});
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    OrvaneUIManager::OpenUIControl(W::WINDOW_SKILLTREE);
    Wait(0.5);
    TapSkill(0);
    Vector2 button;
    for (int level = 0; level < 20 && CanTap("m_btnLevelUp"); level++) {
        button = PlaceOf("m_btnLevelUp");
        TapAt(button);
        Wait(0.4);
    }
    EXPECT_TRUE(Sees("LV.MAX"));
    TapAt(button);
    Wait(0.3);
    Picture("skill_highest_upright");
    EXPECT_TRUE(Sees("LV.MAX"));
}

TEST_F(SkillWindowsTest, EachJobHasItsOwnSkillTree) {
    Enter({.job = 1, .level = 60});
    std::set<std::vector<int>> trees;
    for (int job = 1; job <= 12; job++) {
        Own().SetJob(JobBaseType{job});
        Skills().InitSkillLevelInfo(JobBaseType{job});
        for (const int place : {2, 3, 4, 6})
            Skills().m_nSkillLevelInfoList[place] = static_cast<uint8_t>(place % 3 + 1);
        Skills().ResetSkillTree();
        OrvaneUIManager::OpenUIControl(W::WINDOW_SKILLTREE);
        Wait(0.3);
        std::vector<int> skills;
        for (const auto& node : Skills().m_MySkillTreeList->Nodes()) skills.push_back(node->m_FirstData()->m_nNameId);
        EXPECT_GE(skills.size(), 15u) << job;
        EXPECT_GE(At(1, 0)->m_nMaxLevel(), 2) << job;
        trees.insert(skills);
        Picture("tree_" + std::to_string(job));
        Tree()->GoToPage(2);
        Wait(0.2);
        Picture("tree_" + std::to_string(job) + "_2");
        Back();
        Wait(0.3);
    }
    EXPECT_EQ(trees.size(), 12u);
}

TEST_F(SkillWindowsTest, LongSkillListScrollsAndEmptyPagesAreHidden) {
    Enter({.job = 9, .level = 60});
    OrvaneUIManager::OpenUIControl(W::GAME_POPUP_SKILLTREE_EQUIP);
    Wait(0.5);
    const auto window = Buttons();
    EXPECT_EQ(window->m_SlotList.size(), 10u);
    EXPECT_EQ(std::pair(window->TopArrow->ActiveInScene(), window->BottomArrow->ActiveInScene()),
              std::pair(false, true));
    Picture("skill_list_long", {"BottomArrow"});
    Drag(window->m_SlotList.at(4), {0, 120});
    Wait(1);
    EXPECT_EQ(std::pair(window->TopArrow->ActiveInScene(), window->BottomArrow->ActiveInScene()),
              std::pair(true, false));
    EXPECT_TRUE(CanTap(window->m_SlotList.back()));
    Tap("Mastery");
    Wait(0.3);
    EXPECT_FALSE(window->ArrowRoot->ActiveSelf());

    Own().SetJob(JobBaseType::WARLORD);
    Skills().InitSkillLevelInfo(JobBaseType::WARLORD);
    Skills().ResetSkillTree();
    Wait(0.3);
    EXPECT_EQ(window->m_CurrSlot->m_NodeData, At(1, 0));
    EXPECT_FALSE(Sees("Legend")) << "that page has no skill that could be put on a button";
}

} // namespace
