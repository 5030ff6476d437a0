/*
 * Checks the power saving mode of the field: what starts it, what it counts and shows while the
 * field is dark, and what ends it. Most tests join, let the field settle and enter the mode
 * directly through GoDark; those about idling let long frames pass instead. Gains are paid on the
 * server and then handed to the client, and the tests compare them with the mode's own lists and
 * with the texts on the screen. Several also read the field camera's layers before and after,
 * because the mode switches them off and must restore them.
 */
#include "app/settings/powersaving/PowerSavingManager.h"
#include "engine/device/Input.h"
#include "engine/device/Preferences.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawStats.h"
#include "engine/draw/Screen.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/hud/NotificationUI.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "sample/server/account/Pay.h"
#include "sample/server/field/Veteran.h"
#include "tests/support/FieldTest.h"
#include "user/account/Gains.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"
#include "user/services/WebViewPopup.h"

using W = UIControlType;

class PowerSavingTest : public FieldTest {
protected:
    PowerSavingTest() { playsInTheDark = true; }
    static PowerSavingManager& Mode() { return *PowerSavingManager::Instance(); }
    static bool IsOpen(const UIControlType* type) { return bool(OrvaneUIManager::FindUIControlByUIView(type)); }
    /// Stays idle until this many seconds before power saving starts.
    void IdleTo(float secondsLeft) { Frame(180 - secondsLeft); }
    // Pays the gifts to the user on the server first and then gives the client the same result, so
    // that both sides own the same things. The reply is filled inside OnServer, which is why
    // TakeGains has to come second.
    void Gain(const std::vector<GiftData>& gifts) {
        Record reply;
        OnServer([&](::User& user) {
            reply = Keys({});
            reply->PutGSArray("1", Pay(user, gifts));
        });
        TakeGains(reply, {.goods = "1"});
    }
    // Skips the idle countdown. Tests that need the state from before, such as the camera's layers
    // or the experience, must read it before this call.
    void GoDark() {
        Mode().Enter();
        Wait(0.5);
        ASSERT_TRUE(Mode().InPowerSavingMode);
    }
    // Asks for the main camera anew at each call, so the result also fits after a change of the
    // map. A mask of 0 means that the camera draws no layer.
    static int FieldLayers() { return StageMapCamera::Main()->tkCamera->ScreenCamera()->layerMask; }
};

TEST_F(PowerSavingTest, BackKeyFirstClosesAnOpenDropdown) {
    Join({.level = 10});
    GoDark();
    Tap("Idle time");
    Wait(0.3);
    Back();
    Wait(0.3);
    // The list of idle times takes the first back key for itself. That the button can be tapped
    // again shows that nothing covers it any more.
    EXPECT_TRUE(Mode().InPowerSavingMode);
    EXPECT_TRUE(CanTap("Idle time"));
}

TEST_F(PowerSavingTest, IdleGameCountsDownThenGoesDarkAndContinues) {
    Join({.level = 10});
    Wait(2);
    // The setting counts in minutes: 3 is the 180 seconds that IdleTo reckons with. A test that
    // stores another time can't use IdleTo afterwards.
    EXPECT_EQ(Preferences::GetInt("PowerSavingAutoStartTime"), 3);
    IdleTo(10);
    Wait(1); // such a long frame ends the old notice
    EXPECT_TRUE(Sees("goes dark in"));
    picturesShowNotices = true;
    Picture("dark_countdown");
    picturesShowNotices = false;
    Tap("Jump");
    // Without the tap the mode would be due by now: 2 + 170 + 1 + 8 = 181 seconds have been waited
    // since joining, and the limit is 180.
    Wait(8);
    EXPECT_FALSE(Mode().InPowerSavingMode) << "a touch restarts the countdown";
    IdleTo(10);
    Input::Feed(Input::Key::Any);
    // 8 + 170 + 12 = 190 seconds have passed since the tap, so it's the key that keeps the mode
    // off.
    Wait(12);
    EXPECT_FALSE(Mode().InPowerSavingMode) << "so does a key";
    IdleTo(0);
    Wait(2);
    ASSERT_TRUE(Mode().InPowerSavingMode);
    const int gold = Own().Gold();
    // No gift is announced here. The shown 120 has to come from the change of the balance itself.
    Own().SetGold(gold + 120);
    Wait(0.2);
    EXPECT_EQ(Read("ElyCount"), "120");
    Picture("dark");
    Back();
    Wait(0.5);
    Picture("dark_gold"); // the only gain is gold
    Tap("OK");
    GoDark();

    // Death and revival are set on the client alone, to see the warning come and go while the mode
    // goes on.
    Me().playerHealth->OnDeath();
    Wait(0.2);
    EXPECT_TRUE(Sees("has fallen"));
    Me().playerHealth->OnRevival();
    Wait(0.2);
    EXPECT_FALSE(Sees("has fallen"));
}

TEST_F(PowerSavingTest, ReceivedItemsAreShownAfterwards) {
    Join({.level = 10, .items = {{3001, 5}}});
    Wait(1);
    // Read while the field is still drawn, to compare with after the mode has ended.
    const int layers = FieldLayers();
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(0.5);
    GoDark();
    EXPECT_EQ(FieldLayers(), 0);
    // Both rounds together give 4 of item 3001, which share one entry, and two of item 1002, which
    // get an entry each. That makes three entries for items and two for pets. The 5 potions owned
    // from the start don't count as gains.
    for (int i = 0; i < 2; i++)
        Gain({{E_GIFT_TYPE::ITEM, 3001, 2}, {E_GIFT_TYPE::ITEM, 1002, 1}, {E_GIFT_TYPE::PET, 9001, 1}});
    // This notice waits behind the dark screen. The loop at the end of the test checks that it
    // doesn't follow once the list has shown the pet.
    NotificationUI::OfField()->AddNotification({NotificationType::PET, 9001, 5});
    EXPECT_EQ(std::pair(Mode().GainItems.size(), Mode().GainPets.size()), std::pair(size_t{3}, size_t{2}))
        << "potions are stacked";
    EXPECT_EQ(Mode().GainItems.front()->m_nItemCount, 4);
    Tap("LockOffBtn");
    // Leaving by the button asks first, and refusing must leave the mode as it was.
    Tap("Cancel");
    Wait(0.2);
    EXPECT_TRUE(Mode().InPowerSavingMode);
    Tap("SettingBtn");
    Wait(0.2);
    Picture("dark_idle_time");
    Tap("After 10 minutes");
    Tap("SettingPopupCloseBtn");
    Wait(0.1);
    EXPECT_EQ(Preferences::GetInt("PowerSavingAutoStartTime"), 10);
    Tap("LockOffBtn");
    Wait(0.2);
    Tap("OK");
    Wait(0.5);
    EXPECT_FALSE(Mode().InPowerSavingMode || IsOpen(W::POWER_SAVING_UI));
    EXPECT_TRUE(IsOpen(W::POWER_SAVING_RESULT_UI));
    Picture("dark_gains");
    EXPECT_EQ(FieldLayers(), layers);
    EXPECT_EQ(ScreenWrapper::CurScreenMode(), ScreenWrapper::ScreenMode::Portrait);
    Tap("OK");
    // Looks ten times a second for 6 seconds, because a notice that shows up briefly could be
    // missed by a single look at the end.
    for (int i = 0; i < 60; i++) {
        Wait(0.1);
        ASSERT_FALSE(Sees("Pip")) << "it was already shown in the list";
    }
}

TEST_F(PowerSavingTest, BackKeyEndsItAndWithoutRewardsNoListOpens) {
    Join();
    Wait(1);
    GoDark();
    Back();
    Wait(0.5);
    EXPECT_FALSE(Mode().InPowerSavingMode);
    // With nothing gained there is no result to close, so the field must take input again at once.
    EXPECT_FALSE(OrvaneUIManager::Instance()->IsActiveUIItem());
    EXPECT_EQ(WhyNot("Jump"), "");
}

TEST_F(PowerSavingTest, PopupsOpenedMeanwhileStayHiddenAndIgnoreTheBackKey) {
    Join();
    Wait(1);
    GoDark();
    Tap("LockOffBtn");
    // Set if the back key reaches the hidden party question, whose refusal it would trigger. Back
    // is pressed twice below: the first closes the mode's own question, the second ends the mode,
    // and neither may answer the popup behind.
    bool isRefused = false;
    OrvaneUIManager::YesNoPopup("Join our party?", {}, [&] { isRefused = true; });
    NotificationUI::OfField()->ShowSmallNotification("Somebody waves.");
    Wait(0.3);
    EXPECT_TRUE(Sees("Cancel")) << "the question of the power saving mode stays in front";
    EXPECT_FALSE(Sees("Join our party?") || Sees("Somebody waves."));
    picturesShowNotices = true;
    Picture("dark_question");
    Back();
    Wait(0.3);
    EXPECT_TRUE(Mode().InPowerSavingMode) << "only the question is closed";
    Back();
    Wait(0.5);
    EXPECT_FALSE(Mode().InPowerSavingMode || isRefused);
    EXPECT_TRUE(Sees("Join our party?"));
}

TEST_F(PowerSavingTest, ChatMessagesCauseNoErrors) {
    Join({.level = 10});
    FieldBot isa(server, {.name = "Isa"});
    Wait(1);
    GoDark();
    isa.Send(Protocol::REQUEST_FIELD_CHAT_MSG, Keys({{"1", std::string("Hello!")}}));
    isa.Settle();
    Wait(1); // must not log an error
    EXPECT_TRUE(Mode().InPowerSavingMode);
}

TEST_F(PowerSavingTest, AfterASignOutTheRewardsAreStillShown) {
    Join({.level = 10, .items = {{3001, 5}}});
    Wait(1);
    GoDark();
    Gain({{E_GIFT_TYPE::GOLD, 0, 250}, {E_GIFT_TYPE::ITEM, 3001, 2}, {E_GIFT_TYPE::PET, 9001, 1}});
    Wait(0.2);
    // The sign-out leads to the login scene, so the gains must outlive the field. The first OK
    // answers the message, the second closes the list that is still open on the title.
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT, "You were signed out.");
    Wait(0.5);
    Picture("dark_signed_out");
    Tap("OK");
    UntilScene(GameScene::Login);
    Wait(2);
    Picture("dark_signed_out_title");
    EXPECT_TRUE(Sees("250"));
    Tap("OK");
    Wait(0.3);
    EXPECT_FALSE(IsOpen(W::POWER_SAVING_RESULT_UI));
}

TEST_F(PowerSavingTest, ContinuesThroughAPortalButEndsOutsideTheField) {
    Join({.level = 20, .map = 102});
    Wait(1);
    GoDark();
    TakePortal(5);
    Wait(1);
    EXPECT_TRUE(Mode().InPowerSavingMode && IsOpen(W::POWER_SAVING_UI));
    // The camera is looked up again after the portal, so this checks the one used on the new map.
    EXPECT_EQ(FieldLayers(), 0);
}

TEST_F(PowerSavingTest, HeroKeepsFighting) {
    Hero hero = Veteran();
    hero.map = 102;
    hero.x = 900;
    hero.y = 784;
    Join(hero);
    Wait(1);
    Tap("autoButton");
    Wait(0.5);
    const int before = Own().EXP(); // the first attack may already have killed a monster
    GoDark();
    Wait(40);
    EXPECT_TRUE(Mode().InPowerSavingMode);
    EXPECT_GT(Own().EXP(), before);
    // The mode counts from its start. The value to compare with is therefore read right before
    // GoDark, with no frame in between that could add experience.
    EXPECT_EQ(Mode().GainExp, Own().EXP() - before);
    EXPECT_EQ(Read("ExpCount"), TextOf(Mode().GainExp));
    Picture("dark_fight");
}

TEST_F(PowerSavingTest, HeroDeathShowsAWarning) {
    Join({.level = 10, .map = 102, .x = 1200, .y = 784});
    Wait(1);
    // A potion drunk automatically would put off the death this test waits for.
    UserGameSettings::SetAllowAutoPotion(0);
    GoDark();
    // Server and client must agree on the 3 health points; otherwise one side could still think
    // the hero healthy when the next hit lands.
    OnServer([](::User& user) { PlayedBy(user).hp = 3; });
    Me().playerHealth->SetHP(3);
    for (int i = 0; i < 60 && Mode().IsCharcterAlive; i++) Wait(1);
    WaitFor("has fallen");
    Picture("dark_fallen");
    Back();
    Wait(0.5);
    EXPECT_FALSE(Mode().InPowerSavingMode);
    EXPECT_TRUE(IsOpen(W::GAME_POPUP_REBIRTH));
    Picture("dark_fallen_back");
}

TEST_F(PowerSavingTest, ReconnectsWithoutEnding) {
    Join({.level = 10, .items = {{3001, 5}, {1002, 1}}});
    Wait(1);
    const int layers = FieldLayers();
    GoDark();
    Gain({{E_GIFT_TYPE::GOLD, 0, 250}, {E_GIFT_TYPE::ITEM, 3001, 2}});
    LoseConnection();
    UntilPlaying(101);
    Wait(1);
    EXPECT_TRUE(Mode().InPowerSavingMode);
    // The gold gained before the connection was lost must still be counted.
    EXPECT_EQ(Read("ElyCount"), "250");
    Gain({{E_GIFT_TYPE::ITEM, 1002, 1}});
    Picture("dark_after_reconnect");
    Back();
    Wait(0.3);
    // One entry is from before the reconnection (3001) and one from after it (1002). The items
    // already owned, which the hero joined with, must not turn up as gains.
    EXPECT_EQ(std::pair(Mode().GainItems.size(), Mode().GainPets.size()), std::pair(size_t{2}, size_t{0}));
    Tap("OK");
    EXPECT_EQ(FieldLayers(), layers);
    EXPECT_EQ(WhyNot("Jump"), "");
}

TEST_F(PowerSavingTest, DoesntStartWhileAWebPageIsOpen) {
    Join();
    Wait(1);
    WebViewPopup::Open("Page", "https://example.com/trade");
    Wait(0.5);
    IdleTo(0);
    Wait(1);
    // The limit is reached twice, so the page doesn't merely delay the start once.
    IdleTo(0);
    Wait(1);
    EXPECT_FALSE(Mode().InPowerSavingMode);
    Back();
    Wait(0.2);
    // Closing the page starts a new countdown: 178 + 0.2 + 0.5 seconds is still below 180, and the
    // 3 seconds after the next check go past it.
    IdleTo(2);
    Wait(0.5);
    EXPECT_FALSE(Mode().InPowerSavingMode);
    Wait(3);
    EXPECT_TRUE(Mode().InPowerSavingMode);
}

TEST_F(PowerSavingTest, NeedsAtMostHalfTheDrawCalls) {
    Join({.level = 10, .map = 102, .x = 900, .y = 784});
    Wait(2);
    // Counts the draw calls with a hidden window that is open just for these frames. Both counts
    // are taken in the same way, so they can be compared: if the lit field needs 100 calls, the
    // dark one may need 50.
    const auto calls = [this] {
        Screen::Open({.visible = false});
        Frame(1 / 60.0);
        Frame(1 / 60.0);
        const int drawn = drawStats.drawCalls;
        Screen::Close();
        return drawn;
    };
    const int before = calls();
    GoDark();
    EXPECT_LE(calls() * 2, before);
}
