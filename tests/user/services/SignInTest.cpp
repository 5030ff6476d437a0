/*
 * Signs in from the title through each provider and checks which hero the player gets, what is
 * left on the phone and how refusals end. SignInBy goes from the main screen to the account, and
 * SignedIn asks the server who has entered. ExpectRefusals runs through the ways in which a
 * service can let the player down, and it must find the title unchanged each time. ForgetAll
 * stands for a change to another phone.
 */
#include "app/title/intro/IntroUI.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "sample/server/account/OtherLogins.h"
#include "sample/server/field/Hero.h"
#include "sample/services/SamplePhone.h"
#include "tests/support/TitleWorld.h"
#include "user/services/GameCenterSN.h"
#include "user/services/PW.h"
#include "user/services/SocialNetworkManager.h"

using testing::ElementsAre;
using Kind = ePlatformType;
using Mood = StandIn::Mood;
namespace Providers = SocialNetworkManager;
using enum IntroStateType;

/// The title of an edition, on a phone with all external services.
class SignInTest : public TitleWorld {
protected:
    explicit SignInTest(ProjectType edition = ProjectType::Castor_Global) : TitleWorld(edition) {}
    SamplePhone phone;

    // The id comes from the server, so it shows who has really entered. It is empty if nobody is
    // in the game.
    std::string SignedIn() {
        EXPECT_TRUE(UntilScene(GameScene::DataCheck));
        std::string id;
        server.Do([&](World& world) {
            for (const ::User& user : world.users)
                if (user.inGame) id = user.account->id;
        });
        return id;
    }
    std::string SignInBy(const std::string& way, const std::string& account) {
        OpenMainScreen();
        Tap("startBtn");
        Tap(way);
        WaitFor("Who is playing?");
        Tap(account);
        return SignedIn();
    }
    /// Makes the phone forget all players.
    static void ForgetAll() {
        Providers::Init(true);
        OrvaneUserSDKInfo::ClearLoginInfo();
    }
    // Searches the raw content of each file in the test's folder, so a secret is found only where
    // it is stored as plain text.
    void ExpectNoTrace(const std::string& secret) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
            if (file.is_regular_file()) EXPECT_EQ(ReadFile(file.path()).find(secret), std::string::npos) << file;
    }
    // The way is the button of the provider. It is empty for the publisher, whose SDK opens
    // without a choice between providers. Each round has to return to the screen where the player
    // can try again, with no number, no provider and no account left.
    void ExpectRefusals(const std::string& way, StandIn& service) {
        for (const Mood mood : {Mood::Cancels, Mood::Fails, Mood::Hangs}) {
            service.mood = mood;
            OpenMainScreen();
            Tap("startBtn");
            if (!way.empty()) Tap(way);
            // No message will come here, so the player leaves the waiting state with the back key.
            if (mood == Mood::Hangs || way.empty()) { // the publisher's SDK doesn't report refusals
                ASSERT_TRUE(UntilShown(WAIT_SERVER_CONNECT));
                Wait(0.5);
                Back();
            } else {
                WaitFor(Text(mood == Mood::Cancels ? 269905 : 269906));
                Tap("OK");
            }
            // An edition without the choice of providers goes back to the main screen, the others
            // to the choice itself.
            EXPECT_TRUE(UntilShown(way.empty() ? MAIN_SCREEN : SELECT_LOGIN_TYPE)) << static_cast<int>(mood);
            EXPECT_EQ(Providers::userIdx(), 0);
            EXPECT_TRUE(Providers::GetSocialNetworks().empty() && SDKManager::IsNewAccount());
        }
        // Callers go on to a normal sign-in with the same service.
        service.mood = Mood::Works;
    }
};

TEST_F(SignInTest, SocialNetworkAccountLeadsToTheSameHeroOnEveryPhone) {
    const std::string rowan = SignInBy("Facebook", "rowan");
    EXPECT_EQ(Providers::userIdx(), 1000) << "the server has reported the link";
    // The key can be read back through SavedCredentials, yet the next line must not find it in any
    // file. It can't have been saved as plain text.
    EXPECT_EQ(SavedCredentials::GetSavedPrefs(Kind::FACE_BOOK).key, "social-token-of-rowan");
    ExpectNoTrace("token-of-rowan");

    OpenMainScreen(); // the next start restores the link automatically
    Tap("startBtn");
    // Nobody has tapped on a provider or an account this time.
    EXPECT_EQ(SignedIn(), rowan);
    EXPECT_TRUE(Providers::GetSocialNetwork(Kind::FACE_BOOK));

    ForgetAll();
    // Another account gets another hero, and rowan's comes back afterwards. The account decides,
    // not the phone.
    EXPECT_NE(SignInBy("Facebook", "isa"), rowan);
    ForgetAll();
    EXPECT_EQ(SignInBy("Facebook", "rowan"), rowan);
}

TEST_F(SignInTest, RefusedSignInReturnsToTheTitle) { ExpectRefusals("Facebook", *phone.social); }

TEST_F(SignInTest, RefusedGamesPlatformSignInReturnsToTheTitle) { ExpectRefusals("Google Play", *phone.games); }

TEST_F(SignInTest, MissingGamesAppOpensItsStorePage) {
    phone.games->installed = false;
    OpenMainScreen();
    Tap("startBtn");
    Tap("Google Play");
    WaitFor("missing or out of date");
    Tap("OK");
    Wait(0.3);
    EXPECT_THAT(Heard(), ElementsAre("opened market://details?id=example.games"));
    phone.games->installed = true;
    // The app is there now, but its services report status 2. The message must contain that
    // number, which is checked at the end.
    phone.games->servicesStatus = 2;
    Tap("OK");
    Wait(0.3);
    EXPECT_TRUE(UntilShown(SELECT_LOGIN_TYPE));
    Tap("Google Play");
    WaitFor("[2]");
}

class MessengerSignInTest : public SignInTest {
protected:
    MessengerSignInTest() : SignInTest(ProjectType::Marlowe_TH) {}
};
TEST_F(MessengerSignInTest, MessengerTokenIsSentEncrypted) {
    // Runs first, because it expects a phone on which nobody has signed in.
    ExpectRefusals("LINE", *phone.messenger);
    const std::string rowan = SignInBy("LINE", "rowan");
    EXPECT_NE(rowan, "");
    // LINE counts as 100, while Facebook counts as 1000.
    EXPECT_EQ(Providers::userIdx(), 100);
    ExpectNoTrace("token-of-rowan");
}

class PublisherSignInTest : public SignInTest {
protected:
    PublisherSignInTest() : SignInTest(ProjectType::Pollworth_TW) {}
};
TEST_F(PublisherSignInTest, SdkSignsInAndChecksTheServer) {
    ExpectRefusals("", *phone.publisher);
    phone.publisher->serverRefusal = "This server is full";
    OpenMainScreen();
    Tap("startBtn");
    WaitFor("Who is playing?");
    Tap("rowan");
    WaitFor("This server is full");
    Tap("OK");
    EXPECT_TRUE(UntilShown(MAIN_SCREEN));
    // The refusal is lifted, and a second try from the main screen must succeed without a restart.
    phone.publisher->serverRefusal = "";
    Tap("startBtn");
    WaitFor("Who is playing?");
    Tap("rowan");
    EXPECT_NE(SignedIn(), "");
    // The user's id is stored in readable form, unlike the two tokens checked below.
    EXPECT_EQ(Preferences::GetText("SN_KEY_POLLWORTH_USER_ID"), "id-of-rowan");
    ExpectNoTrace("token-of-rowan");
    ExpectNoTrace("session-of-rowan");
}

TEST_F(SignInTest, TitleDoesntWaitForeverForALinkedAccount) {
    struct Silent : SampleSocialNetwork {
        // Returns a promise that nothing here fulfils, so the title has to give up by itself.
        Promise<> Initialize() override { return {}; }
    };
    SocialNetworkService::Install(std::make_shared<Silent>());
    // 1000 is the number of a linked Facebook account, which the title then tries to restore.
    Providers::SetuserIdx(1000);
    ExpectError("nothing came within");
    Preferences::SetInt("tos", 1);
    *IntroUI::staysBlank = false;
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    // Frames take no game time until the server list has been downloaded, and 0.05 seconds each
    // after that. The real duration of the download therefore can't use up the time limit that is
    // being tested.
    const auto passing = [this] { Frame(AuthServerList::isServerStateDownloadDone->Value() ? 0.05 : 0); };
    EXPECT_TRUE(Await(passing, [] { return *IntroUIStateData::curUIStateType == MAIN_SCREEN; }));
}
