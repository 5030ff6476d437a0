#include "ground/data/tables/monsters/MonsterData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Bot.h"
#include "sample/server/User.h"
#include "sample/server/account/Characters.h"
#include "tests/support/OnlineTest.h"
#include "tests/support/ground/LoggedErrors.h"

namespace {

struct Visits {
    std::string seen;
    std::map<std::string, char> guests; // a letter for each guest, in the order of their arrival
    void Note(char deed, const User& user) {
        const char next = static_cast<char>('a' + guests.size());
        seen += {deed, guests.try_emplace(user.account->id, next).first->second};
    }
};
ON_ENTER(NoteEntering) { user.world.Of<Visits>().Note('+', user); }
ON_LEAVE(NoteLeaving) { user.world.Of<Visits>().Note('-', user); }

struct WorldTest : OnlineTest {
    std::string Seen() {
        std::string seen;
        server.Do([&](World& world) { seen = world.Of<Visits>().seen; });
        return seen;
    }
};

TEST_F(WorldTest, FeaturesAreNotifiedOnceWhenAPlayerEntersOrLeaves) {
    auto isa = std::make_unique<Bot>(server.Port(), "isa");
    const Bot rowan(server.Port(), "rowan");
    isa.reset();
    EXPECT_TRUE(Until([&] { return Seen() == "+a+b-a"; }));
    server.Do([](World& world) {
        for (::User& user : world.users) user.ShowOut("kick");
    });
    EXPECT_TRUE(Until([&] { return Seen() == "+a+b-a-b"; }));
}

TEST_F(WorldTest, TimersFollowTheTestsClockAndEndWithTheirOwner) {
    std::vector<long long> moments;
    std::optional<Ref<SceneObject>> owner = SceneObject::Create("owner");
    server.Do([&](World& world) {
        const auto note = [&, start = world.Now()] { moments.push_back(world.Now() - start); };
        world.Every(2, owner->Life(), note);
        world.After(3, {}, note);
    });
    Frame(5);
    DestroyNow(*owner);
    Frame(5);
    EXPECT_EQ(moments, (std::vector<long long>{2000, 3000, 4000}));
}

TEST_F(WorldTest, NamesThatTheClientRefusesAreRefused) {
    server.Do([](World& world) {
        for (const std::string name : {"", "R", "Row an", "[b]Rowan", "Rowan\n", "theadmin7", "WWWWWWWWWWW"})
            EXPECT_THROW(CheckNewName(world, name), Refused) << name;
        for (const std::string name : {"Ro", "WWWWWWWWWW", "한글이름"})
            EXPECT_NO_THROW(CheckNewName(world, name)) << name;
    });
}

TEST_F(WorldTest, AfterReplyRunsAfterTheReplyButNotAfterARefusal) {
    server.Do([](World& world) {
        world.answers[Protocol::REQUEST_GET_TITLE_LIST] = [](::User& user, const Request& request, GSObject& reply) {
            user.AfterReply([&user] { user.Send(Protocol::LOGIN_SERVER_INFO, std::make_shared<GSObject>()); });
            if (user.Of<int>()++) throw Refused{ResultCode::NOT_EXISTS};
        };
    });
    Bot bot(server.Port(), "isa");
    bot.Send(Protocol::REQUEST_GET_TITLE_LIST);
    bot.Send(Protocol::REQUEST_GET_TITLE_LIST);
    bot.Settle();
    ASSERT_EQ(bot.heard.size(), 3u);
    EXPECT_EQ(bot.heard[1].command, Protocol::LOGIN_SERVER_INFO);
    EXPECT_EQ(bot.heard[2].payload->GetByte("0"), ResultCode::NOT_EXISTS->Key);
}

TEST_F(WorldTest, ErrorAfterAReplyDoesntEndTheServer) {
    ExpectError("after command");
    server.Do([](World& world) {
        world.answers[Protocol::REQUEST_GET_TITLE_LIST] = [](::User& user, const GSObject&, GSObject&) {
            user.AfterReply([] { throw Refused{ResultCode::NOT_EXISTS}; });
        };
    });
    Bot bot(server.Port(), "isa");
    bot.Ask(Protocol::REQUEST_GET_TITLE_LIST);
    bot.Settle();
}

TEST_F(WorldTest, VeryLongTextsAreRefused) {
    Bot bot(server.Port(), "isa");
    const auto answer = bot.Ask(Protocol::REQUEST_PARTY_CHANGE_NAME, Keys({{"1", std::string(200'000, 'x')}}));
    EXPECT_EQ(answer->GetByte("0"), ResultCode::NOT_VALUE->Key);
}

TEST_F(WorldTest, SettleWaitsForTheReply) {
    EnterField();
    Protocol::REQUEST_PING->Send(std::make_shared<GSObject>(), Note("pong"));
    Settle();
    EXPECT_THAT(Heard(), testing::Contains("pong"));
}

TEST(World, CommandWithTwoAnswersIsAnError) { EXPECT_THROW(CommandAnswer(Protocol::REQUEST_PING, {}), KeyError); }

TEST(World, ServerHasItsOwnTables) { EXPECT_TRUE(SampleTable<&MonsterData::monster_id>().Find(5001)); }

} // namespace
