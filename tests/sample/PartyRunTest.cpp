#include "sample/server/dungeon/PartyRuns.h"
#include "sample/server/field/FieldBot.h"
#include "tests/support/OnlineTest.h"

namespace {

struct PartyRunTest : OnlineTest {};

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

} // namespace
