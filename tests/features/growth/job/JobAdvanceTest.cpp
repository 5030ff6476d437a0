#include "engine/Clock.h"
#include "features/growth/job/JobAdvancePopupUI.h"
#include "features/items/bag/ItemServices.h"
#include "game/Window.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/skills/SkillTreeManager.h"
#include "game/skills/SkillTreePageList.h"
#include "ground/data/tables/sets/JobType.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/growth/LearnedSkills.h"
#include "tests/game/npc/talk/TalkWorld.h"
#include "user/badges/InducingObject.h"
#include "user/items/UserItemData.h"

using testing::ElementsAre, testing::IsEmpty;
using enum JobBaseType;

namespace {

class JobAdvanceTest : public TalkWorld {
protected:
    static ::Ref<JobAdvancePopupUI> Popup() {
        return As<JobAdvancePopupUI>(OrvaneUIManager::FindTopUIControlByUIView(UIControlType::GAME_POPUP_JOB_ADVANCE));
    }
    void Open() {
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_JOB_ADVANCE);
        Wait(0.5);
    }
    void Choose(int choice) {
        Tap(Popup()->jobAdvanceSelect.at(choice)->advanceButton);
        WaitFor("Give up");
        Tap("OK");
        WaitFor("no way back");
        Tap("OK");
        Wait(0.5);
    }
    int JobOnServer() {
        int job = 0;
        OnServer([&](::User& user) { job = PlayedBy(user).job; });
        return job;
    }
    std::vector<int> Mailed() {
        std::vector<int> items;
        OnServer([&](::User& user) {
            for (const Mailbox::Letter& letter : user.account->Of<Mailbox>().letters) items.push_back(letter.gift.gift);
        });
        return items;
    }
};

TEST_F(JobAdvanceTest, JobsCanBePreviewedAndIncompleteRepliesAreRefused) {
    Join({.job = 1, .level = 45});
    FieldBot isa(server, {.name = "Isa"});
    Wait(4);
    Open();
    Picture("job_choice");
    Tap(Popup()->jobAdvanceSelect.at(1)->previewButton);
    Wait(1);
    Picture("job_preview");
    for (const auto& figure : {Popup()->maleButton, Popup()->femaleButton}) {
        Tap(figure);
        Wait(0.1);
        Clock::SetScale(0.02f); // slows the game down, as taking a picture takes some time
        Picture(figure == Popup()->maleButton ? "job_skill_male" : "job_skill_female");
        Clock::SetScale(1);
        Back();
        EXPECT_TRUE(Popup()->isPlaying && Popup()->isPreview)
            << "the back key must not close the window while a skill is shown";
        Wait(2);
        EXPECT_FALSE(Popup()->isPlaying);
    }
    Back();
    Wait(0.3);

    Tap(Popup()->jobAdvanceSelect.at(1)->advanceButton);
    WaitFor("Give up Warrior to become Blader");
    Picture("job_question");
    Tap("Cancel");
    Wait(0.3);
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(0.5);
    Tap(Popup()->jobAdvanceSelect.at(1)->previewButton);
    Wait(1);
    Picture("job_preview_upright");
    Back();
    Wait(0.3);
    ChangeAnswer(Protocol::REQUEST_CHANGE_JOB, [](auto&, auto&, GSObject& reply) {
        reply.PutByteArray("c2", std::make_shared<ByteArray>(std::vector<uint8_t>(3)));
    });
    ExpectError("\"c2\" is too short");
    Choose(1);
    EXPECT_EQ(Own().Job(), WARRIOR) << "an incomplete skill tree must not be accepted";
    EXPECT_FALSE(Popup());
}

TEST_F(JobAdvanceTest, NewJobStartsWithItsOwnSkillTreeAndAGift) {
    JoinInTown({.job = 4, .level = 45, .more = [](::User&, OwnedCharacter& c) { LearnedSkills::Of(c).Learn(14231); }});
    FieldBot isa(server, {.name = "Isa"});
    Wait(4);
    Tap(Npc(Tobin));
    ReadOnTo("Close");
    Tap("New job");
    ReadOnTo("Choose your new job");
    Wait(0.3);
    Choose(1);
    EXPECT_FALSE(Popup());
    EXPECT_EQ(std::pair(Own().Job(), JobOnServer()), std::pair(GUNSLINGER, 12));
    EXPECT_EQ(isa.Await(Protocol::REQUEST_CHANGE_JOB)->GetInt("2"), 12);
    const SkillTreeManager& skills = *SkillTreeManager::Instance();
    EXPECT_EQ(skills.m_MySkillTreeList->GetPage(1)->GetNode(0)->m_FirstData()->m_eJobBaseType, GUNSLINGER);
    EXPECT_FALSE(skills.m_MySkillTreeList->GetPage(1)->GetNode(3)->IsActivated());
    EXPECT_EQ(std::pair(skills.IsSkillEquiped(), skills.SkillEnchantPoint()),
              std::pair(false, skills.m_nSkillEnchantMaxPoint));
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::MAIL));
    EXPECT_THAT(Mailed(), ElementsAre(1027, 3001)) << "the gift includes a weapon";
    EXPECT_FALSE(Own().CharItemInfo.GetEquippedItem(ITEM_POS::WEAPON));
    WaitFor("See your bag, mailbox and skill tree.");
    picturesShowNotices = true;
    Picture("job_taken");
}

class EachNewJob : public JobAdvanceTest, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(JobAdvance, EachNewJob, testing::Range(5, 13));

TEST_P(EachNewJob, AttacksWithItsNewWeapon) {
    const int choice = (GetParam() - 5) % 2;
    Join({.job = static_cast<uint8_t>((GetParam() - 5) / 2 + 1), .level = 40, .map = 102, .x = 880, .y = 784});
    Wait(3);
    Open();
    Choose(choice);
    Wait(3);
    ASSERT_EQ(Own().Job(), JobBaseType{GetParam()});
    if (Mailed().size() > 1) {
        Tap("Mail");
        WaitFor("Mailbox");
        Wait(0.3);
        Tap("Claim all");
        Wait(3);
        Tap("CloseButton");
        Wait(3);
    }
    std::shared_ptr<UserItemData> weapon; // the newest weapon
    for (const auto& item : Own().CharItemInfo.UserItemList())
        if (item->m_Data->IsWeapon()) weapon = item;
    RequestGuard guard;
    ItemEquipmentService::EquipItemReq(guard, weapon);
    Wait(0.5);
    ASSERT_EQ(Own().CharItemInfo.GetEquippedItem(ITEM_POS::WEAPON), weapon);
    bool struck = false;
    Hold("Attack", 0.1);
    for (int i = 0; i < 20 && !struck; i++) {
        Wait(0.02);
        struck = Me().playerAttack->CurrentAttack() != nullptr;
    }
    EXPECT_TRUE(struck);
}

TEST_F(JobAdvanceTest, OtherPlayersNewJobIsVisible) {
    Join({.level = 45});
    FieldBot isa(server, {.name = "Isa", .job = 3, .level = 40});
    Wait(2);
    isa.Ask(Protocol::REQUEST_CHANGE_JOB, Keys({{"1", uint8_t{10}}}));
    Wait(0.5);
    EXPECT_EQ(Seen(isa.cid)->userCharacterData->Job(), ARTIST);
    EXPECT_EQ(Own().Job(), WARRIOR);
}

TEST_F(JobAdvanceTest, ServerRefusesLowLevelsAndWrongJobs) {
    FieldBot young(server, {.name = "Isa", .job = 3, .level = 39}),
        old(server, {.name = "Rowan", .job = 3, .level = 40});
    EXPECT_EQ(young.Ask(Protocol::REQUEST_CHANGE_JOB, Keys({{"1", uint8_t{10}}}))->GetByte("0"),
              ResultCode::LEVEL_CUT->Key);
    EXPECT_EQ(old.Ask(Protocol::REQUEST_CHANGE_JOB, Keys({{"1", uint8_t{5}}}))->GetByte("0"),
              ResultCode::NOT_VALUE->Key);
}

} // namespace
