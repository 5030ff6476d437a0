#include "sample/server/dungeon/PartyRuns.h"
#include "sample/server/events/Achievements.h"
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
    /// Takes Isa and Ben to the boss, and places Isa next to it. Returns the boss's key.
    int GoToTheBoss(FieldBot& isa, FieldBot& ben) {
        constexpr int cellar = 14001;
        int boss = 0;
        server.Do([&](World& world) {
            ::User& first = *WhoPlays(world, isa.cid);
            const auto run = PartyRun::Open(first, PartyRun::Enterable(first, cellar), false);
            for (const FieldBot* each : {&isa, &ben}) {
                run->Join(*WhoPlays(world, each->cid));
                run->SetReady(*WhoPlays(world, each->cid));
            }
            run->Start();
            while (run->stage->next_dungeon_id) {
                for (auto& [key, monster] : Monsters::Of(*run->room).all) monster.hp = 0;
                run->SomethingDied();
                run->GoOn();
            }
            for (auto& [key, monster] : Monsters::Of(*run->room).all)
                if (monster.kind.monster_grade == Monster::BossGrade) {
                    boss = key;
                    isa.StandAt(monster.x, monster.y);
                }
        });
        return boss;
    }
};

TEST_F(PartyRunTest, LeaderWhoReturnsTooLateLosesTheLead) {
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
        EXPECT_EQ(run->Leader(), isa.cid) << "she is back in time";

        cutOff(first);
        run->TakeBack(isa.cid);
        run->Join(first);
        EXPECT_EQ(run->Leader(), ben.cid);
        cutOff(first);
        run->Join(first);
        EXPECT_EQ(run->Leader(), ben.cid) << "being cut off again doesn't make her the leader either";

        run->isPlaying = true;
        cutOff(first);
        cutOff(second);
        run->TakeBack(ben.cid); // Ben's minute to return is over
        run->Join(first);
        EXPECT_EQ(run->Leader(), isa.cid) << "she is the only one left";
    });
}

/// For example, two friends with the same internet connection.
TEST_F(PartyRunTest, TwoPlayersDisconnectedTogetherAreBothInvitedBack) {
    constexpr int cellar = 14001, itsMap = 203;
    std::vector<int> cids;
    std::vector<std::pair<std::string, std::string>> logins;
    int key = 0;
    {
        const FieldBot isa(server, {.name = "Isa", .level = 60}), ben(server, {.name = "Ben", .level = 60});
        cids = {isa.cid, ben.cid};
        server.Do([&](World& world) {
            for (const int cid : cids) {
                const Account& account = *WhoPlays(world, cid)->account;
                logins.emplace_back(account.id, account.password);
            }
            ::User& first = *WhoPlays(world, isa.cid);
            const auto run = PartyRun::Open(first, PartyRun::Enterable(first, cellar), false);
            key = run->key;
            for (const int cid : cids) run->Join(*WhoPlays(world, cid));
            for (const int cid : cids) run->SetReady(*WhoPlays(world, cid));
            run->Start();
            for (const int cid : cids) run->HasLoaded(*WhoPlays(world, cid), itsMap);
            Monsters& monsters = Monsters::Of(*run->room);
            monsters.Die(monsters.all.begin()->second);
        });
    }
    const auto isThere = [&](int cid) {
        bool isThere = false;
        server.Do([&](World& world) { isThere = WhoPlays(world, cid); });
        return isThere;
    };
    ASSERT_TRUE(Until([&] { return !isThere(cids[0]) && !isThere(cids[1]); }));

    {
        Bot isa(server.Port(), logins[0].first, logins[0].second),
            ben(server.Port(), logins[1].first, logins[1].second);
        isa.Ask(Protocol::JOIN_GAME_MAP, Keys({{"1", cids[0]}}));
        ben.Ask(Protocol::JOIN_GAME_MAP, Keys({{"1", cids[1]}}));
        Frame(6);
        for (Bot* each : {&ben, &isa}) {
            const auto invitation = each->Await(Protocol::RESULT_DUNGEON_REQUEST_FRIEND);
            EXPECT_EQ(invitation->GetString("3"), each == &isa ? "Ben" : "Isa");
            each->Ask(Protocol::REQUEST_DUNGEON_ACCEPT_INVITE,
                      Keys({{"1", invitation->GetInt("4")}, {"2", invitation->GetInt("2")}, {"5", cellar}}));
            each->Send(Protocol::DUNGEON_READY_CLIENT);
            each->Await(Protocol::RESULT_DUNGEON_LOAD);
            each->Ask(Protocol::REQUEST_DUNGEON_LOAD_COMPLETE, Keys({{"1", itsMap}}));
            each->Await(Protocol::RESULT_MONSTER_SENDDATA); // the message about the dead monsters
        }
        server.Do([&](World& world) {
            const auto run = PartyRun::Find(world, key);
            ASSERT_TRUE(run);
            EXPECT_EQ(run->Members().size(), 2u);
            EXPECT_EQ(run->Leader(), cids[0]) << "she is still the leader";
        });
        isa.Settle();
        isa.heard.clear();
        Frame(5);
        isa.Await(Protocol::RESULT_MONSTER_SENDDATA); // a message about moving monsters: the fight continues
    }
    Frame(1);
    Frame(61);
    server.Do(
        [&](World& world) { EXPECT_FALSE(PartyRun::Find(world, key)) << "the room is closed, as nobody returned"; });
}

TEST_F(PartyRunTest, BossKillCountsForEveryonePresent) {
    constexpr int threeBossesInAWeek = 29;
    FieldBot isa(server, {.name = "Isa", .level = 60}), ben(server, {.name = "Ben", .level = 60});
    server.Do([&](World& world) {
        for (const FieldBot* each : {&isa, &ben}) Achievements::Of(*WhoPlays(world, each->cid));
    });
    Frame(7 * 24 * 3600); // this achievement is available in the second week
    const int boss = GoToTheBoss(isa, ben);
    for (int kills = 0; kills < 3; kills++) {
        server.Do([&](World& world) { Monsters::Of(Room::Of(*WhoPlays(world, isa.cid))).all.at(boss).hp = 1; });
        isa.StrikeMonsters({boss}, true);
        isa.Settle();
    }
    server.Do([&](World& world) {
        for (const FieldBot* each : {&isa, &ben})
            EXPECT_NO_THROW(Achievements::Of(*WhoPlays(world, each->cid)).Claim(threeBossesInAWeek, [](auto&) {}))
                << "his client offers him the reward";
    });
}

TEST_F(PartyRunTest, BossKeepsItsWoundsAfterAPaidRevival) {
    FieldBot isa(server, {.name = "Isa", .level = 60}), ben(server, {.name = "Ben", .level = 60});
    const int boss = GoToTheBoss(isa, ben);
    for (int blow = 0; blow < 5; blow++) isa.StrikeMonsters({boss}, true); // Ben doesn't fight
    isa.Settle();
    server.Do([&](World& world) { PlayedBy(*WhoPlays(world, isa.cid)).hp = 0; });
    for (int tenth = 0; tenth < 50; tenth++) Frame(0.1);
    server.Do([&](World& world) {
        const Monster& monster = Monsters::Of(Room::Of(*WhoPlays(world, isa.cid))).all.at(boss);
        EXPECT_LT(monster.hp, monster.kind.base_hp);
    });
}

TEST_F(PartyRunTest, GuildCropRewardsEachMemberOnce) {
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
        bot.Send(Protocol::DUNGEON_READY_CLIENT); // the bot reports a second time that it is ready in this room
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
    EXPECT_TRUE(bringIn(ben)) << "other members can still get their share";

    server.Do([&](World& world) {
        guild(world).crop = ServerCrop{.id = 1, .season = 2, .isHarvest = true, .endsAt = world.Now() + 3'600'000};
    });
    EXPECT_TRUE(bringIn(isa)) << "there is a new crop";
}

} // namespace
