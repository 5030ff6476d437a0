#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/monsters/MonsterData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Packed.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/events/Achievements.h"
#include "sample/server/events/HotTime.h"
#include "sample/server/field/FieldBot.h"
#include "sample/server/field/fight/Fighter.h"
#include "sample/server/field/fight/Monsters.h"
#include "sample/server/field/fight/Rewards.h"
#include "tests/support/OnlineTest.h"

namespace {

/// What the sample server gives for a monster, and to whom.
struct KillsTest : OnlineTest {
    static constexpr int Meadow = 102, Hollow = 202, Slime = 5001, Behemoth = 33000;

    void As(const FieldBot& bot, const std::function<void(::User&)>& work) {
        server.Do([&](World& world) { work(*WhoPlays(world, bot.cid)); });
    }
    static void Kill(::User& user, int key) {
        RewardKill(user, key, *SampleTable<&MonsterData::monster_id>().Find(Slime));
    }
    static int KillsUntilAPet(::User& user) {
        const size_t owned = Belongings::Of(user).pets.size();
        int kills = 0;
        while (Belongings::Of(user).pets.size() == owned && kills < 50) Kill(user, 90'000 + kills++);
        return kills;
    }
    static void StrikeBoss(FieldBot& bot, int x) {
        bot.Send(Protocol::REQUEST_ATTACK_FIELD_MONSTER, Keys({{"1", uint8_t{0}},
                                                               {"2", 172},
                                                               {"3", std::vector{Behemoth}},
                                                               {"4", Packed(x, -784, true)},
                                                               {"6", uint8_t{1}}}));
        bot.Settle();
    }
};

TEST_F(KillsTest, AHotTimeBringsFindsSooner) {
    const FieldBot isa(server, {.name = "Isa", .level = 60, .map = Meadow});
    As(isa, [](::User& user) {
        EXPECT_EQ(KillsUntilAPet(user), 15);
        HotTime::Of(user).Add(user.world, 3'600'000);
        EXPECT_EQ(KillsUntilAPet(user), 13);
    });
}

TEST_F(KillsTest, WhatIsSaidToBeFoundOnAMapIsFoundThere) {
    const FieldBot isa(server, {.name = "Isa", .level = 60, .map = Meadow});
    As(isa, [](::User& user) {
        for (int kill = 0; kill < 300; kill++) Kill(user, 90'000 + kill);
        std::set<int> found;
        for (const OwnedItem& item : PlayedBy(user).items) found.insert(item.id);
        for (const auto& letter : user.account->Of<Mailbox>().letters) found.insert(letter.gift.gift);
        for (const ItemData_DB& item : SampleTable<&ItemData_DB::item_id>("ItemData").Rows())
            if (item.drop_map_index1 == Meadow) EXPECT_TRUE(found.contains(item.item_id)) << item.item_id;
    });
}

TEST_F(KillsTest, AccuracyMeetsWhoDodges) {
    const FieldBot isa(server, {.name = "Isa", .map = Meadow});
    As(isa, [](::User& user) {
        constexpr int bee = 3000, itsEvasion = 15, blows = 1000;
        Room& room = Room::Of(user);
        const auto missed = [&](int accuracy) {
            int count = 0;
            for (int i = 0; i < blows; i++) {
                DamageList list;
                count += Fighter(room, Monsters::Of(room).all.at(bee)).Evades(accuracy, list);
            }
            return count;
        };
        EXPECT_NEAR(missed(0), blows * itsEvasion / 100, 40);
        EXPECT_NEAR(missed(10), blows * (itsEvasion - 10) / 100, 25);
        EXPECT_EQ(missed(itsEvasion), 0);
    });
}

TEST_F(KillsTest, AFieldBossCountsForAllWhoBroughtHimDown) {
    constexpr int fieldBosses = 59;
    FieldBot isa(server, {.name = "Isa", .level = 60, .map = Hollow}),
        bo(server, {.name = "Bo", .level = 60, .map = Hollow});
    int place = 0, hp = 0;
    const auto look = [&](::User& user) {
        const Monster& boss = Monsters::Of(Room::Of(user)).all.at(Behemoth);
        place = boss.homeX;
        hp = boss.hp;
    };
    As(isa, look);
    const int full = hp;
    StrikeBoss(isa, place - 1500);
    As(isa, look);
    EXPECT_EQ(hp, full) << "out of reach";

    isa.heard.clear();
    StrikeBoss(bo, place);
    for (int blows = 0; blows < 3000 && hp > 0; blows++) {
        StrikeBoss(isa, place);
        As(isa, look);
    }
    ASSERT_EQ(hp, 0);
    const auto ranking =
        std::ranges::find_if(isa.heard, [](const Bot::Message& each) { return each.payload->ContainsKey("br"); });
    ASSERT_NE(ranking, isa.heard.end());
    EXPECT_EQ(ranking->payload->GetGSArray("br")->Size(), 2u);
    for (const FieldBot* each : {&isa, &bo})
        As(*each, [](::User& user) { EXPECT_EQ(Achievements::Of(user).Reached(fieldBosses), 1); });

    isa.heard.clear();
    Frame(301);
    isa.Settle();
    EXPECT_TRUE(std::ranges::any_of(isa.heard, [](const Bot::Message& each) {
        return each.payload->ContainsKey("f") && each.payload->GetInt("i") == Behemoth && each.payload->GetByte("e") == 1;
    })) << "he comes back as the boss that he is";
}

} // namespace
