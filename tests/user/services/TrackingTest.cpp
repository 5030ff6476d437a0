/*
 * Checks which game events reach the two tracking services and in what form. TrackingTest fills a
 * setting with tokens, hands it over with Begin and reads the tokens that arrive. Whether an event
 * is sent again depends on its rule and on marks in the preferences, which outlast another Begin.
 * RichEventsTest covers AppsFlyerPlugin, which sends names with parameters instead of tokens.
 */
#include "engine/Resources.h"
#include "engine/device/Preferences.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "tests/user/services/PhoneTest.h"
#include "user/character/UserCharacterData.h"
#include "user/services/AppStore.h"
#include "user/services/AppsFlyerPlugin.h"
#include "user/services/IapPrice.h"
#include "user/services/InAppTracker.h"
#include "user/services/TrackerSetting.h"

using testing::ElementsAre, testing::IsEmpty, testing::Pair;
using namespace InAppTracker;

class TrackingTest : public PhoneTest {
protected:
    // Each kind of event gets a token of its own, so that a list of tokens tells which rules have
    // fired. The spaces around "signup" are deliberate: they must be gone when the token is sent.
    // The true after it makes this a one-time event.
    TrackingTest() {
        setting->InAppTracker = InAppTrackerType::Adjust;
        AdjustSetting& adjust = setting->Adjust;
        adjust.AppToken = "app";
        adjust.Environment = AttributionService::Environment::Production;
        adjust.EventTokens = {{InAppEventType::SignUp, " signup ", true}, {InAppEventType::StartGame, "play"},
                              {InAppEventType::Purchase, "buy"}, {InAppEventType::SnsShare, "share"}};
        adjust.QuestEventTokens = {{.QuestID = 7, .AcceptToken = "quest", .CompleteToken = "quest-done"}};
        adjust.TutorialEventTokens = {{.Step = eTutorialStep::PetDraw, .Token = "pets"}};
        adjust.DeathDragonToken = {.QuestId = 7, .PopupClickToken = "dragon-popup", .RewardToken = "dragon"};
        adjust.MultiDungeonEventTokens = {{.DungeonId = 3, .StartToken = "cellar"}};
        adjust.CashShopEventTokens = {{.CashShopId = 1, .Token = "product"}};
    }
    // Tests change the setting first and then call this, also repeatedly, to start the tracker
    // with the new values.
    void Begin() { InAppTracker::Init(setting); }
    // Takes the events out of the list, so the next call returns only newer ones.
    std::vector<std::string> Told() {
        std::vector<std::string> tokens;
        for (const auto& event : std::exchange(phone.attribution->events, {})) tokens.push_back(event.token);
        return tokens;
    }
    ::Ref<TrackerSetting> setting = Resources::Create<TrackerSetting>();
};

TEST_F(TrackingTest, EachRuleRemembersItsEvents) {
    const auto all = [] {
        SignUp("guest");
        StartGame();
        QuestAccept(7);
        Tutorial(eTutorialStep::PetDraw);
        TutorialComplete(eTutorialStep::PetDraw);
        QuestDeathDragonReward(8);
        QuestDeathDragonReward(7);
        QuestDeathDragonPopupClick();
        MultiDungeonStart(3);
        MultiDungeonComplete(3);
        MultiDungeonStart(4);
        SnsShare();
        LevelUp(2);
    };
    setting->InAppTracker = InAppTrackerType::None;
    Begin();
    // Throws away what the start without a tracker may have left, so that the counts below begin
    // at zero.
    Told();
    phone.attribution->starts.clear();
    setting->InAppTracker = InAppTrackerType::Adjust;
    Begin();
    all();
    // The order is that of the calls. Dragon quest 8 and dungeon 4 are missing because the setting
    // names only quest 7 and dungeon 3, and dungeon 3 has no token for its completion.
    EXPECT_THAT(Told(), ElementsAre("signup", "play", "quest", "pets", "dragon", "dragon-popup", "cellar"));
    EXPECT_THAT(phone.attribution->events, IsEmpty());
    all();
    // The sign-up, the tutorial step and both dragon events are sent once. The others come again
    // in the second round.
    EXPECT_THAT(Told(), ElementsAre("play", "quest", "cellar"));
    // The token is also the name of the counter: "play" was sent twice. A quest leaves no mark
    // while its one-time switch is off.
    EXPECT_EQ(Preferences::GetInt("play"), 2);
    EXPECT_FALSE(Preferences::Has("quest"));

    setting->Adjust.QuestEventOneTimeTrack = true;
    Begin();
    all();
    all();
    // The earlier reports of the quest left no mark, so it is sent once more after the switch is
    // turned on and then never again. The start and the dungeon aren't affected by that switch and
    // appear in both rounds.
    EXPECT_THAT(Told(), ElementsAre("play", "quest", "cellar", "play", "cellar"));
}

TEST_F(TrackingTest, OnlyLiveBuildsReportForReal) {
    Begin();
    Net().orvaneServerInfo.serverType = eOrvaneServerType::JPN_SERVICE;
    Begin();
    Net().orvaneServerInfo.IsLiveBuild = true;
    Begin();
    Net().orvaneServerInfo.serverType = eOrvaneServerType::SERVICE;
    Begin();
    std::vector<int> production;
    for (const auto& start : phone.attribution->starts) {
        production.push_back(static_cast<int>(start.environment));
        EXPECT_NE(start.verboseLog, production.back() == 1);
    }
    // The setting asks for Production in all four starts, but only the third gets it: there the
    // build is live and the server is JPN_SERVICE. Either condition alone isn't enough.
    EXPECT_THAT(production, ElementsAre(0, 0, 1, 0));
}

TEST_F(TrackingTest, PurchaseContainsPriceAndReceipt) {
    Begin();
    CashShopData product{};
    product.id = 1;
    product.google_product_id = "diamonds";
    PurchaseGooglePlay(product, IapPriceRepository({}), {.token = "receipt"});
    // The product's own token needs no price, so it is sent even with an empty price list.
    EXPECT_THAT(Told(), ElementsAre("product")) << "no \"buy\" event, as the price is unknown";
    IapPriceRepository prices({&product});
    prices.AddProductPrices({{"diamonds", "EUR", 4.99, "4.99 €"}});
    PurchaseGooglePlay(product, prices, {.token = "receipt"});
    const auto& event = phone.attribution->events.back();
    // The receipt's token serves as the transaction id, and the store's product id as the callback
    // id.
    EXPECT_EQ(std::tuple(event.token, event.revenue, event.currency, event.transactionId, event.callbackId),
              std::tuple("buy", 4.99, "EUR", "receipt", "diamonds"));
}

TEST_F(TrackingTest, QuestsAreReportedOnceEvenAfterSeveralJoins) {
    setting->Adjust.QuestEventTokens = {{.QuestID = 8001, .AcceptToken = "quest", .CompleteToken = "quest-done"}};
    Begin();
    Join();
    // Hands over the quests again after joining. A second subscription beside the first would
    // report each quest twice below.
    InAppTracker::SetCharacterQuestInfo(Own().CharQuestInfo);
    // Drops whatever joining has reported.
    Told();
    const auto quest =
        std::make_shared<DCharQuest>(QuestDataManager::Instance()->GetQuestData_ByQuestID(8001), eQuestState{});
    Own().CharQuestInfo.OnAcceptQuest(quest);
    Own().CharQuestInfo.OnCompleteQuest(quest);
    EXPECT_THAT(Told(), ElementsAre("quest", "quest-done"));
}

class RichEventsTest : public PhoneTest {
protected:
    RichEventsTest() : PhoneTest(ProjectType::Marlowe_TH) {}
};

TEST_F(RichEventsTest, NothingIsSentBeforeTheStart) {
    // Calls before Init are dropped and not kept for later. The list of levels below starts with
    // 1, not with this 2.
    AppsFlyerPlugin::LevelUp(2);
    AppsFlyerPlugin::SetUserID("1");
    EXPECT_THAT(phone.richEvents->events, IsEmpty());
    EXPECT_EQ(phone.richEvents->userId, "");

    AppsFlyerPlugin::Init();
    std::string levels;
    for (int level = 1; level <= 60; level++) AppsFlyerPlugin::LevelUp(level);
    for (const auto& [name, parameters] : std::exchange(phone.richEvents->events, {}))
        levels += parameters.at(name) + " ";
    // The steps grow with the level: each one up to 10, every second up to 20, every fourth up to
    // 40 and every fifth up to 60.
    EXPECT_EQ(levels, "1 2 3 4 5 6 7 8 9 10 12 14 16 18 20 24 28 32 36 40 45 50 55 60 ");

    AppsFlyerPlugin::TutorialStart("TutorialBegin");
    AppsFlyerPlugin::Share("wall", "");
    AppsFlyerPlugin::Login("wall", true, "");
    // The price is a float and must become "4.99". Widened to a double first, it could show digits
    // such as 4.98999977.
    AppsFlyerPlugin::Purchase("EUR", "12", "diamonds", 4.99f, 1);
    using P = SampleRichEvents::Parameters;
    // The empty last argument adds nothing to the share event, while the login event sends it as
    // an empty description.
    EXPECT_THAT(
        phone.richEvents->events,
        ElementsAre(Pair("af_tutorialbegin", P{{"af_tutorialbegin", "TutorialBegin"}}),
                    Pair("af_share", P{{"af_content_type", "wall"}}),
                    Pair("af_login", P{{"af_content_type", "wall"}, {"af_success", "True"}, {"af_description", ""}}),
                    Pair("af_purchase", P{{"af_currency", "EUR"},
                                          {"af_content_type", "12"},
                                          {"af_content_id", "diamonds"},
                                          {"af_price", "4.99"},
                                          {"af_revenue", "4.99"},
                                          {"af_quantity", "1"}})));
}
