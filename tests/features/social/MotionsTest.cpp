#include "engine/draw/Material.h"
#include "engine/draw/MeshRenderer.h"
#include "features/social/motion/SocialMotionPanels.h"
#include "features/social/motion/SocialMotionPopup.h"
#include "game/character/motion/SocialMotionManager.h"
#include "game/character/motion/SocialMotionPlayData.h"
#include "game/character/motion/SocialMotionSlot.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/HudWidget.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/data/tables/social/SocialMotionDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/field/Veteran.h"
#include "tests/support/FieldTest.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"

using testing::ElementsAre;
using testing::HasSubstr;

class MotionsTest : public FieldTest {
protected:
    static SocialMotionManager& Manager() { return *SocialMotionManager::Instance(); }
    static const SocialMotionPlayData* Playing() { return Me().playerSocialMotion->m_NowPlayData.get(); }
    static bool IsOpen() { return OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_SOCIALMOTION); }
    void Open() {
        Tap("BFSocialMotionButton");
        Wait(0.3);
    }
    static Hero Grown(const std::string& name) { return {.name = name, .level = 20, .x = 700, .y = 800}; }
};

TEST_F(MotionsTest, MotionIsChosenFromThePagesAndPlayed) {
    Join(Grown("Arin"));
    const auto& sent = Watch(Protocol::REQUEST_SNS_MOTION);
    Open();
    Picture("motions", {"contentContainer"});
    EXPECT_TRUE(Sees("High Five")) << "the newest motion comes first";
    EXPECT_FALSE(Sees("Curtsy")) << "only women have this motion";
    EXPECT_FALSE(Sees("Sit Down")) << "this motion is hidden";
    Tap("leftArrow");
    Wait(1);
    Picture("motions_page2", {"contentContainer"});
    EXPECT_EQ(Manager().socialPopupPage, 1);
    Tap("CloseButton");
    Open();
    EXPECT_EQ(Manager().socialPopupPage, 1) << "the window must open on the page where it was closed";
    Tap("rightArrow");
    Wait(1);
    Tap(Target("Cheer").Nth(0));
    Wait(0.3);
    EXPECT_FALSE(IsOpen());
    ASSERT_TRUE(Playing());
    EXPECT_EQ(Playing()->m_Data->id, 5);
    EXPECT_EQ(sent.size(), 1u);
    Picture("motions_bubble");
    EXPECT_EQ(Manager().GetSocialList(SOCIAL_MOTION_LIST_TYPE::LAST).back(), 5);
    Wait(3);
    EXPECT_FALSE(Playing());
    Tap("Turn");
    Wait(1);
    Open();
    Picture("motions_portrait", {"contentContainer"});
}

TEST_F(MotionsTest, ParticlesStayInsideTheWindowsMask) {
    const auto effect = SceneObject::Create("effect");
    for (const char* shader : {"Particles/Additive", "Sprite", "Text"}) {
        const auto particles = SceneObject::Create(shader);
        particles->SetParent(effect);
        particles->Add<MeshRenderer>()->SetSharedMaterial(std::make_shared<Material>(shader));
    }
    SocialMotionManager::UseStencilShaders(effect);
    std::vector<std::string> names;
    for (const auto& material : CustomUtils::OwnMaterialsBelow(effect, true)) names.push_back(material->shader->Name());
    EXPECT_THAT(names, ElementsAre("Orvane/Stencil/Particles/Additive", "Orvane/Stencil/Sprite", "Text"));
    Destroy(effect);
}

TEST_F(MotionsTest, LockedMotionsSayWhereToGetThem) {
    Join(Grown("Arin"));
    Tap(Me().modelRoot);
    Wait(0.3);
    ASSERT_TRUE(IsOpen());
    EXPECT_FALSE(Manager().isTouchAvaliable(false));
    Tap("Salute");
    WaitFor("Look for it in the beauty shop?");
    Tap("NoButton");
    Tap("leftArrow");
    Wait(1);
    Tap("Dance for Two");
    WaitFor("You learn this motion from: Dancing Shoes");
    Tap("OK");
    EXPECT_TRUE(IsOpen());
}

TEST_F(MotionsTest, MotionOfAnotherCharacterIsLocked) {
    Join(Grown("Arin"));
    constexpr int danceForTwo = 30001;
    Manager().SaveSocialList(SOCIAL_MOTION_LIST_TYPE::LAST, {danceForTwo});
    Open();
    Tap("Dance for Two");
    WaitFor("You learn this motion from: Dancing Shoes");
}

TEST_F(MotionsTest, MotionMissingFromTheTablesDoesNothing) {
    Join(Grown("Arin"));
    Manager().SaveSocialList(SOCIAL_MOTION_LIST_TYPE::LAST, {1, 2, 3, 12345}); // the newest motion comes last
    Open();
    Tap(Target("socialPos/SocialMotionSlot").Nth(0));
    Wait(0.2);
    EXPECT_TRUE(IsOpen());
    EXPECT_FALSE(Playing());
}

TEST_F(MotionsTest, ItemTeachesAMotion) {
    Join(Veteran());
    const auto knows = [] { return SocialMotionDataManager::Instance()->HasSocialMotion(30001); };
    Open();
    Tap("CloseButton");
    EXPECT_FALSE(knows());
    const auto shoes = Own().CharItemInfo.GetUserItem(3231);
    ASSERT_TRUE(shoes);
    shoes->ItemConsumer->Use();
    WaitFor("You have learned a new motion.");
    Wait(2.5);
    Open();
    EXPECT_TRUE(knows());
    EXPECT_TRUE(Sees("Dance for Two"));
}

TEST_F(MotionsTest, MotionIsJoinedByTappingTheBubble) {
    Join(Grown("Arin"));
    FieldBot isa(server, Grown("Isa"));
    isa.Ask(Protocol::REQUEST_SNS_MOTION, Keys({{"1", int16_t{10001}}}));
    Settle();
    Seen(isa.cid)->userCharacterData->GuildName = "Oaks";
    Seen(isa.cid)->userCharacterData->SetCallName("Slime Friend");
    Wait(0.5);
    Picture("motions_offer");
    EXPECT_TRUE(Sees("Join in!"));
    EXPECT_FALSE(Sees("Slime Friend")) << "the bubble takes the place of the title";
    Seen(isa.cid)->playerSocialMotion->OnClickSlot();
    Wait(0.2);
    ASSERT_TRUE(Playing());
    EXPECT_EQ(Playing()->m_nPlayPartnerCid, isa.cid);
    Wait(0.3);
    Picture("motions_high_five"); // the two players face each other
}

TEST_F(MotionsTest, PlayerDoesNotWaitForATakenPartner) {
    Join(Grown("Arin"));
    FieldBot isa(server, Grown("Isa")), bo(server, Grown("Bo"));
    isa.Ask(Protocol::REQUEST_SNS_MOTION, Keys({{"1", int16_t{10001}}}));
    bo.Ask(Protocol::REQUEST_DUO_SNS_MOTION, Keys({{"1", int16_t{10001}}, {"2", isa.cid}}));
    Settle();
    Seen(isa.cid)->playerSocialMotion->OnClickSlot(); // as if the player had tapped Isa before Bo joined her
    Wait(0.3);
    EXPECT_FALSE(Playing()) << "the player would wait for Isa forever";
}

TEST_F(MotionsTest, SharedMotionEndsIfBothLeaveTheMap) {
    Join(Grown("Arin"));
    AllowError("Recieved previous exit packet"); // Isa leaves the town just before the player
    FieldBot isa(server, Grown("Isa"));
    isa.Ask(Protocol::REQUEST_SNS_MOTION, Keys({{"1", int16_t{10001}}}));
    Settle();
    Seen(isa.cid)->playerSocialMotion->OnClickSlot();
    isa.Await(Protocol::REQUEST_DUO_SNS_MOTION); // the reply is on its way
    isa.TakePortal(1);
    TakePortal(1);
    EXPECT_TRUE(Seen(isa.cid));
    EXPECT_FALSE(Playing());
}

TEST_F(MotionsTest, UnownedMotionIsRefused) {
    Join(Grown("Arin"));
    Me().playerSocialMotion->PlaySocialMotion(SocialMotionDataManager::Instance()->GetSocialMotionDataById(5001), false,
                                              true);
    Wait(0.3);
    Tap("OK");
    EXPECT_FALSE(Playing());
    Open();
    EXPECT_TRUE(IsOpen());
}

TEST_F(MotionsTest, FireworkIsUsedUpOnlyByItsOwner) {
    Join(Veteran());
    const auto left = [] { return Own().CharItemInfo.GetUserItemCount(3232); };
    const auto slot = BattleFieldUI::Instance()->ObjectOf(HudWidget::SocialMotionSlot);
    slot->SetActive(true);
    Wait(0.2);
    Picture("motions_fireworks");
    const int before = left();
    for (int i = 1; i <= 2; i++) {
        Tap("btnSocialMotionSlot");
        Wait(0.3);
        EXPECT_EQ(left(), before - i) << "fireworks must work a second time";
        Wait(4);
    }
    const int64_t serial = Own().CharItemInfo.GetUserItem(3232)->GetSequence();
    Push(Protocol::REQUEST_SNS_MOTION, Keys({{"1", int16_t{7}}, {"c", 12345}, {"2", serial}}));
    EXPECT_EQ(left(), before - 2);

    OnServer([](::User& user) { user.Lag(); });
    Tap("btnSocialMotionSlot");
    MAPEVENT toTheMeadow{};
    toTheMeadow.No = 1;
    Hub().Request_Move_FieldMap(toTheMeadow);
    OnServer([](::User& user) { user.CatchUp(); });
    UntilPlaying(102);
    EXPECT_EQ(left(), before - 3) << "the reply came when the player had already left";
    EXPECT_FALSE(Playing());
}

TEST_F(MotionsTest, ListsKeepThePlayersOrder) {
    using enum SOCIAL_MOTION_LIST_TYPE;
    Join(Grown("Arin"));
    std::vector<int>& special = SocialMotionDataManager::Instance()->g_SpecialMotionIdList;
    special = {10001};
    EXPECT_THAT(Manager().GetSocialList(LAST), ElementsAre(1, 2, 3, 4));
    Manager().SaveSocialList(NORMAL, {10001, 2, 1});
    special = {10001, 5001};
    EXPECT_THAT(Manager().GetSocialList(NORMAL), ElementsAre(10001, 2, 1, 3, 4, 5, 6, 7, 9001, 5001));
    special = {5001};
    EXPECT_THAT(Manager().GetSocialList(NORMAL), ElementsAre(1, 2, 3, 4, 5, 6, 7, 9001, 5001));
}

TEST_F(MotionsTest, QuickSlotsUnlockWithLevelAndJob) {
    using enum E_SOCIAL_MOTION_KIND;
    Join(Grown("Arin"));
    EXPECT_TRUE(Manager().GetOpenState(DANCE_1));
    EXPECT_FALSE(Manager().GetOpenState(DANCE_2) || Manager().GetOpenState(DANCE_3));
    std::vector<E_SOCIAL_MOTION_KIND> opened;
    Manager().g_OnOpenSocialMotionSlot.Add(nullptr, [&](E_SOCIAL_MOTION_KIND kind) { opened.push_back(kind); });
    Own().SetLevel(25);
    Own().SetLevel(26);
    EXPECT_THAT(opened, ElementsAre(DANCE_2));
    Own().SetJob(JobBaseType{7});
    Own().OnJobAdvance();
    EXPECT_TRUE(Manager().GetOpenState(DANCE_3));
}

TEST_F(MotionsTest, PanelsShowTheMotions) {
    Join(Veteran());
    const auto list = OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_SOCIALMOTION_LIST);
    Wait(0.3);
    Picture("motions_list");
    list->Close();
    Wait(0.2);

    const auto edit =
        As<SocialMotionPopup_Edit>(OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_SOCIALMOTION_EDIT));
    Wait(0.3);
    Tap(Target("quickSlots/SocialMotionSlot").Nth(0));
    Wait(0.2);
    Picture("motions_edit");
    EXPECT_EQ(edit->m_eEditState, SocialMotionPopup_Edit::E_EDIT_STATE::EDITING);
    Tap("Wave");
    Wait(0.2);
    EXPECT_EQ(edit->m_eEditState, SocialMotionPopup_Edit::E_EDIT_STATE::READY);
    edit->Close();
    Wait(0.2);

    const auto preview =
        As<SocialMotionPopup_Preview>(OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_SOCIALMOTION_PREVIEW));
    preview->InitByData(SocialMotionDataManager::Instance()->GetSocialMotionDataById(10001), "Yours");
    Wait(0.5);
    Picture("motions_preview");
    EXPECT_TRUE(Sees("Celebrate with a friend."));
}
