#include "tests/game/field/results/ResultsTest.h"
#include "user/account/AccountDataManager.h"

class RewardsTest : public ResultsTest {
protected:
    void Reward(int key, int exp, Message record = Keys({})) {
        record->PutInt("0", key);
        record->PutInt("e", exp);
        record->PutInt("g", 3);
        Push(Protocol::MONSTER_DEATH_INFO, Keys({{"md", Records({record})}}));
    }
};

TEST_F(RewardsTest, RewardWaitsForTheMonstersDeathAndIsGivenOnce) {
    Join({.map = 102});
    Reward(Slime, 1);
    Reward(Slime + 1, 8);
    EXPECT_EQ(Own().EXP(), 0);
    Reward(Slime, 2);
    EXPECT_EQ(Own().EXP(), 1) << "a second reward for the same monster releases the first one";
    Land({"01 000003E8 00000028 0002"});
    EXPECT_EQ(Own().EXP(), 3);
    Reward(Slime, 4);
    Reward(424242, 16);
    EXPECT_EQ(Own().EXP(), 23) << "rewards for dead or unknown monsters are granted at once";
    TakePortal(5);
    EXPECT_EQ(Own().EXP(), 31);
    EXPECT_EQ(Own().JobExp(), 31);
    EXPECT_EQ(Own().Gold(), 15);
}

TEST_F(RewardsTest, TotalGoldIncludesPendingRewards) {
    Join({.map = 102});
    Reward(Slime, 1); // includes 3 gold
    Push(Protocol::REQUEST_ELLY_SKILL,
         Keys({{"1", Mine}, {"2", 11006}, {"3", std::make_shared<GSArray>()}, {"4", 103}}));
    EXPECT_EQ(Own().Gold(), 103);
    Land({"01 000003E8 00000028 0002"});
    Wait(3);
    EXPECT_EQ(Own().Gold(), 103);

    Reward(Slime + 1, 1);
    // other gold, for example a prize
    AccountDataManager::GainGoods(WireRecords::GainedCurrency(E_GIFT_TYPE::GOLD, 10, 116));
    TakePortal(5);
    EXPECT_EQ(Own().Gold(), 116);
}

TEST_F(RewardsTest, ReconnectIncludesPendingRewards) {
    Join({.map = 102});
    Reward(Slime, 8);
    EXPECT_EQ(Own().Gold(), 0);
    OnServer([](::User& user) {
        PlayedBy(user).gold = 3;
        PlayedBy(user).exp = 8;
    });
    LoseConnection();
    UntilPlaying(102);
    EXPECT_EQ(std::pair(Own().Gold(), Own().EXP()), std::pair(3, 8));
}

TEST_F(RewardsTest, LevelUpTotalIncludesPendingExperience) {
    Join({.map = 102});
    const Message level = Keys({{"1", Mine}, {"2", static_cast<int16_t>(Own().Level() + 1)}, {"3", 258}, {"4", 100}});
    Reward(Slime, 8);
    Reward(Slime + 1, 250, Keys({{"lv2", level}}));
    Reward(424242, 16);
    Land({"01 000003E8 00000028 0002"});
    Wait(3);
    EXPECT_EQ(Own().EXP(), 274);
    EXPECT_EQ(Own().JobExp(), 274);
}

TEST_F(RewardsTest, RewardCanIncludeAPetOrPotions) {
    Join();
    int pets = 0;
    Hub().OnPlayerPetAchieve.Add(nullptr, [&] { pets++; });
    const int free = Own().EmptyPetInvenSlotCount();
    Reward(1, 1, WireRecords::Gained(OwnedPet{.serial = 9, .id = 9001}));
    Reward(1, 1, WireRecords::GainedPotions(8, 8, 100));
    EXPECT_EQ(pets, 1);
    EXPECT_EQ(Own().EmptyPetInvenSlotCount(), free - 1);
    EXPECT_EQ(Own().hp_potion, 8);
}

TEST_F(RewardsTest, OtherPlayersItemsPotionsAndRevivalsAreShown) {
    Join();
    FieldBot isa(server, {.name = "Isa", .x = 420});
    Wait(0.5);
    PlayerHealth& hers = *Seen(Isa)->playerHealth;
    const Message dyed = WireRecords::PackedItem({.serial = 7, .id = 2201, .count = 5});
    for (const int cid : {Mine, Isa}) {
        const auto buff = List({"12 00000000 2EE1 0000000000001388 00000007"});
        Push(Protocol::REQUEST_USE_ITEM, Keys({{"t", uint8_t{38}}, {"1", cid}, {"6", buff}}));
        Push(Protocol::REQUEST_USE_ITEM, Keys({{"t", uint8_t{33}}, {"1", cid}, {"2", dyed}}));
        EXPECT_EQ(Seen(cid)->userCharacterData->BuffList.size(), cid == Isa ? 1u : 0u);
        EXPECT_EQ(Seen(cid)->userCharacterData->HelmetColor(), cid == Isa ? 5 : 0);
    }
    Push(Protocol::RESULT_CONSUME_HP_ITEM, Keys({{"1", Isa}, {"4", 33}}));
    EXPECT_EQ(hers.HP(), 33);

    Land({"02 00000065 00000400 0002"});
    Wait(0.2);
    Push(Protocol::REQUEST_DUNGEON_REVIVAL_PLAYER,
         Keys({{"1", Isa}, {"2", List({"45 00000065 00000032 00000000", "46 00000066 00000028 00000000"})},
               {"3", uint8_t{0}}}));
    EXPECT_FALSE(Me().CharacterState().isDying);
    EXPECT_EQ(Health().HP(), 50);
    EXPECT_EQ(BuffsOn(Health()), std::vector{1});
    EXPECT_EQ(hers.HP(), 40);
    EXPECT_EQ(BuffsOn(hers), std::vector{12001});
    WaitFor("Isa has revived the party.");
}

TEST_F(RewardsTest, UnreadablePartDoesntLoseTheReward) {
    Join();
    ExpectError("the quests of a kill");
    ExpectError("the reward for a monster");
    const Message sound = Keys({{"0", 1}, {"e", 5}, {"1", uint8_t{0}}});
    Push(Protocol::MONSTER_DEATH_INFO, Keys({{"q", 7}, {"md", Records({Keys({{"0", std::string("?")}}), sound})}}));
    EXPECT_EQ(Own().EXP(), 5);
}

TEST_F(RewardsTest, RefusedPotionCorrectsTheClientsData) {
    Join();
    const auto drink = [&] {
        Health().SetHP(10);
        Tap("Potion");
        Wait(0.1);
        while (!Popups().empty()) Tap("OK");
    };
    drink();
    EXPECT_EQ(Health().HP(), Health().MaxHP());
    OnServer([](::User& user) { PlayedBy(user).hp = 0; });
    drink();
    EXPECT_TRUE(Me().CharacterState().isDying);
    EXPECT_EQ(Own().hp_potion, 5);
}
