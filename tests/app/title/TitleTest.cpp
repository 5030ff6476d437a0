#include "app/title/intro/IntroUIViews.h"
#include "app/title/intro/states/TermsOfServiceState.h"
#include "engine/Json.h"
#include "engine/Text.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "engine/draw/Texture.h"
#include "game/events/EventImageCache.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/core/edition/Project.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/net/SocketInfo.h"
#include "ground/ui/sound/AudioObject.h"
#include "ground/ui/sound/SoundManager.h"
#include "sample/server/account/OtherLogins.h"
#include "sample/services/SamplePhone.h"
#include "tests/support/TitleWorld.h"
#include "tests/support/ground/FullDisk.h"
#include "tests/support/ground/LoggedErrors.h"
#include "user/services/SocialNetworkManager.h"
#include "user/services/cSystemInfo.h"

#include <gmock/gmock.h>

using enum IntroStateType;
using testing::ElementsAre, testing::HasSubstr;

namespace {

class TitleTest : public TitleWorld {
protected:
    using TitleWorld::TitleWorld;
    TitleTest() : TitleWorld(std::nullopt) {}
    static IntroUI& Title() { return **IntroUIStateData::introUI; }

    // Takes a picture without checking the scenery, which extends beyond the screen.
    void Shot(const std::string& name) {
        Wait(0.6);
        Picture("title_" + name, {"Art"});
    }
    void Choose(const Target& way) {
        Tap("startBtn");
        Tap(way);
        ASSERT_TRUE(UntilShown(WAIT_SERVER_CONNECT));
    }
    /// Returns the id of the account that is signed in to the game server.
    std::string SignedIn() {
        EXPECT_TRUE(UntilScene(GameScene::DataCheck));
        std::string id;
        server.Do([&](World& world) {
            for (const ::User& user : world.users)
                if (user.inGame) id = user.account->id;
        });
        return id;
    }
    void UntilSeen(const std::string& text) { ASSERT_TRUE(Until([&] { return Sees(text); })) << text; }
    void UntilTimeShows(const std::string& text) {
        ASSERT_TRUE(Await([this] { Frame(0.05); }, [&] { return Sees(text); })) << text;
    }
    void Status(const std::string& json) {
        files.SetPage("/servers.jsp", [json](auto&) { return Files::Page{json}; });
    }
    static void Configure(const Json::Map& fields) { FromJson(*CustomConfig::DefaultConfigSetting(), fields, "test"); }
};

TEST_F(TitleTest, NewGuestAcceptsTheTermsOnlyOnce) {
    Open();
    Wait(0.7);
    Picture("title_splash", {"Art"});
    WaitFor("Welcome to Orvane");
    Tap("I agree to the terms of service");
    EXPECT_FALSE(CanTap("Accept"));
    Shot("terms");
    Tap("Term2/detailBtn");
    UntilSeen("passes nothing on");
    Shot("terms_page");
    Title().OnClickBackBtn();
    EXPECT_TRUE(Sees("Welcome to Orvane"));
    Tap("Term2/detailBtn");
    Tap("I agree");
    Tap("Accept");
    ASSERT_TRUE(UntilShown(MAIN_SCREEN));
    Wait(0.3);
    Picture("title_main", {"Art"});
    EXPECT_EQ(Read("currentServer"), "Brookfield  BEST");
    EXPECT_TRUE(Until([] { return bool(SoundManager::FindAudioObject("title_theme")); }));
    EXPECT_EQ(Read("verTxt"), "v1.0.0 (LOCAL)");

    Tap("Touch to start");
    ASSERT_TRUE(UntilShown(SELECT_LOGIN_TYPE));
    EXPECT_FALSE(Sees("E-mail"));
    Shot("sign_in");
    Tap("Play as a guest");
    ASSERT_TRUE(UntilShown(WAIT_SERVER_CONNECT));
    const std::string guest = SignedIn();
    EXPECT_NE(guest, "");

    Open();
    ASSERT_TRUE(UntilShown(MAIN_SCREEN));
    EXPECT_EQ(IntroUIStateData::introUIStateList->size(), 2u); // neither the splash screen nor the terms
    WaitFor("lives only on this device");
    Shot("unlinked");
    Tap("startBtn");
    EXPECT_EQ(SignedIn(), guest);
    EXPECT_EQ(User().loginType, ePlatformType::INPUT_LOGIN);
}

TEST_F(TitleTest, GivingUpAnUnlinkedAccountRequiresTypingASentence) {
    const SamplePhone phone;
    OpenMainScreen();
    Choose("Play as a guest");
    SignedIn();
    OpenMainScreen();
    for (const bool goesOn : {false, true}) {
        Tap("Change account");
        Tap("OK");
        Tap("Facebook");
        Type("inputText", "Delete my account ");
        EXPECT_FALSE(CanTap("commitBtn_OnEnable"));
        Type("inputText", "Delete my account");
        if (goesOn) Shot("signature");
        Tap(goesOn ? "commitBtn_OnEnable" : "Cancel");
        EXPECT_EQ(SDKManager::IsNewAccount(), goesOn);
    }
    WaitFor("Who is playing?");
    Tap(Target("Cancel").Nth(0));
    WaitFor("cancelled the sign-in");
    Tap("OK");
    EXPECT_TRUE(UntilShown(SELECT_LOGIN_TYPE));
}

TEST_F(TitleTest, NoGuestAccountIsCreatedWhenTheDiskIsFull) {
    ExpectError("can't write");
    OpenMainScreen();
    std::filesystem::remove(folder + "/device");
    std::optional<FullDisk> full(std::in_place, 0);
    Choose("Play as a guest");
    UntilSeen("Nothing can be saved on this device.");
    Shot("no_room");
    Tap("OK");
    UntilSeen("Nothing can be saved on this device.");
    server.Do([](World& world) { EXPECT_TRUE(world.accounts.empty()); });
    full.reset();
    Tap("OK");
    EXPECT_THAT(SignedIn(), testing::StartsWith("guest-"));
    EXPECT_TRUE(std::filesystem::exists(folder + "/device"));
}

TEST_F(TitleTest, UnreachableServerIsReportedInFrontOfTheScenery) {
    files.SetPage("/resources/server_list.txt", [](auto&) { return Files::Page{"", 503}; });
    *IntroUI::staysBlank = false;
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    ASSERT_TRUE(Until([] { return !PopupMessages().empty(); }));
    EXPECT_THAT(Popups(), ElementsAre(HasSubstr(Text(261543))));
    Wait(0.5);
    Picture("title_no_server", {"Art"});
}

TEST_F(TitleTest, ChosenServerIsSaved) {
    OpenMainScreen();
    Tap("Change server");
    ASSERT_TRUE(UntilShown(SELECT_SERVER_TYPE));
    Shot("servers");
    Back();
    ASSERT_TRUE(UntilShown(MAIN_SCREEN));
    EXPECT_EQ(AuthServerList::defaultUserSeq(), 1);

    Tap("Change server");
    ASSERT_TRUE(UntilShown(SELECT_SERVER_TYPE));
    Tap("Willow (no new characters)");
    ASSERT_TRUE(UntilShown(MAIN_SCREEN));
    EXPECT_EQ(Net().orvaneServerInfo.desc, "Willow");
    OpenMainScreen();
    EXPECT_EQ(Read("currentServer"), "Willow (no new characters)");
    EXPECT_EQ(Title().mainTitle_View->currentServer->iconImg->SpriteName(), "scene_icon_209");

    Back();
    Tap("OK");
    EXPECT_TRUE(Engine::QuitAsked());
}

TEST_F(TitleTest, SavedServerGetsItsCurrentAddress) {
    AuthServerList::SetdefaultUserConfiguration("2:Old Willow:0:0:127.0.0.1:1:127.0.0.1:2:3");
    OpenMainScreen();
    EXPECT_EQ(Read("currentServer"), "Willow (no new characters)");
    Choose("Play as a guest");
    EXPECT_NE(SignedIn(), "");
}

TEST_F(TitleTest, MaintenanceReturnsToTheTitleAndTheQueueLetsThePlayerIn) {
    ExpectError("[AUTH] : 260819");
    ExpectError("[AUTH] : 263079");
    server.Do([](World& world) {
        world.refusals.push_back(RefusalText(ResultCode::SERVER_IS_BUSY, {"We are back at noon."}));
        world.queue = 2;
    });
    OpenMainScreen();
    Choose("Play as a guest");
    UntilSeen("We are back at noon.");
    Shot("maintenance");
    const auto first = *IntroUIStateData::introUI;
    Tap("Support");
    EXPECT_THAT(Heard(), ElementsAre("opened https://community.castor.example/"));
    ASSERT_TRUE(UntilShown(MAIN_SCREEN));
    EXPECT_FALSE(first);

    Choose("Play as a guest");
    UntilSeen("Players ahead of you: 2");
    Shot("queue");
    EXPECT_NE(SignedIn(), "");
}

TEST_F(TitleTest, OnlyTheLastUnavailableLinkIsReported) {
    ExpectError("Line ChannelID is NULL"); // normal for this edition
    SocialNetworkManager::SetuserIdx(1'001'100);
    OpenMainScreen();
    WaitFor("is not available");
    EXPECT_THAT(Read("notification_View"), HasSubstr("LINE"));
    EXPECT_EQ(SocialNetworkManager::GetSocialNetworks().size(), 1u); // e-mail
    WaitUntilGone("is not available");
    Wait(1);
    EXPECT_FALSE(Title().notification_View->Object().ActiveSelf());
}

TEST_F(TitleTest, UpdateNoticeOpensTheStore) {
    Status(R"({"update_notice": [{"gp": 1}]})");
    OpenMainScreen();
    UseScreen(2340, 1080);
    Shot("update_wide");
    UseScreen(1024, 768);
    Shot("update_tablet");
    Tap("Update");
    Tap("Cancel");
    Tap("Update");
    Tap("OK");
    EXPECT_THAT(Heard(), ElementsAre("opened " + Net().orvaneServerInfo.storeURL()));
    Wait(3.1);
    EXPECT_TRUE(Engine::QuitAsked());
}

TEST_F(TitleTest, EventImageFitsAndIsCached) {
    const auto entry = [&](int id, const char* end) {
        return Json(Json::Map{
            {"st", "2026-06-01 00:00:00"}, {"et", end}, {"s", id}, {"u", 1}, {"url", files.Url("/event.png")}});
    };
    Status("{\"intro\": [" + entry(4, "2026-06-02").Dump() + "," + entry(5, "2026-07-01").Dump() + "]}");
    files.SetPage("/event.png", [](auto&) { return Files::Page{::Picture(64, 32, {200, 80, 120, 255}).ToPng()}; });
    const std::filesystem::path old = EventImageCache::GetLocalImagePath(E_GAME_EVENT_TYPE::Default, 0, "3");
    std::filesystem::create_directories(old.parent_path());
    WriteFile(old, "an earlier one");
    OpenMainScreen();
    ASSERT_TRUE(Until([] { return Title().LoadedIntroInfo.has_value(); }));
    EXPECT_FALSE(std::filesystem::exists(old));
    Wait(0.5);
    EXPECT_EQ(Title().LoadedIntroInfo->ID(), 5);
    const auto image = Title().backGround_View->mainOverwriteSprite->Sprite();
    EXPECT_NEAR(image->GetBounds().Size().y, 64, 0.01);
    EXPECT_EQ(image->Color().a, 1);

    AllowError("이미지 다운로드 실패");
    files.SetPage("/event.png", [](auto&) { return Files::Page{"no picture"}; });
    Open();
    EXPECT_TRUE(Title().LoadedIntroInfo);
}

TEST_F(TitleTest, AccountKeyOpensAnAccountFromAnotherDevice) {
    server.Do([](World& world) { world.Of<OtherLogins>().byName["AB12CD34"] = {"secret", "moved"}; });
    Configure({{"enableDeviceChange", true}});
    OpenMainScreen();
    Tap("Account key");
    Type("idInputSpace/inputText", "AB12CD3");
    EXPECT_TRUE(Sees("has 8 characters"));
    Type("idInputSpace/inputText", "AB12CD34");
    Type("pwInputSpace/inputText", "1234567890123");
    EXPECT_TRUE(Sees("at most 12"));
    Shot("account_key");
    Type("pwInputSpace/inputText", "secret");
    Tap("commitBtn_OnEnable");
    EXPECT_EQ(SignedIn(), "moved");
}

TEST_F(TitleTest, GuestCanMoveTheAccountToAnotherPhone) {
    OpenMainScreen();
    Choose("Play as a guest");
    const std::string guest = SignedIn();
    std::string key;
    Protocol::REQUEST_GET_GUEST_MIGRATE_KEY->Send([&](bool, const auto& reply, auto) { key = reply->GetString("1"); });
    const auto password = Net().socketInfoDatas.Find(eSocketType::GAME)->GetEncrypt("meadow99");
    Protocol::REQUEST_CHANGE_GUEST_MIGRATE_KEY->Send(Keys({{"1", password}}));
    Settle();

    Configure({{"enableDeviceChange", true}});
    OpenMainScreen();
    Tap("Account key");
    Type("idInputSpace/inputText", Text::ToLower(key));
    Type("pwInputSpace/inputText", "meadow99");
    Tap("commitBtn_OnEnable");
    EXPECT_EQ(SignedIn(), guest);
}

TEST_F(TitleTest, GraphicsQualityIsAskedIfTheBuildRequiresIt) {
    Configure({{"introUISetting", Json::Map{{"showFxQualitySelectPopup", true}}}});
    *cSystemInfo::totalMemoty = 2048;
    OpenMainScreen();
    EXPECT_TRUE(Sees("2.00 GB"));
    Shot("quality");
    Tap("Low");
    Tap("OK");
    EXPECT_THAT(Net().orvaneServerInfo.assetDownURL, HasSubstr("android_low"));
}

TEST_F(TitleTest, DevelopersLogoEndsAutomaticallyOrByATap) {
    OpenMainScreen();
    IntroUIStateData::GoTo(TESSARY_LOGO);
    Shot("developer");
    Wait(3);
    EXPECT_TRUE(*IntroUIStateData::isChanging);
    WaitFor("Change server");
    ASSERT_TRUE(UntilShown(MAIN_SCREEN));
    IntroUIStateData::GoTo(TESSARY_LOGO);
    Tap("tessaryLogo_View/btn");
    Wait(0.5);
    EXPECT_TRUE(CanTap("Change server"));
}

TEST_F(TitleTest, LanguageButtonChangesTheTexts) {
    OpenMainScreen();
    Tap("Language");
    EXPECT_FALSE(Sees("Change server"));
    Shot("other_language");
}

TEST_F(TitleTest, TermsPageIsRequestedUntilItArrives) {
    const auto asked = std::make_shared<std::atomic<int>>();
    files.SetPage("/resources/tos_01.txt", [asked](auto&) {
        return ++*asked <= 6 ? Files::Page{"", 500} : Files::Page{"Be kind at last", 200};
    });
    Open();
    Tap("Term1/detailBtn");
    ASSERT_TRUE(Until([&] { return *asked == 6; }));
    Wait(9);
    EXPECT_EQ(*asked, 6) << "after six failures it pauses";
    UntilTimeShows("Be kind at last"); // the pause starts at the last reply, which may have been slow
    Tap("Close");

    Device::SetNetworkReachability(Device::Reachability::NotReachable);
    Tap("Term2/detailBtn");
    Device::SetNetworkReachability(Device::Reachability::LocalNetwork);
    Wait(9);
    EXPECT_FALSE(Sees("passes nothing on"));
    UntilTimeShows("passes nothing on");
    EXPECT_EQ(*asked, 7);
    Tap("Close");
    Tap("Decline");
    EXPECT_TRUE(Engine::QuitAsked());
    EXPECT_FALSE(TermsOfServiceState::IsAccepted());
}

class EnglishEditionTest : public TitleTest {
protected:
    EnglishEditionTest() : TitleTest(ProjectType::Tessary_ENG) {}
    void SignInByMail(const std::string& password) {
        Choose("E-mail");
        Tap("OK");
        Type("idInputSpace/inputText", "rowan@orvane.example");
        Type("pwInputSpace/inputText", password);
        Shot("email");
        Tap("commitBtn_OnEnable");
    }
};

TEST_F(EnglishEditionTest, EmailAccountRequiresItsPassword) {
    ExpectError("[AUTH] : 260879");
    OpenMainScreen();
    SignInByMail("meadow124");
    UntilSeen("The password is wrong.");
    EXPECT_EQ(SavedCredentials::GetSavedPrefs(ePlatformType::EMAIL).secret, "");
    Tap("OK");
    ASSERT_TRUE(UntilShown(MAIN_SCREEN));

    SignInByMail("meadow123");
    EXPECT_EQ(SignedIn(), "rowan");
    EXPECT_THAT(SocialNetworkManager::userSocialNetworks(), ElementsAre(ePlatformType::EMAIL));

    OpenMainScreen(); // the account is linked, so there is no warning or confirmation popup
    Tap("Change account");
    ASSERT_TRUE(UntilShown(SELECT_LOGIN_TYPE));
    Tap("E-mail");
    Tap("Cancel");
    ASSERT_TRUE(UntilShown(SELECT_LOGIN_TYPE));
    Tap("backBtn");
    EXPECT_TRUE(UntilShown(MAIN_SCREEN));
}

TEST_F(EnglishEditionTest, OptionalTermsDontAffectTheAcceptButton) {
    Open();
    Tap("Term1/checkBox");
    Tap("Term1/checkBox"); // tapped twice by mistake
    Tap("Term2/checkBox");
    Wait(0.3);
    Tap("Term2/checkBox");
    EXPECT_TRUE(CanTap("Accept"));
    Tap("Term1/checkBox");
    EXPECT_FALSE(CanTap("Accept"));
}

class EditionsTest : public TitleTest, public testing::WithParamInterface<int> {
protected:
    EditionsTest() : TitleTest(static_cast<ProjectType>(GetParam())) {}
    SamplePhone phone;
};

TEST_P(EditionsTest, ReachesTheGameServerOrTheExternalProvider) {
    const bool ofPublisher = GetParam() == 3 || GetParam() == 4, japanese = GetParam() == 12;
    if (japanese) files.SetPage("/resources/server_list.txt", [](auto&) { return Files::Page{"1:Brookfield:2:10"}; });
    UserGameSettings::SetLanguageSetting(Project::curProjectInfo()->GetLanguageList().at(0));
    Open();
    Tap("Term1/checkBox");
    EXPECT_EQ(CanTap("Term2/checkBox"), !ofPublisher);
    if (!ofPublisher) Tap("Term2/checkBox");
    Tap("acceptBtn");
    ASSERT_TRUE(UntilShown(MAIN_SCREEN));
    EXPECT_EQ(CanTap("changeBtn"), !ofPublisher);
    EXPECT_EQ(CanTap("changeServerBtn"), !japanese);
    if (japanese) Shot("japan");
    Tap("startBtn");
    if (ofPublisher) Tap("rowan");
    else if (!japanese) Tap("Guest");
    if (!ofPublisher) ASSERT_TRUE(UntilShown(WAIT_SERVER_CONNECT));
    EXPECT_NE(SignedIn(), "");
}

INSTANTIATE_TEST_SUITE_P(All, EditionsTest, testing::Values(1, 2, 3, 4, 7, 8, 9, 11, 12));

TEST(TermsText, IsSplitAfterAFixedNumberOfLines) {
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        {"", {""}}, {"a", {"a"}}, {"a\nb\nc\nd", {"a\nb", "c\nd"}}, {"a\nb\n", {"a\nb", ""}}, {"\na\nb", {"\na\nb"}}};
    for (const auto& [text, blocks] : cases) EXPECT_EQ(TermsOfServiceState::SplitPolicyText(text, 2), blocks) << text;
}

} // namespace
