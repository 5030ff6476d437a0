/*
 * Follows a new player from the title through the download and into the game, then to a purchase,
 * and compares the events that reach the tracking service. A second start of the game shows which
 * of them are sent again. Told() empties the list, so each check covers the stretch since the
 * previous one.
 */
#include "app/title/intro/IntroUI.h"
#include "sample/server/shop/Payments.h"
#include "sample/services/SamplePhone.h"
#include "sample/store/SampleStore.h"
#include "tests/support/DownloadingTest.h"

using testing::ElementsAre;

/// A new player on a phone with an app store and a tracking service.
class TrackedRoadTest : public DownloadingTest {
protected:
    TrackedRoadTest() : DownloadingTest(ProjectType::Tessary_ENG) { // an edition that sells for real money
        AppStore::Install(store);
        // The server gets the key that belongs to this store's folder, so that it can check the
        // store's receipts.
        server.Do([&](World& world) { world.Of<StoreKey>().key = SampleStore::KeyOf(folder + "/store"); });
    }
    std::vector<std::string> Told() {
        std::vector<std::string> tokens;
        for (const auto& event : std::exchange(phone.attribution->events, {})) tokens.push_back(event.token);
        return tokens;
    }
    /// Starts the game and closes the windows of daily and welcome gifts.
    void StartTheHero() {
        WaitFor("Rowan");
        Tap("GameStartBtn");
        // The windows appear one after another, so a free screen isn't enough. "Jump" must be
        // within reach in 12 rounds in a row, about 6 seconds, and each window starts the count
        // again. The limit of 240 rounds keeps the test from running forever.
        for (int quiet = 0, i = 0; quiet < 12 && i < 240; i++) {
            Wait(0.5);
            quiet = CanTap("Jump") ? quiet + 1 : 0;
            for (const char* button : {"CloseButton", "OK"})
                if (CanTap(button)) {
                    Tap(button);
                    Wait(0.5);
                }
        }
        // Ends only this method, so callers wrap it in ASSERT_NO_FATAL_FAILURE.
        ASSERT_TRUE(CanTap("Jump"));
    }
    SamplePhone phone;
    const std::shared_ptr<SampleStore> store = std::make_shared<SampleStore>(folder + "/store");
};

TEST_F(TrackedRoadTest, SecondStartDoesntRepeatOneTimeEvents) {
    OpenMainScreen();
    Tap("startBtn");
    Tap("Guest");
    ASSERT_TRUE(UntilConnecting());
    ASSERT_THAT(Next(), testing::HasSubstr("MB"));
    Tap("OK");
    ASSERT_EQ(Next(), "lobby");
    MakeRowan();
    ASSERT_NO_FATAL_FAILURE(StartTheHero());
    EXPECT_THAT(Told(),
                ElementsAre("splash", "start", "signup", "patch-asked", "patch-begun", "patch-done", "loaded", "hero"));

    server.Do([](World& world) {
        for (::User& user : world.users) user.account->Of<Payments>().age = 3; // old enough to pay
    });
    Tap("Menu");
    Tap("Shops");
    Tap("CashShop");
    Wait(1);
    Tap("Diamonds");
    Wait(1);
    Tap(Target("buyButton").Nth(0));
    Wait(0.5);
    Tap("Pay");
    Wait(1);
    // Must be read before Told(), which empties the list.
    EXPECT_EQ(phone.attribution->events.back().currency, "USD");
    EXPECT_THAT(Told(), ElementsAre("cash-shop", "purchase"));

    OpenMainScreen();
    Tap("startBtn");
    ASSERT_TRUE(UntilConnecting());
    ASSERT_EQ(Next(), "lobby");
    ASSERT_NO_FATAL_FAILURE(StartTheHero());
    // The sign-up, the download and the first entry of the hero aren't reported a second time.
    EXPECT_THAT(Told(), ElementsAre("start"));
}
