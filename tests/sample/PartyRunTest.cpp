#include "sample/server/dungeon/PartyRuns.h"
#include "sample/server/field/FieldBot.h"
#include "sample/server/field/fight/Monsters.h"
#include "sample/server/guild/Guilds.h"
#include "tests/support/OnlineTest.h"

namespace {

struct PartyRunTest : OnlineTest {
    int GoldOf(const FieldBot& bot) {
        int gold = 0;
        server.Do([&](World& world) { gold = PlayedBy(*WhoPlays(world, bot.cid)).gold; });
        return gold;
    }
};

TEST_F(PartyRunTest, ALeaderWhoComesBackTooLateLeadsNoMore) {
    constexpr int cellar = 14001;
    const FieldBot isa(server, {.name = "Isa", .level = 60}), ben(server, {.name = "Ben", .level = 60});
    server.Do([&](World& world) {
        ::User &first = *WhoPlays(world, isa.cid), &second = *WhoPlays(world, ben.cid);
        const auto run = PartyRun::Open(first, PartyRun::Enterable(first, cellar), true);
        const auto cutOff = [&](::User& user) {
            user.inGame = false;
            run->Leave(user);
            user.inGame = true;
        };
        run->Join(first);
        run->Join(second);
        cutOff(first);
        run->Join(first);
        EXPECT_EQ(run->Leader(), isa.cid) << "back in time";

        cutOff(first);
        run->TakeBack(isa.cid);
        run->Join(first);
        EXPECT_EQ(run->Leader(), ben.cid);
        cutOff(first);
        run->Join(first);
        EXPECT_EQ(run->Leader(), ben.cid) << "nor after the next time";
    });
}

TEST_F(PartyRunTest, AGuildsCropRewardsEachMemberOnce) {
    constexpr int harvest = 14101;
    FieldBot isa(server, {.name = "Isa", .level = 60}), ben(server, {.name = "Ben", .level = 60});
    const auto guild = [](World& world) -> ServerGuild& { return *Guilds::In(world).Find("Owls"); };
    server.Do([&](World& world) {
        Guilds::In(world).Found(world, isa.cid, "Owls", GuildEmblem(1), "");
        Guilds::In(world).Admit(world, guild(world), ben.cid);
        guild(world).crop = ServerCrop{.id = 1, .season = 1, .isHarvest = true, .endsAt = world.Now() + 3'600'000};
    });
    const auto bringIn = [&](FieldBot& bot) {
        const auto entered = bot.Ask(Protocol::REQUEST_AUTOENTER_MULTI_DUNGEON, Keys({{"1", harvest}}));
        if (entered->ContainsKey("0") && entered->GetByte("0") != ResultCode::SUCCESS->Key) return false;
        bot.Send(Protocol::DUNGEON_READY_CLIENT);
        bot.Send(Protocol::REQUEST_START_MULTI_DUNGEON);
        bot.Settle();
        server.Do([&](World& world) {
            PartyRun& run = PartyRun::Of(*WhoPlays(world, bot.cid));
            for (auto& [key, monster] : Monsters::Of(*run.room).all) monster.hp = 0;
            run.SomethingDied();
        });
        const int gold = GoldOf(bot);
        bot.Send(Protocol::DUNGEON_READY_CLIENT); // once more from the same room
        bot.Send(Protocol::REQUEST_START_MULTI_DUNGEON);
        bot.Settle();
        server.Do([&](World& world) { EXPECT_FALSE(PartyRun::Of(*WhoPlays(world, bot.cid)).isPlaying); });
        EXPECT_EQ(GoldOf(bot), gold);
        bot.Ask(Protocol::REQUEST_OUT_MULTI_DUNGEON, Keys({{"1", harvest}}));
        return true;
    };
    const auto hasBroughtIn = [](FieldBot& bot) {
        return bot.Ask(Protocol::REQUEST_GUILD_CROPS_INFO)->GetGSObject("2")->GetBool("h");
    };
    EXPECT_FALSE(hasBroughtIn(isa));
    const int before = GoldOf(isa);
    EXPECT_TRUE(bringIn(isa));
    EXPECT_GT(GoldOf(isa), before);
    EXPECT_TRUE(hasBroughtIn(isa));
    EXPECT_FALSE(bringIn(isa));
    EXPECT_TRUE(bringIn(ben)) << "the others' share is still there";

    server.Do([&](World& world) {
        guild(world).crop = ServerCrop{.id = 1, .season = 2, .isHarvest = true, .endsAt = world.Now() + 3'600'000};
    });
    EXPECT_TRUE(bringIn(isa)) << "another crop";
}

} // namespace
