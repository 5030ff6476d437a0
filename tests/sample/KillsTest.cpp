#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/monsters/MonsterData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/events/HotTime.h"
#include "sample/server/field/FieldBot.h"
#include "sample/server/field/fight/Fighter.h"
#include "sample/server/field/fight/Monsters.h"
#include "sample/server/field/fight/Rewards.h"
#include "tests/support/OnlineTest.h"

#include <climits>

namespace {

/// What players get from the sample server for a killed monster, and which players.
struct KillsTest : OnlineTest {
    static constexpr int Meadow = 102, Slime = 5001;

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
};

TEST_F(KillsTest, HotTimeDropsItemsSooner) {
    const FieldBot isa(server, {.name = "Isa", .level = 60, .map = Meadow});
    As(isa, [](::User& user) {
        EXPECT_EQ(KillsUntilAPet(user), 15);
        HotTime::Of(user).Add(user.world, 3'600'000);
        EXPECT_EQ(KillsUntilAPet(user), 13);
    });
}

TEST_F(KillsTest, GoldStaysAtItsMaximum) {
    const FieldBot isa(server, {.name = "Isa", .map = Meadow, .gold = INT_MAX - 1});
    As(isa, [](::User& user) {
        Kill(user, 90'000);
        EXPECT_EQ(PlayedBy(user).gold, INT_MAX);
    });
}

TEST_F(KillsTest, ListedDropsOfAMapCanBeFoundThere) {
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

TEST_F(KillsTest, AccuracyCountersEvasion) {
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

TEST_F(KillsTest, PoisonHurtsOrHealsButNeverKills) {
    constexpr int poison = 12002, least = 1;
    const FieldBot isa(server, {.name = "Isa", .map = Meadow});
    const auto hpAfter = [&](int hp, int dose) {
        As(isa, [&](::User& user) {
            PlayedBy(user).hp = hp;
            DamageList list;
            Fighter(Room::Of(user), PlayedBy(user)).Give(poison, list);
            PlayedBy(user).Of<Buffs>().Find(user.world.Now(), OptionType::DOT)->value = dose;
        });
        for (int i = 0; i < 15; i++) Frame(0.1);
        As(isa, [&](::User& user) { hp = PlayedBy(user).hp; });
        return hp;
    };
    EXPECT_EQ(hpAfter(50, -5), 45);
    EXPECT_EQ(hpAfter(50, 5), 55);
    EXPECT_EQ(hpAfter(3, -5), least);
}

} // namespace
