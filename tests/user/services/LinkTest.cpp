/*
 * Plays through account linking, the publisher's SDK and push notifications on a simulated phone
 * against a test server. Link sends one request through Providers, and its callback notes the
 * answer in heard. Heard() hands out the answers collected since its last call, so each
 * expectation sees just the new ones. The tests choose how a service behaves by setting its mood
 * before the request, then tap on an account and wait for the reply. Afterwards they compare what
 * the client, the server and the service remember. The later tests use the recorded calls of the
 * publisher, the cloud service and the alarms instead.
 */
#include "game/events/AchievementResources.h"
#include "game/menu/BFMenuUI.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/db/OrvaneDataManager.h"
#include "ground/net/SDKManager.h"
#include "sample/files/Files.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/account/OtherLogins.h"
#include "sample/server/shop/Payments.h"
#include "sample/store/SampleStore.h"
#include "tests/user/services/PhoneTest.h"
#include "user/character/UserCharacterData.h"
#include "user/services/GameCenterSN.h"
#include "user/services/PW.h"
#include "user/services/PushNotificationManager.h"
#include "user/services/SDKCaller.h"
#include "user/services/SocialNetworkManager.h"

#include <thread>

using testing::ElementsAre, testing::IsEmpty, testing::MatchesRegex, testing::Pair;
using Kind = ePlatformType;
using Mood = StandIn::Mood;
namespace Providers = SocialNetworkManager;
namespace Push = PushNotificationManager;

class LinkTest : public PhoneTest {
protected:
    // The edition goes to the base constructor, because the game is set up there. A test that
    // needs another edition therefore derives a fixture of its own.
    explicit LinkTest(ProjectType edition = ProjectType::Castor_Global) : PhoneTest(edition) {}
    // The outcome goes into heard as "linked" or "refused". The callback keeps this, so it relies
    // on the fixture outliving the request. A service that hangs never calls it and leaves heard
    // unchanged.
    void Link(Kind kind) {
        Providers::LinkSocialNetwork(
            kind, "", "", [this](bool success, auto&&...) { heard.push_back(success ? "linked" : "refused"); });
        // Time for the service to answer or to show its window, so that callers can tap right
        // after Link returns.
        Wait(0.3);
    }
    // The loop ends only if each Close takes a window off the list.
    void CloseAll() {
        while (!Popups().empty()) Popup().Close();
    }
    /// Tries to link an account. This is refused, cancelled, fails, gets no reply, and finally succeeds.
    void ExpectLinking(Kind kind, SampleSignIn& service, const std::string& address) {
        Join();
        // Rowan's address gets an owner before the first attempt. The service itself then works,
        // and the refusal comes from the link that exists on the server.
        server.Do([&](World& world) { world.Of<OtherLogins>().outside[{kind, address}] = "someone"; });
        Link(kind);
        Tap("rowan");
        Wait(0.3);
        for (const Mood mood : {Mood::Cancels, Mood::Fails, Mood::Hangs}) {
            service.mood = mood;
            CloseAll();
            Link(kind);
        }
        // Four attempts, but three answers: the address that is taken, the cancelled request and
        // the failed one. The hanging request adds nothing.
        EXPECT_THAT(Heard(), ElementsAre("refused", "refused", "refused"));
        // A refused attempt must leave neither a number nor a saved key behind, or the next start
        // could take the account for a linked one.
        EXPECT_EQ(Providers::userIdx(), 0);
        EXPECT_EQ(SavedCredentials::GetSavedPrefs(kind).key, "");
        // The loop closes windows before each attempt, so those of its last round are still to be
        // closed here.
        CloseAll();
        service.mood = Mood::Works;
        Link(kind);
        Tap("isa");
        Wait(0.3);
        EXPECT_THAT(Heard(), ElementsAre("linked"));
        // The number differs by provider, so this helper checks only that there is one.
        EXPECT_GT(Providers::userIdx(), 0);
    }
};

TEST_F(LinkTest, GamesPlatformCanBeLinked) {
    ExpectLinking(Kind::GOOGLE_PLAY, *phone.games, "rowan@games.example");
}

class MessengerLinkTest : public LinkTest {
protected:
    // LINE is linked in this edition instead of the default one.
    MessengerLinkTest() : LinkTest(ProjectType::Marlowe_TH) {}
};
TEST_F(MessengerLinkTest, MessengerCanBeLinked) {
    ExpectLinking(Kind::LINE, *phone.messenger, "rowan@messenger.example");
}

TEST_F(LinkTest, AccountLinkedByAnotherPlayerIsRefused) {
    Join();
    server.Do([](World& world) {
        world.Of<OtherLogins>().outside[{Kind::FACE_BOOK, "rowan@social.example"}] = "someone";
    });
    Link(Kind::FACE_BOOK);
    Tap("rowan");
    Wait(0.3);
    EXPECT_THAT(Heard(), ElementsAre("refused"));
    // Both sides have to forget the attempt: the client has no number, and the service has no user
    // signed in any more.
    EXPECT_EQ(std::pair(Providers::userIdx(), phone.social->user), std::pair(0, std::string()));
    EXPECT_EQ(SavedCredentials::GetSavedPrefs(Kind::FACE_BOOK).key, "");
    CloseAll();

    Link(Kind::FACE_BOOK);
    Tap("isa");
    Wait(0.3);
    EXPECT_THAT(Heard(), ElementsAre("linked"));
    EXPECT_EQ(Providers::userIdx(), 1000);
    Link(Kind::GOOGLE_PLAY);
    Tap("isa");
    Wait(0.3);
    // The number is a sum over the linked providers. Facebook alone gave 1000, and Google Play
    // adds 10000, which makes 11000.
    EXPECT_EQ(Providers::userIdx(), 11000);
    // The server works out its number from its own records, and it must agree with the client's.
    OnServer([](::User& user) { EXPECT_EQ(user.world.Of<OtherLogins>().LinkNumber(*user.account), 11000); });
}

TEST_F(LinkTest, CancelledOrUnansweredRequestLinksNothing) {
    AllowError("Cannot find");
    AllowError("GameCenter");
    Join();
    for (const Mood mood : {Mood::Cancels, Mood::Fails, Mood::Hangs}) {
        phone.social->mood = mood;
        Link(Kind::FACE_BOOK);
        CloseAll();
        // The comparison gives 1 or 0: one answer after Cancels and Fails, none after Hangs.
        // Heard() also empties the list, so the rounds don't add up.
        EXPECT_EQ(Heard().size(), mood != Mood::Hangs);
    }
    // The social service still hangs at this point. Two refusals show that these kinds get their
    // answer without it.
    Link(Kind::GAME_CENTER);
    Link(Kind::TWITTER);
    EXPECT_THAT(Heard(), ElementsAre("refused", "refused"));
    EXPECT_EQ(Providers::userIdx(), 0);
    CloseAll();
    phone.social->mood = Mood::Works;
    Link(Kind::FACE_BOOK);
    Tap("isa");
    Wait(0.3);
    // The request that hung is neither answered late nor in the way of the new one, so there is
    // exactly one answer.
    EXPECT_THAT(Heard(), ElementsAre("linked"));
}

class AchievementsEntryTest : public LinkTest {
protected:
    AchievementsEntryTest() : LinkTest(ProjectType::Tessary_KR) {}
};
TEST_F(AchievementsEntryTest, MenuShowsThemAfterLinkingTheGamesPlatform) {
    Join({.level = 12});
    BFMenuUI::OpenUI(MenuItemType::AccountLinkAchievement);
    Wait(0.3);
    // Before the link, the menu entry opens a popup instead of the achievements. This has to be an
    // assertion, as the next line needs a popup to close.
    ASSERT_FALSE(Popups().empty());
    Popup().Close();
    Link(Kind::GOOGLE_PLAY);
    Tap("isa");
    Wait(4);
    BFMenuUI::OpenUI(MenuItemType::AccountLinkAchievement);
    Wait(0.3);
    EXPECT_TRUE(Sees("Achievements of isa"));
    Picture("sample_games", {"BattleFieldUI"});

    const auto& levels = AchievementResources::Get(SocialAchievementType::LEVEL_UP);
    EXPECT_THAT(levels, ElementsAre(Pair(10, "level-10"), Pair(30, "level-30")));
}

/// Records the levels that a provider is told.
struct Counting : GameCenterSN {
    using GameCenterSN::GameCenterSN;
    std::vector<int> told;
    // Steps are pairs of a level and its achievement id. Other kinds of achievement arrive here
    // too, so the list is recognized by its first id. The check for an empty list must come first,
    // as front() needs an element.
    void CheckAchievementProgress(const std::vector<std::pair<int, std::string>>& steps, int count) override {
        if (!steps.empty() && steps.front().second == "level-10") told.push_back(count);
    }
};
TEST_F(LinkTest, ProviderIsToldEachNewLevelUntilItEnds) {
    Join({.level = 12});
    auto provider = std::make_unique<Counting>(SocialNetworkConfiguration{.type = Kind::GAME_CENTER});
    AchievementResources::Init(*provider);
    CharacterManager::Instance()->OnLevelUp();
    provider->onOpenAchievementsUI();
    // One report comes from OnLevelUp and one from opening the achievements. Both say 12, because
    // OnLevelUp announces a level without raising it.
    EXPECT_THAT(provider->told, ElementsAre(12, 12));
    // Destroying the provider must also end its subscription. Otherwise the next call would reach
    // an object that no longer exists. There is nothing to compare, so the test passes if that
    // call does no harm.
    provider = nullptr;
    CharacterManager::Instance()->OnLevelUp();
}

TEST(GameCenterSN, KeepsTheFirstOfTwoRequestsAndNeverSignsIn) {
    // This test has no fixture, so it starts an engine itself.
    Engine engine;
    ExpectError("onSignatureSuccess");
    GameCenterSN center({.type = Kind::GAME_CENTER});
    std::vector<std::string> told;
    // Makes a callback that notes its own name with the answer, so that the list tells which
    // request was answered.
    const auto note = [&told](const char* name) {
        return [&told, name](bool success, const std::string&) {
            told.push_back(std::string(name) + (success ? " yes" : " no"));
        };
    };
    center.RequestLogin(note("first"));
    center.RequestLogin(note("second"));
    center.OnPlayerAuthenticated();
    center.OnSignatureSuccess();
    center.OnPlayerLoggedOut();
    center.RequestLogin(note("third"));
    // Three requests, two answers. The second came while the first was open and is dropped without
    // a call. The third shows that a new request is possible afterwards. No answer is "yes", even
    // though OnPlayerAuthenticated and OnSignatureSuccess were called.
    EXPECT_THAT(told, ElementsAre("first no", "third no"));
}

// Publisher

class PublisherTest : public LinkTest {
protected:
    // Members are initialized before the constructor's body runs, so the store exists when it is
    // installed.
    PublisherTest() : LinkTest(ProjectType::Pollworth_TW) { AppStore::Install(store); }
    const std::shared_ptr<SampleStore> store = std::make_shared<SampleStore>(folder + "/store");
    // Returns the arguments of the first call of this method, each followed by a space. The
    // arguments "1:2", "Arin" and 7 give "1:2 Arin 7 ". The two lists of the publisher run in
    // parallel, so the position in calls is also the index in arguments. A method that was never
    // called gives an empty text, and so does one called without arguments.
    std::string Told(const std::string& method) {
        const auto call = std::ranges::find(phone.publisher->calls, method);
        if (call == phone.publisher->calls.end()) return "";
        std::string all;
        for (const auto& each : phone.publisher->arguments[static_cast<size_t>(call - phone.publisher->calls.begin())])
            std::visit([&](const auto& value) {
                // The visitor must compile for each type that an argument can hold. A type without
                // a TextOf is skipped.
                if constexpr (requires { TextOf(value); }) all += TextOf(value) + " ";
            }, each);
        return all;
    }
};

TEST_F(PublisherTest, PublisherIsToldOfHeroesAndPurchases) {
    PW::Init(true);
    Providers::AddSocialNetwork({Kind::POLL_WORTH}, {});
    Wait(0.1);
    Tap("rowan");
    Wait(0.1);
    ASSERT_TRUE(Providers::GetSocialNetworks().size() == 1);
    Join({.level = 7});
    EXPECT_THAT(Told("selectCharacter"), MatchesRegex("[0-9]+:[0-9]+ Arin 7 "));

    OrvaneDataManager::Instance()->OnDBReadComplete();
    Wait(0.1);
    // The message is Korean for "There is no product list". A product that isn't in the tables has
    // no price to report, so the publisher must hear nothing.
    ExpectError("상품 목록이 없습니다: productID = unknown");
    store->OnConsumed({.productId = "unknown"});
    EXPECT_EQ(Told("sendPayEvent"), "");
}

TEST_F(PublisherTest, PurchaseInItsShopIsDelivered) {
    Files files({0, identity.certificate, identity.key, ""});
    TakePublisherSales(files, server);
    // The port is asked from the running file server and then written into the server info.
    // RefreshInfo follows, so that it works with the new port.
    Net().orvaneServerInfo.ResDownPORT = files.Port();
    Net().orvaneServerInfo.RefreshInfo();
    PW::Init(true);
    Providers::AddSocialNetwork({Kind::POLL_WORTH}, {});
    Wait(0.1);
    Tap("rowan");
    Join({.level = 7});
    // Buys the bundle and waits for any answer. The list must be empty beforehand, or Until would
    // be content with an old answer. The Heard() after each purchase sees to that.
    const auto buy = [this] {
        PW::Pay(7);
        Wait(0.1);
        Tap("Web Bundle");
        EXPECT_TRUE(Until([this] { return !heard.empty(); }));
    };
    PW::onPayResult->Add(nullptr, [this](bool isSuccess, int) { heard.push_back(isSuccess ? "paid" : "refused"); });
    buy();
    EXPECT_THAT(Heard(), ElementsAre("refused")) << "the server doesn't know this player yet";
    // Links the publisher's account to the last user in the world, who is this player. The same
    // purchase can then be delivered.
    server.Do([](World& world) {
        world.Of<OtherLogins>().outside[{Kind::POLL_WORTH, "rowan@publisher.example"}] = world.users.back().account->id;
    });
    buy();
    EXPECT_THAT(Heard(), ElementsAre("paid"));
    EXPECT_TRUE(Sees("Your payment has arrived"));
    // The goods arrive as a letter in the mailbox.
    server.Do([](World& world) { EXPECT_FALSE(world.users.back().account->Of<Mailbox>().letters.empty()); });
    CloseAll();
    buy();
    EXPECT_THAT(Heard(), ElementsAre("refused")) << "available only once a week";
}

TEST_F(PublisherTest, SdkStartsOnceAndAnswersLater) {
    int ready = 0, failed = 0;
    PW::onInitSuccess->Add(nullptr, [&] { ready++; });
    PW::onInitFail->Add(nullptr, [&] { failed++; });
    phone.publisher->canInitialize = false;
    PW::Init(true);
    Wait(0.1);
    phone.publisher->canInitialize = true;
    PW::Init(true);
    // The second Init has been called, but no frame has passed since. The counts still show just
    // the failure of the first.
    EXPECT_EQ(std::pair(ready, failed), std::pair(0, 1)) << "callbacks must not run during the call";
    Wait(0.1);
    PW::Init(false);
    Wait(0.1);
    // Init was called three times: one failure, then two successes. The SDK itself was started
    // twice, as the third call found it running and only reported success.
    EXPECT_EQ(std::pair(ready, failed), std::pair(2, 1));
    EXPECT_EQ(std::ranges::count(phone.publisher->calls, "init"), 2);
    ExpectError("left out an argument");
    // The listener is called on another thread, with fewer arguments than a login needs. The join
    // makes sure that the call is over before Wait gives the main thread time to handle it.
    std::thread([this] { phone.publisher->listener("onLogin", {"only one"}); }).join();
    Wait(0.1);
}

TEST_F(PublisherTest, DesktopAndAppleDevicesHaveTheirOwnCallbacks) {
    std::vector<std::string> told;
    const auto note = [&told](const char* name) { return [&told, name](auto&&...) { told.push_back(name); }; };
    PW::onInitSuccess->Add(nullptr, note("ready"));
    PW::onLogin->Add(nullptr, note("login"));
    PW::onLogout->Add(nullptr, note("logout"));
    PW::onPayResult->Add(nullptr,
                         [&](bool isSuccess, int point) { told.push_back(Format("pay {0} {1}", isSuccess, point)); });
    // Hides the fixture's heard inside this test. It returns the notes and empties the list in one
    // step.
    const auto heard = [&] { return std::exchange(told, {}); };

    EditorSDKCaller desk;
    // The qualified name calls the base class's Init, whatever the derived class declares.
    desk.SDKCaller::Init(false);
    desk.Call("login", {});
    desk.Call("pay", {7});
    desk.Call("purchaseItem", {"diamonds"});
    EXPECT_THAT(heard(), IsEmpty()) << "callbacks must not run during the call";
    Wait(0.1);
    // A payment and a purchase both answer through onPayResult. The payment brings its 7 points,
    // while the purchase is reported as failed with 0.
    EXPECT_THAT(heard(), ElementsAre("ready", "login", "pay True 7", "pay False 0"));
    desk.Call("showMemberCenterPage", {});
    Wait(1.5);
    desk.Call("showMemberCenterPage", {});
    Wait(1.5);
    EXPECT_THAT(heard(), IsEmpty());
    Wait(1);
    // The page was opened twice, 1.5 seconds apart, but there is one logout. It comes between 3
    // and 4 seconds after the first opening.
    EXPECT_THAT(heard(), ElementsAre("logout"));

    IOSSDKCaller apple;
    apple.SDKCaller::Init(false);
    // Init is called twice on purpose. The single "logout" below shows that the response isn't
    // subscribed to twice.
    apple.SDKCaller::Init(false);
    apple.Call("login", {});
    Wait(0.1);
    EXPECT_THAT(heard(), IsEmpty());
    SDKManager::Instance()->Object().Get<iOSResponseMono>()->iOSResponseReLogin("");
    Wait(0.1);
    EXPECT_THAT(heard(), ElementsAre("logout"));
    EXPECT_THAT(phone.publisher->calls, IsEmpty());
}

// Notifications

TEST_F(LinkTest, TheTokenOfEachServiceReachesTheLogin) {
    using enum CloudMessagingType;
    SignIn();
    // Builds a login request and reads field "13", which carries the push token.
    const auto tokenInLogin = [] {
        return User().GetGameLoginRequest(*Net().socketInfoDatas.Find(eSocketType::GAME)).Data->GetString("13");
    };
    for (const CloudMessagingType type : {GCM, FCM, OneSignal}) {
        Net().orvaneServerInfo.cloudMessagingType = type;
        phone.cloud->mood = Mood::Hangs;
        Push::Start();
        Frame();
        EXPECT_FALSE(Push::IsInitialized());
        // From the second round on, this also shows that the token of the previous service has
        // been dropped.
        EXPECT_EQ(tokenInLogin(), "");
        phone.cloud->mood = Mood::Works;
        Push::Start();
        Frame();
        EXPECT_EQ(tokenInLogin(), "sample-push-token");
        EXPECT_EQ(phone.cloud->settings.showsInFront, type == OneSignal);
    }
    // The list covers all three rounds, so these two calls are made once in total and not once per
    // service.
    EXPECT_THAT(phone.cloud->calls, ElementsAre("event", "notice"));
    Net().orvaneServerInfo.cloudMessagingType = NONE;
    // Without a service there is nothing to wait for, so this counts as initialized.
    EXPECT_TRUE(Push::IsInitialized());
}

TEST_F(LinkTest, AlarmsAreOnlyCancelled) {
    Push::EnlistPotion(4, 30);
    Push::EnlistPotion(5, 0);
    Push::Cancel(Push::PushNotificationType::PET_INVENTORY_EXPAND);
    // Three requests lead to two cancellations and to no new alarm: the list of scheduled alarms
    // holds one entry after the first send below.
    EXPECT_THAT(phone.alarms->calls, ElementsAre("cancel 1", "cancel 2"));
    const auto& potions = *Push::PushNotification::Get(Push::PushNotificationType::POTION_FULL);
    const auto send = [&] {
        Push::Send(1, TimeSpan(0, 1, 0), potions.title, potions.msg, potions.smallIconColor, potions.smallIcon,
                   potions.useAppIcon);
    };
    send();
    ASSERT_EQ(phone.alarms->scheduled.size(), 1u);
    const auto& alarm = phone.alarms->scheduled[0];
    // The delay is in milliseconds: TimeSpan(0, 1, 0) is one minute, which gives 60,000.
    EXPECT_EQ(std::tuple(alarm.delay, alarm.smallIcon, alarm.largeIcon, alarm.color),
              std::tuple(60'000, "anp_heart", "app_icon", 0xff0000));
    UserGameSettings::SetUsePushAlarm(false);
    send();
    EXPECT_EQ(Push::SendCustom({.Id = 3}), 0);
    Net().orvaneServerInfo.localMessagingType = LocalMessagingType::NONE;
    Push::EnlistPotion(5, 0);
    // The counts are the same as before the player's setting and the server's were switched off.
    // The second send added no alarm, and EnlistPotion didn't even cancel one.
    EXPECT_EQ(std::pair(phone.alarms->scheduled.size(), phone.alarms->calls.size()), std::pair(size_t{1}, size_t{2}));
}
