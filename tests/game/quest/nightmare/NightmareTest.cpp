#include "game/character/player/controls/AutoButtonUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/menu/BFMenuUI.h"
#include "game/quest/nightmare/BFNMQuestUI.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/texts/cText.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/quests/Nightmare.h"
#include "tests/game/npc/talk/TalkWorld.h"
#include "tests/support/ground/Popups.h"
#include "user/pets/AccountPetInfo.h"

using testing::ElementsAre;

namespace {

enum : int {
    Moor = 32000,
    Umbra = 7101,
    Corvin = 7102,
    Selene = 7103,
    Ember = 5023,
    MoonBee = 5024,
    Embers = 8461,
    Trouble = 8462,
    Scroll = 42082
};

class NightmareTest : public TalkWorld {
protected:
    static AccountNightmareInfo& Season() { return AccountDataManager::Instance()->NightmareInfo; }
    void JoinOn(int map, std::vector<Hero::Item> items = {}) {
        Join({.level = 60, .map = map, .x = 420, .y = 784, .items = std::move(items)});
        Wait(4); // until the map's name has disappeared
    }
    /// Does what client and server do for these kills, without the fight.
    void KillEmbers(int times) {
        Kill(Ember, times);
        Wait(0.2);
    }
    void OpenOffers() {
        Npc(Umbra)->OnTouchNpc();
        ReadOnTo("Close");
        Tap("Nightmare");
        ReadOnTo("Embers on the Moor");
        Wait(0.3);
    }
    void Accept(const char* quest) {
        OpenOffers();
        Tap(quest);
        Wait(0.2);
        Tap("OkButton");
        Wait(0.3);
        ReadOnTo("Accept");
        Tap("Accept");
        Wait(0.5);
    }
    /// Plays the quest from the list of offers to the reward.
    void PlayWhatTheCrowsSaw() {
        Tap("What the Crows Saw");
        Wait(0.2);
        Tap("OkButton");
        ReadOnTo("Accept");
        Tap("Accept");
        ExpectTheField();
        Kill(MoonBee, 2);
        Wait(0.2);
        Npc(Corvin)->OnTouchNpc();
        ReadOnTo("Complete");
        Wait(0.3);
        Tap("Complete");
        Wait(0.5);
        Tap("CloseButton");
    }
    std::vector<int> Held() {
        std::vector<int> ids;
        for (const auto& quest : Season().GetProgressingInfo()) ids.push_back(quest.questID);
        return ids;
    }
};

TEST_F(NightmareTest, ScrollWarpsToTheMoor) {
    JoinOn(102, {{Scroll, 2}});
    Tap("Menu");
    Tap("Battle");
    Tap("NightmareQuest");
    Wait(0.3);
    Picture("nightmare_navi");
    Tap("portalButton");
    Wait(0.3);
    EXPECT_TRUE(Sees("2 left"));
    Tap("OK");
    Wait(5);
    EXPECT_EQ(Own().MapIndex, Moor);
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(Scroll), 1);
    EXPECT_TRUE(Npc(Umbra));
    EXPECT_FALSE(Npc(Selene)) << "she is missing in a black season";
    Wait(4);
    picturesShowNotices = true;
    Picture("nightmare_moor");
}

TEST_F(NightmareTest, AutoPlayWalksThere) {
    Join({.level = 60, .map = 101, .x = 1700, .y = 784});
    Wait(4);
    Tap("Menu");
    Tap("Battle");
    Tap("NightmareQuest");
    Wait(0.3);
    Tap("aiButton");
    for (int i = 0; i < 60 && Own().MapIndex != Moor; i++) Wait(0.5);
    EXPECT_EQ(Own().MapIndex, Moor);
}

TEST_F(NightmareTest, QuestIsAcceptedPlayedAndRewardedWithSeeds) {
    JoinOn(Moor);
    OpenOffers();
    Picture("nightmare_offers");
    Tap("Two Kinds of Trouble");
    Wait(0.3);
    Picture("nightmare_offer_chosen");
    Tap("CancelButton");
    Wait(0.2);
    Tap("Embers on the Moor");
    Wait(0.2);
    Tap("OkButton");
    Wait(0.3);
    ReadOnTo("Accept");
    Wait(0.3);
    Picture("nightmare_description");
    Tap("Accept");
    Wait(1);
    EXPECT_THAT(Held(), ElementsAre(Embers));
    ExpectTheField();
    Picture("nightmare_tracker");

    Accept("Two Kinds of Trouble");
    EXPECT_THAT(Held(), ElementsAre(Embers, Trouble));
    ExpectTheField();

    KillEmbers(2);
    EXPECT_TRUE(Season().GetProgressingInfo()[0].isCleared);
    EXPECT_FALSE(Season().GetProgressingInfo()[1].isCleared) << "this quest also needs bees";
    EXPECT_TRUE(Sees("Umbra")) << "the quest is handed in to Umbra";
    Picture("nightmare_tracker_done");
    const int gold = Own().Gold();
    Tap("First");
    ReadOnTo("Complete");
    Wait(0.3); // auto play walks back and starts the dialogue
    Picture("nightmare_hand_in");
    Tap("Complete");
    Wait(0.5);
    EXPECT_EQ(Season().GetMorpSeedCount(), 12);
    EXPECT_EQ(Own().Gold(), gold + 100);
    EXPECT_THAT(Held(), ElementsAre(Trouble));
    Picture("nightmare_reward");
}

TEST_F(NightmareTest, AutoPlayFulfilsBothConditionsAndWalksBack) {
    constexpr int cometStaff = 1623;
    Join({.job = 3,
          .level = 80,
          .map = Moor,
          .x = 420,
          .y = 784,
          .items = {{cometStaff, 1, ITEM_POS::WEAPON}},
          .more = [](::User&, OwnedCharacter& made) { made.potions = 30; }});
    Wait(4);
    Accept("Two Kinds of Trouble");
    ExpectTheField();
    Tap("First");
    for (int i = 0; i < 400 && !Talking(); i++) Wait(0.5);
    ASSERT_TRUE(Talking());
    EXPECT_TRUE(Season().GetProgressingInfo().at(0).isCleared);
    ReadOnTo("Complete");
    Wait(0.3);
    Tap("Complete");
    Wait(0.5);
    EXPECT_EQ(Season().GetMorpSeedCount(), 20);
    EXPECT_EQ(Read("Gain2"), "HP Potion 3"); // including the count
    Picture("nightmare_reward_of_two");
    EXPECT_THAT(Held(), ElementsAre());
}

/// In the list, the player can give up a quest, and see why another one isn't available.
TEST_F(NightmareTest, ListExplainsTheStateOfEachQuest) {
    JoinOn(Moor);
    Accept("Embers on the Moor");
    ExpectTheField();
    OpenOffers();
    Tap("Embers on the Moor");
    Wait(0.3);
    Picture("nightmare_running");
    Tap("Give up");
    Wait(0.3);
    Tap("Cancel");
    Wait(0.3);
    EXPECT_THAT(Held(), ElementsAre(Embers));
    Tap("Give up");
    Wait(0.3);
    Tap("OK");
    ExpectTheField();
    EXPECT_THAT(Held(), ElementsAre());

    for (int i = 0; i < 3; i++) { // three times, the daily limit
        Accept("Two Kinds of Trouble");
        ExpectTheField();
        Kill(Ember, 2);
        Kill(MoonBee, 2);
        Wait(0.2);
        Npc(Umbra)->OnTouchNpc();
        ReadOnTo("Complete");
        Wait(0.3);
        Tap("Complete");
        Wait(0.5);
        Tap("CloseButton");
        Wait(0.3);
        Back();
        ExpectTheField();
    }
    EXPECT_EQ(Season().GetMorpSeedCount(), 60);
    OpenOffers();
    EXPECT_TRUE(Sees("(3/3)"));
    Tap("Two Kinds of Trouble");
    Wait(0.3);
    Tap("OkButton");
    Wait(0.3);
    EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(269450)));
    Tap("OK");
    Wait(0.3);
    Tap("Embers on the Moor");
    Wait(0.3);
    Tap("OkButton");
    ReadOnTo("Accept");
    Back();
    ExpectTheField(); // the back key has declined the quest
    EXPECT_THAT(Held(), ElementsAre());
}

TEST_F(NightmareTest, FollowUpQuestCanBeDeclined) {
    Join({.level = 60, .map = Moor, .x = 1560, .y = 784});
    Wait(4);
    Npc(Corvin)->OnTouchNpc();
    ReadOnTo("Close");
    Tap("Nightmare");
    ReadOnTo("What the Crows Saw");
    Wait(0.3);
    PlayWhatTheCrowsSaw();
    ReadOnTo("What the Crows Want");
    Wait(0.3);
    Tap("CancelButton");
    ExpectTheField();
    EXPECT_THAT(Held(), ElementsAre());
}

TEST_F(NightmareTest, MissingRepliesLeaveNoHiddenDialogue) {
    JoinOn(Moor);
    const struct {
        const Protocol* command;
        std::function<void()> ask;
    } steps[] = {
        {Protocol::NIGHTMARE_QUEST_LIST,
         [this] {
             Npc(Umbra)->OnTouchNpc();
             ReadOnTo("Close");
             Tap("Nightmare");
             Wait(1);
         }},
        {Protocol::NIGHTMARE_QUEST_ACCEPT, [this] { Accept("Embers on the Moor"); }},
    };
    for (const auto& [command, ask] : steps) {
        int refusals = 1;
        server.Do([&](::World& world) {
            world.answers[command] = [&, answer = CommandAnswer::All().at(command)](
                                         ::User& user, const Request& request, GSObject& reply) {
                if (refusals-- > 0) throw Refused{ResultCode::NOT_EXISTS};
                answer(user, request, reply);
            };
        });
        ask();
        while (CanTap("OK")) {
            Tap("OK");
            Wait(0.3);
        }
        for (int i = 0; i < 3 && !CanTap("Jump"); i++) {
            Back();
            Wait(0.5);
        }
        ExpectTheField();
        server.Do([&](::World& world) { world.answers[command] = CommandAnswer::All().at(command); });
    }
    Accept("Embers on the Moor");
    ExpectTheField();
    EXPECT_THAT(Held(), ElementsAre(Embers));
}

TEST_F(NightmareTest, FollowUpQuestIsOfferedAndAThirdQuestIsRefused) {
    Join({.level = 60, .map = Moor, .x = 1560, .y = 784});
    Wait(4);
    const auto offers = [this] {
        Npc(Corvin)->OnTouchNpc();
        ReadOnTo("Close");
        Tap("Nightmare");
        ReadOnTo("Past Midnight");
        Wait(0.3);
    };
    offers();
    Tap("Past Midnight");
    Wait(0.2);
    Picture("nightmare_level");
    Tap("OkButton");
    Wait(0.3);
    EXPECT_TRUE(Sees("level is too low"));
    Tap("OK");
    Wait(0.3);
    PlayWhatTheCrowsSaw();
    Wait(0.3);
    EXPECT_THAT(Held(), ElementsAre(8464)) << "the next quest starts immediately";
    ReadOnTo("What the Crows Want");
    Wait(0.3);
    Picture("nightmare_next");
    Tap("OkButton");
    ExpectTheField();
    Npc(Umbra)->OnTouchNpc();
    ReadOnTo("Close");
    Tap("Nightmare");
    ReadOnTo("Embers on the Moor");
    Wait(0.3);
    Tap("Embers on the Moor");
    Wait(0.2);
    Tap("OkButton");
    ReadOnTo("Accept");
    Tap("Accept");
    ExpectTheField();
    Npc(Umbra)->OnTouchNpc();
    ReadOnTo("Close");
    Tap("Nightmare");
    ReadOnTo("Two Kinds of Trouble");
    Wait(0.3);
    Tap("Two Kinds of Trouble");
    Wait(0.2);
    Tap("OkButton");
    Wait(0.3);
    EXPECT_TRUE(Sees("only two nightmare quests"));
    Tap("OK");
    Back();
    ExpectTheField();
    TurnUpright();
    Picture("nightmare_upright");
}

TEST_F(NightmareTest, RemainingTimeIgnoresThePhonesTimeZone) {
    JoinOn(102);
    const auto timeLeft = [this] {
        Tap("Menu");
        Tap("Battle");
        Tap("NightmareQuest");
        Wait(0.3);
        const std::string left = Read("remainTimeText");
        Back();
        Back();
        Wait(0.3);
        return left;
    };
    const std::string left = timeLeft();
    EXPECT_THAT(left, testing::HasSubstr("d"));
    for (const int hours : {14, -11}) {
        Clock::Hold(Clock::UtcMilliseconds(), hours * 3600);
        EXPECT_EQ(timeLeft(), left) << hours;
    }
}

TEST_F(NightmareTest, NewSeasonReplacesTheNpcs) {
    JoinOn(Moor);
    ASSERT_TRUE(Npc(Umbra) && !Npc(Selene));
    const int64_t end = Clock::UtcMilliseconds() + 24 * 3'600'000;
    Season().ProcessNightmaerQuestInfoPacket(*Keys({{"1", 9}, {"2", end}, {"3", end}}));
    Wait(0.2);
    EXPECT_TRUE(Npc(Selene));
    EXPECT_FALSE(Npc(Umbra));
    Picture("nightmare_white_moor");
}

TEST_F(NightmareTest, MidnightClosesTheWindow) {
    JoinOn(Moor);
    BFMenuUI::OpenUI(MenuItemType::NightmareQuest);
    Wait(0.5);
    DayResetAction()();
    Wait(0.3);
    EXPECT_TRUE(Sees("A new day has begun"));
    Tap("OK");
    ExpectTheField();
}

TEST_F(NightmareTest, WindowListsTheSeasonsQuestsAndCanAbandonThem) {
    JoinOn(Moor);
    Accept("Embers on the Moor");
    ExpectTheField();
    Tap("First");
    Wait(0.2);
    const auto autoPlay = BattleFieldUI::Instance()->autoButtonUI;
    EXPECT_TRUE(autoPlay->IsAutoMode());
    BFMenuUI::OpenUI(MenuItemType::NightmareQuest);
    Wait(0.5);
    EXPECT_TRUE(Sees("Under way"));
    EXPECT_TRUE(Sees("Umbra, Hollow Moor"));
    EXPECT_FALSE(Sees("White Embers"));
    Picture("nightmare_window");
    Tap("OkButton");
    WaitFor("Give up this quest?");
    Wait(0.3);
    Tap("OK");
    Wait(0.5);
    EXPECT_THAT(Held(), ElementsAre());
    EXPECT_FALSE(autoPlay->IsAutoMode());
    ExpectTheField();
    BFMenuUI::OpenUI(MenuItemType::NightmareQuest);
    Wait(0.5);
    Tap(Target("npcSlotView").Nth(1));
    Wait(0.3);
    EXPECT_TRUE(Sees("What the Crows Saw"));
    Tap("OkButton");
    Wait(0.5);
    ExpectTheField(); // auto play now walks to Corvin
}

TEST_F(NightmareTest, SeedsBuyItemsFromTheExchange) {
    JoinOn(102);
    Season().SetMorpSeedCount(40); // only the client believes that the player has enough seeds
    BFMenuUI::OpenUI(MenuItemType::NightmareExchange);
    Wait(0.5);
    Picture("nightmare_exchange");
    Tap(Target("buyButton").Nth(0));
    Wait(0.3);
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(Season().GetMorpSeedCount(), 40) << "the server has refused the purchase";
    EXPECT_TRUE(Sees("Couldn't buy from the shop."));
    Tap("OK");
    Wait(0.3);
    OnServer([](::User& user) { Pay(user, {{E_GIFT_TYPE::MORPH_SEED, 0, 55}}); });
    Season().SetMorpSeedCount(55);
    for (int i = 0; i < 2; i++) {
        Tap(Target("buyButton").Nth(1));
        Wait(0.3);
        Tap("OK");
        Wait(0.5);
        while (CanTap("OK")) {
            Tap("OK");
            Wait(0.3);
        }
    }
    EXPECT_EQ(Season().GetMorpSeedCount(), 5);
    EXPECT_TRUE(Sees("Bought 2 of 2"));
    Tap(Target("buyButton").Nth(1));
    Wait(0.3);
    EXPECT_TRUE(Sees("can't buy more"));
    Tap("OK");
    Wait(0.3);
    Tap(Target("detail").Nth(0));
    Wait(0.3);
    Picture("nightmare_goods");
    Back();
    Wait(0.3);
    Tap("Pets");
    Wait(0.3);
    Picture("nightmare_exchange_pets");

    OnServer([](::User& user) { Pay(user, {{E_GIFT_TYPE::MORPH_SEED, 0, 100}}); });
    Season().SetMorpSeedCount(105);
    Tap("Furniture");
    Wait(0.3);
    Tap("buyButton");
    Wait(0.3);
    Tap("OK");
    Wait(0.5);
    WaitFor("waits in your mailbox"); // furniture can be used only in a house
    Tap("OK");
    WaitFor("It's all yours");
    Tap("OK");
    Wait(0.5);
    Tap("Pets");
    Wait(0.3);
    Tap("buyButton");
    Wait(0.3);
    Tap("OK");
    Wait(1);
    EXPECT_EQ(AccountDataManager::Instance()->AccountPet().UserPetList.size(), 1u);
    EXPECT_EQ(Season().GetMorpSeedCount(), 15);
    Picture("nightmare_bought_pet");
}

TEST_F(NightmareTest, ANewSeasonEndsTheOldQuests) {
    JoinOn(Moor);
    Accept("Embers on the Moor");
    ExpectTheField();
    BFMenuUI::OpenUI(MenuItemType::NightmareQuest);
    Wait(0.5);
    OnServer([](::User& user) {
        NightmareSeason::Of(user.world).end = user.world.Now();
        NightmareSeason::Of(user.world);
    });
    Wait(62); // each client learns of the new season after a random delay
    EXPECT_TRUE(Sees("The nightmare season has changed"));
    Tap("OK");
    ExpectTheField();
    EXPECT_EQ(Season().GetNightmareType(), NightmareType::White);
    ASSERT_EQ(Held().size(), 1u);
    EXPECT_TRUE(Season().GetProgressingInfo()[0].isExpired);
    Picture("nightmare_expired");
    Tap("First");
    Wait(0.3);
    Tap("OK");
    Wait(0.3);
    EXPECT_TRUE(Held().empty());
}

TEST_F(NightmareTest, ExchangeResetsWithANewSeason) {
    JoinOn(102);
    Season().SetMorpSeedCount(40);
    BFMenuUI::OpenUI(MenuItemType::NightmareExchange);
    Wait(0.5);
    EXPECT_TRUE(Sees("40"));
    OnServer([](::User& user) {
        NightmareSeason::Of(user.world).end = user.world.Now();
        NightmareSeason::Of(user.world);
    });
    Wait(62);
    EXPECT_FALSE(Sees("40")) << "seeds expire with their season";
    Picture("nightmare_exchange_next_season");
}

TEST_F(NightmareTest, WithoutASeasonTheMenuShowsAMessage) {
    server.Do([](::World& world) { world.Of<NightmareSeason>().sequence = 0; });
    JoinOn(102);
    Tap("Menu");
    Tap("Battle");
    Tap("NightmareQuest");
    Wait(0.3);
    EXPECT_TRUE(Sees("No nightmare season"));
    Tap("OK");
    Back();
    ExpectTheField();
}

} // namespace
