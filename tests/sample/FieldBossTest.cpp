#include "sample/server/Packed.h"
#include "sample/server/events/Achievements.h"
#include "sample/server/field/FieldBot.h"
#include "sample/server/field/Revival.h"
#include "sample/server/field/fight/DamageList.h"
#include "sample/server/field/fight/Monsters.h"
#include "sample/server/quests/Quests.h"
#include "sample/server/social/Parties.h"
#include "tests/support/OnlineTest.h"

namespace {

/// Rare bosses: the Behemoth of the Hollow, and the king of the woods.
struct FieldBossTest : OnlineTest {
    static constexpr int Hollow = 202, Behemoth = 33000, Woods = 103, King = 24000;
    static constexpr int LastThistle = 3200 + 2600, PathBegins = 3200 + 2650, HisPlace = 3200 + 2980, Ground = 784,
                         Platform = 624;

    void As(const FieldBot& bot, const std::function<void(::User&)>& work) {
        server.Do([&](World& world) { work(*WhoPlays(world, bot.cid)); });
    }
    template <class Read>
    auto Ask(const FieldBot& bot, Read read) {
        decltype(read(std::declval<::User&>())) value{};
        As(bot, [&](::User& user) { value = read(user); });
        return value;
    }
    static Monster& KingOf(::User& user) { return Monsters::Of(Room::Of(user)).all.at(King); }
    static bool IsUnhurt(::User& user) { return KingOf(user).hp == KingOf(user).kind.base_hp; }
    static int HuntedBy(::User& user) { return KingOf(user).target; }

    static void Strike(FieldBot& bot, int boss, int x, int y = Ground) {
        bot.Send(Protocol::REQUEST_ATTACK_FIELD_MONSTER, Keys({{"1", uint8_t{0}},
                                                               {"2", 172},
                                                               {"3", std::vector{boss}},
                                                               {"4", Packed(x, -y, true)},
                                                               {"6", uint8_t{1}}}));
        bot.Settle();
    }
    void Pass(double seconds) {
        for (double step = 0.1; seconds > 0; seconds -= step) Frame(step);
    }
};

TEST_F(FieldBossTest, AttacksAPlayerShootingFromTheEndOfThePath) {
    FieldBot isa(server, {.name = "Isa", .level = 12, .map = Woods, .x = PathBegins, .y = Ground});
    isa.Walk(HORIZONTALINPUT::LEFT); // Isa attacks before her first step
    Strike(isa, King, PathBegins);
    EXPECT_FALSE(Ask(isa, IsUnhurt));
    Pass(15);
    EXPECT_TRUE(Ask(isa, [](::User& user) { return PlayedBy(user).hp < PlayedBy(user).MaxHp(); }));
}

TEST_F(FieldBossTest, KingIgnoresPlayersHuntingInFrontOfItsArea) {
    FieldBot isa(server, {.name = "Isa", .level = 12, .map = Woods, .x = LastThistle, .y = Ground});
    Strike(isa, King, LastThistle); // as when a shot at a thistle flies on and hits the king
    const auto effects = isa.Await(Protocol::REQUEST_ATTACK_FIELD_MONSTER)->GetGSArray("3");
    DamageList miss;
    miss.Add(AttackPacketType::Damage, {AttackPacketType::Monster, King}, 0,
             static_cast<int16_t>(eDamageCondition::Dodge));
    ASSERT_EQ(effects->Size(), 1u) << "only the miss, and no fever";
    EXPECT_EQ(effects->GetByteArray(0)->Bytes, miss.entries->GetByteArray(0)->Bytes);
    isa.Send(Protocol::REQUEST_BROADCAST_AI_TARGET, Keys({{"1", King}}));
    isa.Settle();
    EXPECT_TRUE(Ask(isa, IsUnhurt));
    EXPECT_EQ(Ask(isa, HuntedBy), 0);
}

TEST_F(FieldBossTest, HealsIfItCantReachItsAttacker) {
    FieldBot isa(server, {.name = "Isa", .level = 12, .map = Woods, .x = HisPlace, .y = Platform});
    const auto strikeFor = [&](double seconds) {
        bool healed = false;
        for (; seconds > 0 && !healed; seconds -= 0.5) {
            Strike(isa, King, HisPlace, Platform);
            Pass(0.5);
            healed = Ask(isa, IsUnhurt);
        }
        return healed;
    };
    EXPECT_FALSE(strikeFor(4)) << "he doesn't heal because a player jumps up there for a moment";
    EXPECT_TRUE(strikeFor(4));
}

TEST_F(FieldBossTest, KeepsItsWoundsIfAPlayerRevivesOnTheSpot) {
    FieldBot isa(server, {.name = "Isa", .level = 12, .map = Woods, .x = HisPlace, .y = Ground}),
        bo(server, {.name = "Bo", .level = 12, .map = Woods, .x = PathBegins - 600, .y = Ground});
    Strike(isa, King, HisPlace);
    As(isa, [](::User& user) { PlayedBy(user).hp = 0; });
    Pass(20);
    EXPECT_FALSE(Ask(isa, IsUnhurt));
    As(isa, ReviveOnTheSpot); // a revived player can't be hurt for a moment
    Pass(20);
    EXPECT_TRUE(Ask(isa, [](::User& user) { return PlayedBy(user).hp < PlayedBy(user).MaxHp(); }));
    As(isa, [](::User& user) { PlayedBy(user).hp = 0; });
    isa.Ask(Protocol::REQUEST_REVIVAL_PLAYER, Keys({{"1", uint8_t{0}}})); // revives Isa in town
    EXPECT_TRUE(Ask(bo, IsUnhurt));
}

TEST_F(FieldBossTest, AttacksTheNextPlayerWhenOneLeaves) {
    FieldBot isa(server, {.name = "Isa", .level = 30, .map = Woods, .x = HisPlace, .y = Ground}),
        bo(server, {.name = "Bo", .level = 30, .map = Woods, .x = HisPlace, .y = Ground});
    Strike(isa, King, HisPlace);
    Strike(bo, King, HisPlace);
    EXPECT_EQ(Ask(bo, HuntedBy), isa.cid);
    isa.TakePortal(22);
    EXPECT_EQ(Ask(bo, HuntedBy), bo.cid);
    EXPECT_FALSE(Ask(bo, IsUnhurt));
    bo.TakePortal(22);
    FieldBot cy(server, {.name = "Cy", .map = Woods});
    EXPECT_TRUE(Ask(cy, IsUnhurt)) << "he is healed, as nobody fights him any more";
}

TEST_F(FieldBossTest, AllAttackersAreRewardedAndTheirPartyCountsOneKill) {
    constexpr int hisQuest = 8021;
    const Hero hero{.level = 14, .map = Woods, .x = HisPlace, .y = Ground, .more = [](::User&, OwnedCharacter& made) {
                        // the quest still needs two kills
                        made.Of<QuestLog>().Take(eQuestPositionType::MAIN, hisQuest).counts[0] = -1;
                    }};
    const auto named = [&](const char* name) {
        Hero each = hero;
        each.name = name;
        return each;
    };
    FieldBot isa(server, named("Isa")), bo(server, named("Bo")), cy(server, named("Cy"));
    isa.Ask(Protocol::REQUEST_PARTY_CREATE);
    As(isa, [&](::User& user) {
        for (const FieldBot* each : {&bo, &cy}) Parties::Of(user)->members.push_back({each->cid, Keys({})});
    });
    struct Wealth {
        int exp, gold;
        size_t finds;
    };
    const auto wealth = [](::User& user) {
        const OwnedCharacter& own = PlayedBy(user);
        return Wealth{own.exp, own.gold, own.items.size() + Belongings::Of(user).pets.size()};
    };
    std::map<const FieldBot*, Wealth> before;
    for (const FieldBot* each : {&isa, &bo, &cy}) before[each] = Ask(*each, wealth);

    Strike(bo, King, HisPlace);
    As(isa, [](::User& user) { KingOf(user).hp = 1; });
    for (int blow = 0; blow < 20 && Ask(isa, [](::User& user) { return KingOf(user).hp; }) > 0; blow++)
        Strike(isa, King, HisPlace); // the king may evade attacks
    for (const FieldBot* each : {&isa, &bo}) {
        const Wealth now = Ask(*each, wealth);
        EXPECT_EQ(now.exp - before[each].exp, 280);
        EXPECT_EQ(now.gold - before[each].gold, 260);
        EXPECT_EQ(now.finds - before[each].finds, 1u);
    }
    EXPECT_EQ(Ask(cy, wealth).exp, before[&cy].exp) << "he didn't fight";
    for (const FieldBot* each : {&isa, &bo, &cy})
        EXPECT_EQ(Ask(*each, [](::User& user) { return PlayedBy(user).Of<QuestLog>().held.begin()->second.counts[0]; }),
                  0);
}

TEST_F(FieldBossTest, FieldBossCountsForAllAttackers) {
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
    Strike(isa, Behemoth, place - 1500);
    As(isa, look);
    EXPECT_EQ(hp, full) << "the boss is out of reach";

    isa.heard.clear();
    Strike(bo, Behemoth, place);
    for (int blows = 0; blows < 3000 && hp > 0; blows++) {
        Strike(isa, Behemoth, place);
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
        return each.payload->ContainsKey("f") && each.payload->GetInt("i") == Behemoth &&
               each.payload->GetByte("e") == 1;
    })) << "he respawns as a boss";
}

} // namespace
