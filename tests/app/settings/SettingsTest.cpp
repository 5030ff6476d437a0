/*
 * Tests the settings window as a player uses it, from switches and volumes to channels, accounts,
 * languages and help pages. SettingsTest opens the window in the field and finds its controls by
 * name; a test then compares the screen with the setting in memory, the stored preference or the
 * server's data. Classes derived from it choose another edition of the game, since the offered
 * pages, languages and links depend on it. Where a failure is needed, the server's answer to one
 * request is replaced before the button is tapped.
 */
#include "engine/device/Preferences.h"
#include "ground/core/edition/ProjectType.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/tables/sound/SoundData.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/language/LanguageChangeUIView.h"
#include "ground/ui/sound/AudioChannel.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "sample/server/account/OtherLogins.h"
#include "sample/server/field/Channels.h"
#include "tests/user/services/PhoneTest.h"
#include "user/services/PW.h"
#include "user/services/SocialNetworkManager.h"

using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::Values, testing::WithParamInterface;
using Edition = ProjectType;
using W = UIControlType;

class SettingsTest : public PhoneTest {
protected:
    using PhoneTest::PhoneTest;
    // Without a tab the window stays on the page it opens with. The waits let the window and the
    // page appear before something is tapped.
    void Open(const char* tab = nullptr) {
        OrvaneUIManager::OpenUIControl(W::GAME_POPUP_SETTING);
        Wait(0.4);
        if (tab) {
            Tap(tab);
            Wait(0.2);
        }
    }
    // Builds the window's contents again, so that what is read afterwards comes from the settings
    // and not from controls left as they were. The window must be on top, because Back closes
    // whatever is in front.
    void Reopen(const char* tab = nullptr) {
        Back();
        Wait(0.3);
        Open(tab);
    }
    // Scrolls only when needed. The list must be the one that holds the target, as a page can be
    // longer than the screen.
    void TapInList(const std::string& target, const char* list) {
        if (!CanTap(target)) ScrollTo(target, list);
        Tap(target);
    }
};

TEST_F(SettingsTest, EachPageShowsItsOptions) {
    Join();
    Wait(0.5);
    Tap("Menu");
    Wait(0.5);
    Tap("System");
    Wait(0.5);
    Tap("Settings");
    Wait(0.5);
    // A page is pictured after its tab was tapped, so this also shows that the tabs can be used in
    // this order.
    for (const char* tab : {"GameTab", "BattleTab", "SupportTab", "AccountTab"}) {
        Tap(tab);
        Wait(0.3);
        Picture(std::string("settings_") + tab);
    }
    Tap("SupportTab");
    Type("m_inputText", "GOLD2026");
    Tap("Use code");
    WaitFor("There are no codes to use");
    // The answer to the code is a popup of its own. It has to go first, or Back would close it
    // instead of the settings.
    Tap("OK");
    Back();
    Wait(0.2);
    EXPECT_FALSE(IsOpen(W::GAME_POPUP_SETTING));
}

TEST_F(SettingsTest, SwitchesAreStored) {
    using namespace UserGameSettings;
    // Ties a switch to the two places where its value must arrive: the getter the game asks and
    // the key under which it's stored.
    struct Case {
        const char* tab;
        const char* node;
        bool (*get)();
        const char* key;
    };
    const Case switches[] = {
        {"GameTab", "m_eventPushBtn", AllowEventPush, "UserSettings_allowEventPush"},
        {"GameTab", "m_vibrationBtn", StoredVibration, "UserSettings_useVibration"},
        {"GameTab", "m_invenPushBtn", AllowInvenPush, "UserSettings_allowInvenPush"},
        {"GameTab", "m_nightVibrationBtn", AllowNightVibration, "UserSettings_allowNightVibration"},
        {"GameTab", "m_housingPushBtn", AllowHouseInvitation, "UserSettings_allowHouseInvitation"},
        {"GameTab", "m_rootingPushBtn", AllowItemRootingPush, "UserSettings_allowItemRootingPush"},
        {"GameTab", "m_isProcessQuestAuto", IsProcessQuestAuto, "UserSettings_IsProcessQuestAuto"},
        {"GameTab", "m_isPowerSavingMode", IsPowerSavingModeEnable, "UserSettings_IsPowerSavingModeEnable"},
        {"BattleTab", "m_otherDamageBtn", ShowOtherPlayerDamage, "UserSettings_showOtherPlayerDamage"},
        {"BattleTab", "m_otherEffectBtn", ShowOtherPlayerEffect, "UserSettings_showOtherPlayerEffect"},
        {"BattleTab", "m_holdControllerBtn", FloatingJoystick, "UserSettings_floatingJoystick"},
        {"BattleTab", "m_bluetoothSearchBtn", AllowBluetoothSearch, "UserSettings_allowBluetoothSearch"},
        {"BattleTab", "m_allowAvoidBossBtn", AllowAvoidBoss, "UserSettings_allowAvoidBoss"},
    };
    Join();
    Open();
    for (const auto& [tab, node, get, key] : switches) {
        const std::string row = node;
        Tap(tab);
        Wait(0.1);
        // The expected value is the opposite of the one found, so the test doesn't depend on how a
        // switch is set at first. For a switch that was on, the getter must then say false and the
        // stored number must be 0.
        const bool before = get();
        // The tab is a plain character pointer; turning the other side into a string makes this
        // compare the text and not the addresses.
        TapInList(row + "/Switch", tab == std::string("GameTab") ? "Pages/Game" : "Pages/Battle");
        EXPECT_EQ(get(), !before) << node;
        EXPECT_EQ(Preferences::GetInt(key), !before) << node;
    }
    Reopen();
    // It was tapped once above and must still be off in the window opened anew.
    EXPECT_EQ(Read("m_eventPushBtn/Switch"), "OFF");
}

TEST_F(SettingsTest, VolumeChangesImmediatelyAndIsSavedOnRelease) {
    using namespace UserGameSettings;
    Join();
    Open();
    Tap("m_backgroundVolume/m_decreaseBtn");
    Wait(0.1);
    const int before = BgmVolume();
    // Far longer than the track, so the handle must stop at its left end, and the volume at 0
    // instead of below it. The drag includes the release, after which the value has to be stored
    // too.
    Drag("m_backgroundVolume/m_handle", {-2000, 0});
    Wait(0.2);
    EXPECT_EQ(std::pair(BgmVolume(), Preferences::GetInt("UserSettings_bgmVolume")), std::pair(0, 0))
        << "before: " << before;
    // Two steps up from 0 give 40, so a step is 20.
    for (int i = 0; i < 2; i++) Tap("m_backgroundVolume/m_increaseBtn");
    EXPECT_EQ(BgmVolume(), 40);
    // The channel counts from 0 to 1, so 40 percent is 0.4. The small tolerance is for the
    // rounding of floating point numbers.
    EXPECT_NEAR(SoundManager::Instance()->GetAudioChannel(E_AUDIO_CHANNEL_TYPE::BGM_Map)->m_fVolume(), 0.4, 1e-4);
    EXPECT_EQ(Read("m_backgroundVolume/m_progressTMash"), "40%");
    Reopen();
    EXPECT_EQ(Read("m_backgroundVolume/m_progressTMash"), "40%");

    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(0.5);
    Drag("m_backgroundVolume/m_handle", {98, 0}); // a fifth of the track, which is longer in portrait mode
    // 40 from before plus a fifth of the range, 20, makes 60. The tolerance of 2 allows for a
    // handle that isn't moved to the exact point.
    EXPECT_NEAR(BgmVolume(), 60, 2);
}

TEST_F(SettingsTest, ChoicesOfThreeAreSavedByNumber) {
    using namespace UserGameSettings;
    struct Case {
        const char* row;
        int (*get)();
        int low, middle, high;
    };
    // The numbers follow no common order: for the two qualities the low button stores 2 and the
    // high one 0, while the other rows count upwards. Swapping them would give players the
    // opposite of their choice.
    const Case rows[] = {{"effectQuality", EffectQualitySetting, 2, 1, 0},
                         {"vfxQuality", VFXQualitySetting, 2, 1, 0},
                         {"frameLock", FrameLockSetting, 0, 1, 2},
                         {"autoPotion", AllowAutoPotion, 0, 1, 2},
                         {"attackShake", nAllowAttackShake, 0, 1, 2}};
    Join();
    // 77 belongs to none of the three buttons. It's set before the window opens, which must cope
    // with it and let the player choose again.
    SetVFXQualitySetting(77); // another version of the game may have saved this
    Open("BattleTab");
    for (const auto& [row, get, low, middle, high] : rows)
        for (const auto& [button, stored] : {std::pair("LowBtn", low), {"MiddleBtn", middle}, {"HighBtn", high}}) {
            TapInList(std::string(row) + "/" + button, "Pages/Battle");
            EXPECT_EQ(get(), stored) << row << " " << button;
        }
    picturesShowNotices = true;
    Wait(0.3);
    Picture("settings_battle_end");
}

TEST_F(SettingsTest, GuestCanMoveTheAccountToAnotherPhone) {
    Join();
    Open("SupportTab");
    Tap("AccountKeyBtn");
    Wait(0.3);
    // The key is read from the window, since the other phone would need exactly what the player
    // sees here.
    const std::string key = Read("AccountPassAccountKey");
    EXPECT_EQ(key.size(), 8u) << "the title requires this length";
    Picture("settings_account_key");
    // Each of these breaks the rule in its own way: 5 characters are one too few, the second has
    // an allowed length of 11 but contains a blank, and the third has 16 characters, more than 12.
    for (const char* wrong : {"short", "with blanks", "muchtoolongforit"}) {
        Type("AccountPassPasswordInput", wrong);
        Tap("AccountPassApplyBtn");
        Wait(0.3);
        EXPECT_TRUE(Sees("6 to 12 letters")) << wrong;
        Tap("OK");
        Wait(0.2);
    }
    Type("AccountPassPasswordInput", "meadow99");
    Tap("AccountPassApplyBtn");
    Wait(0.3);
    EXPECT_TRUE(Sees("A password is set"));
    std::string owner, sameOwner;
    OnServer([&](::User& user) {
        owner = user.account->id;
        // Does what the other phone would do: it signs in with the shown key and the new password.
        // Getting the same account id proves that the two were stored together for this guest.
        sameOwner = user.world.Of<OtherLogins>().Open(user.world, key, "meadow99").id;
    });
    EXPECT_EQ(owner, sameOwner);
    Back();
    Wait(0.2);
    EXPECT_FALSE(CanTap("AccountPassApplyBtn"));
}

TEST_F(SettingsTest, FailedAccountKeyRequestLeavesTheWindowUsable) {
    AllowError("account key");
    Join();
    Open("SupportTab");
    bool refuses = true;
    // The handler reads "refuses" by reference, so it's installed once and serves both rounds:
    // first the request is refused, then it's answered with nothing but the number 5.
    ChangeAnswer(Protocol::REQUEST_GET_GUEST_MIGRATE_KEY, [&](::User&, const GSObject&, GSObject& reply) {
        if (refuses) throw Refused{ResultCode::NOT_VALUE};
        reply.PutInt("1", 5);
    });
    for (const bool next : {true, false}) {
        refuses = next;
        Tap("AccountKeyBtn");
        Wait(0.3);
        while (!Popups().empty()) Popup().Close();
        // Without a key the window for the password must not stay open, and the button must work
        // again for another try.
        EXPECT_FALSE(CanTap("AccountPassApplyBtn"));
        EXPECT_EQ(WhyNot("AccountKeyBtn"), "");
    }
}

TEST_F(SettingsTest, ChannelCanBeChangedOncePerMinute) {
    Join();
    Open("AccountTab");
    Tap("m_channelChangeBtn");
    // The rule is announced before the move, so the player can still decide against it.
    WaitFor("you can't move again for 1 min");
    Picture("settings_channel");
    Tap("OK");
    Wait(3);
    EXPECT_FALSE(IsOpen(W::GAME_POPUP_SETTING));
    // The character is gone while the field loads on the new channel, and the settings can be
    // opened again only after it's back.
    EXPECT_TRUE(Until([] { return bool(CharacterManager::Instance()->PlayerCharacter()); }));
    Wait(2);
    Open("AccountTab");
    Tap("m_channelChangeBtn");
    // Only some seconds have passed since the move, so the remaining time has 0 minutes. The
    // refusal comes in place of the question.
    WaitFor("You can move again in 00:");
}

TEST_F(SettingsTest, PlayersOnTheOldChannelDisappear) {
    FieldBot isa(server, {.name = "Isa"});
    Join();
    Wait(1);
    // Isa must have been visible before; otherwise her absence at the end would prove nothing.
    ASSERT_TRUE(Seen(isa.cid));
    Open("AccountTab");
    Tap("m_channelChangeBtn");
    Tap("OK");
    Wait(3);
    UntilPlaying(101);
    Wait(1);
    EXPECT_FALSE(Seen(isa.cid));
    // The client could also have just hidden her. The server confirms that the player was really
    // moved.
    OnServer([](::User& user) { EXPECT_EQ(ChannelOf(user), 2); });
}

TEST_F(SettingsTest, WithOnlyOneChannelItJustShowsALoadingScreen) {
    Join();
    // Stands for a server that has no other channel to offer. The refusal must not be shown as an
    // error or leave the player stuck: the loading screen ends, the settings are closed and the
    // field takes input again.
    ChangeAnswer(Protocol::REQUEST_MOVE_SERVER, [](auto&, auto&, auto&) { throw Refused{ResultCode::NOT_EXISTS}; });
    Open("AccountTab");
    Tap("m_channelChangeBtn");
    Tap("OK");
    Wait(1);
    Picture("settings_no_channel", {"BattleFieldUI"});
    Wait(4);
    EXPECT_FALSE(IsOpen(W::GAME_POPUP_SETTING));
    EXPECT_EQ(WhyNot("Jump"), "");
}

TEST_F(SettingsTest, ChannelCantBeChangedInAParty) {
    Join({.level = 20});
    FieldBot isa(server, {.name = "Isa", .level = 20});
    // The invitation comes from the other player, by the hero's name, and the tap on "YesButton"
    // accepts it. Only then is there a party that forbids the move.
    isa.Ask(Protocol::REQUEST_PARTY_REQUEST, Keys({{"3", Own().Name()}}));
    Settle();
    Wait(1);
    Tap("YesButton");
    Wait(0.5);
    Open("AccountTab");
    Tap("m_channelChangeBtn");
    WaitFor("Leave your party first.");
}

TEST_F(SettingsTest, LinkedAccountSignsOutWithoutWarning) {
    Join();
    Open("AccountTab");
    Tap("FaceBookButton");
    WaitFor("Who is playing?");
    Tap("rowan");
    Wait(0.5);
    EXPECT_THAT(SocialNetworkManager::userSocialNetworks(), Contains(ePlatformType::FACE_BOOK));
    // An account that is already linked must not offer the link again.
    EXPECT_FALSE(CanTap("FaceBookButton/Link"));
    Picture("settings_linked");
    Tap("m_logoutBtn");
    EXPECT_TRUE(UntilScene(GameScene::Login)) << "no warning, because the account is linked";
}

TEST_F(SettingsTest, GuestIsWarnedBeforeSigningOut) {
    Join();
    Open("AccountTab");
    Tap("m_logoutBtn");
    WaitFor("You play as a guest");
    Tap("Cancel");
    Wait(0.3);
    // Refusing the warning keeps the guest in the field, and the button must give the same warning
    // again afterwards.
    EXPECT_EQ(GameSceneManager::Instance()->CurScene(), GameScene::Field);
    Tap("m_logoutBtn");
    WaitFor("You play as a guest");
    Tap("OK");
    EXPECT_TRUE(UntilScene(GameScene::Login));
}

TEST_F(SettingsTest, CharacterSelectionOpensTheLobby) {
    Join();
    Open();
    // This edition goes straight to the lobby. The Japanese one, tested further below, asks first
    // and returns to the title.
    TapInList("m_charcterSelectBtn", "Pages/Game");
    EXPECT_TRUE(UntilScene(GameScene::Lobby));
}

class EmailSettingsTest : public SettingsTest {
protected:
    EmailSettingsTest() : SettingsTest(Edition::Tessary_ENG) {}
};
TEST_F(EmailSettingsTest, EmailCanBeLinkedAndItsPasswordChanged) {
    Join();
    Open("AccountTab");
    Picture("settings_account_7");
    // There is no password to change until an address is linked; after the linking below the two
    // buttons have changed places.
    EXPECT_FALSE(CanTap("m_changePWBtn"));
    Tap("m_emailBtn/Link");
    Wait(0.3);
    Type("idInputSpace/inputText", "arin@orvane.example");
    Type("pwInputSpace/inputText", "meadow123");
    Type("pwReInputSpace/inputText", "meadow123");
    Picture("settings_email");
    Tap("commitBtn_OnEnable");
    Wait(0.5);
    EXPECT_THAT(SocialNetworkManager::userSocialNetworks(), Contains(ePlatformType::EMAIL));
    EXPECT_FALSE(CanTap("m_emailBtn/Link"));
    Tap("m_changePWBtn");
    Wait(0.3);
    Picture("settings_password");
    // The address and the current password must be those linked above, and the new password has to
    // be typed twice alike, or the change would be refused.
    for (const auto& [line, text] : {std::pair("idInputSpace", "arin@orvane.example"),
                                     {"curPwInputSpace", "meadow123"},
                                     {"newPwInputSpace", "meadow456"},
                                     {"newPwReInputSpace", "meadow456"}})
        Type(std::string(line) + "/inputText", text);
    Tap("commitBtn_OnEnable");
    Wait(0.5);
    OnServer([](::User& user) {
        // Read from the server's own data, as a message on the client wouldn't prove that the new
        // password arrived there.
        EXPECT_EQ(user.world.Of<OtherLogins>().byName["arin@orvane.example"].password, "meadow456");
    });
}

class PublisherSettingsTest : public SettingsTest {
protected:
    PublisherSettingsTest() : SettingsTest(Edition::Pollworth_TW) {}
};
TEST_F(PublisherSettingsTest, SigningOutOnThePublishersPageLeavesTheGame) {
    PW::Init(false); // the title does this in the game
    // The publisher's user must be set before joining, because the page opened below shows this
    // name.
    phone.publisher->user = "rowan";
    Join();
    Open("SupportTab");
    EXPECT_FALSE(CanTap("AccountTab")) << "the account is managed only by the publisher's SDK";
    EXPECT_FALSE(CanTap("AccountKeyRoot")) << "this edition's title accepts no account keys";
    Picture("settings_support_3");
    Tap("m_faqBtn");
    WaitFor("Signed in as rowan");
    Tap("Sign out");
    // The player signs out on the publisher's page and not in the settings, so the game has to
    // notice it and leave the field by itself.
    EXPECT_TRUE(UntilScene(GameScene::Login));
}

class JapaneseSettingsTest : public SettingsTest {
protected:
    JapaneseSettingsTest() : SettingsTest(Edition::Halden_Japan) {}
};
TEST_F(JapaneseSettingsTest, CharacterSelectionReturnsToTheTitle) {
    Join();
    Open();
    TapInList("m_charcterSelectBtn", "Pages/Game");
    Picture("settings_game_12");
    // The question has to be answered before the scene changes, unlike in the editions that open
    // the lobby.
    WaitFor("back to the title");
    Tap("Leave");
    EXPECT_TRUE(UntilScene(GameScene::Login));
}

/// An edition and the languages offered in its settings, with the names shown there.
struct LanguagesTest : SettingsTest, WithParamInterface<std::pair<Edition, std::vector<const char*>>> {
    LanguagesTest() : SettingsTest(GetParam().first) {}
};
TEST_P(LanguagesTest, EachEditionOffersItsLanguages) {
    Join();
    Open();
    ScrollTo("m_languageChangeBtn", "Pages/Game");
    Tap("m_languageChangeBtn");
    Wait(0.3);
    // The edition's number in the name gives each edition its own picture, as this test runs once
    // for each of them.
    Picture("settings_languages_" + std::to_string(static_cast<int>(GetParam().first)),
            {"Pages", "viewTypeToggleGroup"});
    const auto list = OrvaneUIManager::GetTopUIControlByUIView()->Object().GetInChildren<LanguageChangeUIView>();
    std::vector<std::string> offered;
    // Reads the rows of the list itself, not just what is visible, so that a language too many is
    // found as well. The comparison below also demands the same order.
    for (const auto& each : list->componentList) offered.push_back(each->text->g_TextMesh->Text());
    EXPECT_THAT(offered, testing::ElementsAreArray(GetParam().second));
    // The list has a close button of its own. The settings behind it stay open, and the list's
    // object is still there to be asked whether it's active.
    Tap(list->closeBtn);
    Wait(0.3);
    EXPECT_FALSE(list->Object().ActiveInScene());
}
INSTANTIATE_TEST_SUITE_P(Editions, LanguagesTest,
                         Values(std::pair(Edition::Pollworth_TW, std::vector<const char*>{"中文(繁體)", "한국어"}),
                                std::pair(Edition::Tessary_ENG, std::vector<const char*>{"English", "한국어"}),
                                std::pair(Edition::Tessary_JPN, std::vector<const char*>{"日本語", "한국어"}),
                                std::pair(Edition::Castor_Global,
                                          std::vector<const char*>{"English", "Français", "Deutsch", "한국어"})));

// Each edition has its own help pages.
struct HelpPage {
    // The name of the control on the support page; it's also used in the picture's name, so it
    // should be unique within an edition.
    const char* button;
    const char* opens; // in the browser; otherwise a text on the page
};
class SupportPagesTest : public SettingsTest, public WithParamInterface<std::pair<Edition, std::vector<HelpPage>>> {
protected:
    SupportPagesTest() : SettingsTest(GetParam().first) {}
};
TEST_P(SupportPagesTest, EachButtonOpensItsPage) {
    Join();
    Open("SupportTab");
    Picture("settings_support_" + std::to_string(static_cast<int>(GetParam().first)));
    for (const auto& [button, opens] : GetParam().second) {
        // Drops what was noted before, so that the check below sees just what this button opened.
        Heard();
        Tap(button);
        Wait(0.6);
        if (std::string_view(opens) == "https://") EXPECT_THAT(Heard(), ElementsAre(HasSubstr(opens))) << button;
        else {
            EXPECT_TRUE(Sees(opens)) << button;
            Picture("settings_page_" + std::string(button), {"SupportButtons", "Code"});
            // Pages with a close button are left by it, the others with the back key. The text
            // must be gone afterwards, or the next button would be covered.
            CanTap("WebViewCloseBtn") ? Tap("WebViewCloseBtn") : Back();
            Wait(0.3);
            EXPECT_FALSE(Sees(opens)) << button;
        }
    }
    EXPECT_TRUE(IsOpen(W::GAME_POPUP_SETTING));
}
// The same button can behave differently by edition: "m_faqBtn" opens the browser in most of
// these, but for Castor_Global it shows a page with "Write to us" inside the game.
INSTANTIATE_TEST_SUITE_P(
    Editions, SupportPagesTest,
    Values(std::pair(Edition::Tessary_KR,
                     std::vector<HelpPage>{
                         {"m_policyBtn", "https://"}, {"m_faqBtn", "https://"}, {"m_cafeBtn", "https://"}}),
           std::pair(Edition::Tessary_JPN,
                     std::vector<HelpPage>{{"m_policyBtn", "https://"}, {"m_faqBtn", "https://"}}),
           std::pair(Edition::Marlowe_TH, std::vector<HelpPage>{{"m_policyBtn", "https://"}, {"m_faqBtn", "https://"}}),
           std::pair(Edition::Castor_Global,
                     std::vector<HelpPage>{{"m_PrivacyPolicyButton", "https://"}, {"m_faqBtn", "Write to us"}}),
           std::pair(Edition::Halden_Japan, std::vector<HelpPage>{{"m_policyBtn", "Play fair"},
                                                                  {"m_PrivacyPolicyButton", "How we treat"},
                                                                  {"faqBtn2", "https://"},
                                                                  {"helpBtn", "My diamonds"},
                                                                  {"fundBtn", "Paid diamonds are kept"},
                                                                  {"tradeBtn", "About our shop"}})));
