#include "sample/server/field/FieldBot.h"
#include "sample/server/field/Room.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/social/Friendships.h"
#include "tests/support/OnlineTest.h"

namespace {

struct SeparateRoomsTest : OnlineTest {
    FieldBot isa{server, {.name = "Isa", .map = 102, .x = 500}};
    FieldBot bo{server, {.name = "Bo", .map = 102}}, cid{server, {.name = "Cid", .map = 101}};

    void As(const FieldBot& bot, const std::function<void(::User&)>& work) {
        server.Do([&](World& world) { work(*WhoPlays(world, bot.cid)); });
    }
    std::vector<int> WithIsa() {
        std::vector<int> others;
        As(isa, [&](::User& user) {
            for (::User* each : Room::Of(user).Members())
                if (each != &user) others.push_back(PlayedBy(*each).cid);
        });
        return others;
    }
};

TEST_F(SeparateRoomsTest, AreHiddenFromOthersEndWithTheLastMemberAndLeadBack) {
    ASSERT_EQ(WithIsa(), std::vector{bo.cid});
    Ref<Room> run;
    As(isa, [&](::User& user) {
        Room::Enter(user, Room::Open(user.world, 101), 320, 784);
        run = &Room::Of(user);
        Room::Enter(user, Room::Open(user.world, 101), 320, 784); // as when a party moves on to the next stage
        EXPECT_TRUE(run);
    });
    EXPECT_EQ(WithIsa(), std::vector<int>{}) << "Cid is on this map, but not in this room";
    Frame(1);
    EXPECT_FALSE(run) << "the room must be closed after its last member has left";

    As(isa, [](::User& user) { Room::GoBack(user); });
    EXPECT_EQ(WithIsa(), std::vector{bo.cid});
    As(isa, [](::User& user) { EXPECT_EQ(PlayedBy(user).x, 500); });
}

TEST_F(SeparateRoomsTest, DisconnectedPlayerReturnsToTheMapBeforeTheRoom) {
    As(isa, [](::User& user) { Room::Enter(user, Room::Open(user.world, 101), 320, 784); });
    isa.Ask(Protocol::JOIN_GAME_MAP, Keys({{"1", isa.cid}}));
    isa.Settle();
    EXPECT_EQ(WithIsa(), std::vector{bo.cid});
}

TEST_F(SeparateRoomsTest, DeletedHeroDisappearsForEveryone) {
    As(isa, [](::User& user) {
        PlayedBy(user).deletableAt = user.world.Now();
        user.world.Of<Friendships>().Begin(PlayedBy(user).cid, 7);
    });
    server.Do([this](World& world) { Guilds::In(world).Found(world, cid.cid, "Owls", GuildEmblem(), "Hi"); });
    isa.Ask(Protocol::GUILD_JOIN_REQUEST, Keys({{"1", 1}}));
    cid.Settle();
    cid.heard.clear();
    isa.Ask(Protocol::DELETE_CHARACTER_COMPLETE, Keys({{"1", isa.cid}, {"2", std::string("Isa")}}));
    const FieldBot late(server, {.name = "Lou", .map = 102});
    EXPECT_EQ(late.contents->GetGSArray("2")->Size(), 1u) << "only Bo is there";
    server.Do([](World& world) {
        EXPECT_TRUE(world.Of<Friendships>().of[7].empty());
        EXPECT_TRUE(Guilds::In(world).applications.empty());
    });
    cid.Await(Protocol::GUILD_MESSAGE); // tells the guild master's client that there are no more applications
}

} // namespace
