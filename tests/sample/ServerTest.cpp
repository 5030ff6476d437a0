#include "sample/server/Server.h"

#include "engine/Engine.h"
#include "engine/net/ServerClient.h"
#include "engine/net/TrustedAuthority.h"
#include "ground/core/util/AesEncrypter.h"
#include "sample/files/ThrowAwayCertificate.h"
#include "sample/server/Bot.h"
#include "sample/server/User.h"
#include "sample/server/account/Belongings.h"
#include "tests/support/ground/Await.h"

#include <gtest/gtest.h>

namespace {

class ServerTest : public testing::Test {
protected:
    ServerTest() : server({0, identity.certificate, identity.key}) {
        TrustedAuthority::SetFile(identity.certificate);
        client.OnConnectionLost.Add(nullptr,
                                    [this](ServerEvent& event) { Note("lost " + event.Params.GetString("reason")); });
        client.OnLogin.Add(nullptr, [this](ServerEvent& event) { Note("login " + event.Params.GetString("zone")); });
        client.OnLoginError.Add(nullptr, [this](ServerEvent& event) { Note(event.Params.GetString("errorMessage")); });
        client.OnExtensionResponse.Add(nullptr, [this](ServerEvent& event) {
            reply = event.Params.GetGSObject("params");
            Note("reply " + event.Params.GetString("cmd"));
        });
        client.Connect("127.0.0.1", server.Port());
        EXPECT_TRUE(Await([this] { client.ProcessEvents(); }, [this] { return client.IsConnected(); }));
    }
    void Note(std::string text) { notes.push_back(std::move(text)); }
    std::string Next() {
        Await([this] { client.ProcessEvents(); }, [this] { return next < notes.size(); });
        return next < notes.size() ? notes[next++] : "nothing";
    }
    std::string SignIn(const std::string& name) {
        LoginRequest request{name, "", "orvane_auth"};
        request.Data->PutByte("4", 99);
        client.Login(request);
        return Next();
    }
    static LoginRequest GameLogin(const ServerClient& from, const std::string& name, const std::string& password,
                                  int key) {
        LoginRequest request{name, password, "orvane1"};
        const AesEncrypter cipher(from.SessionToken());
        request.Data->PutByteArray("1", std::make_shared<ByteArray>(cipher.encrypt(BytesOf(password))));
        request.Data->PutInt("12", key);
        return request;
    }
    std::string EnterGame(const std::string& name, const std::string& password, int key) {
        const LoginRequest request = GameLogin(client, name, password, key);
        client.Login(request);
        return Next();
    }
    std::string Ask(const Protocol* command) {
        client.Send(command->Key, std::make_shared<GSObject>());
        return Next();
    }

    Engine engine;
    ThrowAwayCertificate identity;
    Server server;
    ServerClient client{"android", "v1.0"};
    std::vector<std::string> notes;
    size_t next = 0;
    std::shared_ptr<GSObject> reply;
};

TEST_F(ServerTest, UserWaitsSignsInAndReachesTheGameServer) {
    server.Do([](World& world) {
        world.queue = 1;
        world.refusals = {RefusalText(ResultCode::SERVER_IS_BUSY, {"closed"})};
    });
    EXPECT_EQ(SignIn("device"), "7,closed");
    EXPECT_EQ(SignIn("device"), "127,1001,1,1");
    EXPECT_EQ(SignIn("device"), "login orvane_auth");
    EXPECT_EQ(Next(), "reply 1");
    EXPECT_EQ(reply->GetGSObject("1")->GetInt("2"), server.Port());
    const auto info = reply;
    const std::string account = info->GetString("4");
    EXPECT_EQ(EnterGame(account, "guess", -1), "83");
    for (const int other : {info->GetInt("3") + 1, -1}) EXPECT_EQ(EnterGame(account, info->GetString("5"), other), "5");
    EXPECT_EQ(EnterGame(account, info->GetString("5"), info->GetInt("3")), "login orvane1");
}

TEST_F(ServerTest, GuestAccountOpensWithItsDeviceNotItsAccountId) {
    const auto accountOf = [&](const std::string& device) {
        EXPECT_EQ(SignIn(device), "login orvane_auth");
        Next();
        return reply->GetString("4");
    };
    const std::string known = accountOf("device"); // the account's id is public, as it may appear in the chat
    EXPECT_EQ(accountOf("device"), known);
    server.Do([&](World& world) { world.accounts.at(known).Of<Belongings>().AddCharacter(world, "Ann", 1, 1); });
    EXPECT_NE(accountOf("device"), known) << "a sign-in without the saved account starts a new one";
    EXPECT_NE(accountOf(known), known);
}

TEST_F(ServerTest, DeviceNamedLikeASimulatedPlayerGetsItsOwnAccount) {
    const Bot isa(server.Port(), "isa");
    std::string own;
    server.Do([&](World& world) {
        for (const User& user : world.users)
            if (user.inGame) own = user.account->id;
    });
    EXPECT_EQ(SignIn("isa"), "login orvane_auth");
    Next();
    EXPECT_NE(reply->GetString("4"), own);
}

TEST_F(ServerTest, AccountWithAPasswordOpensOnlyWithThatPassword) {
    server.Do([](World& world) {
        world.accounts["ann"].id = "ann";
        world.accounts["ann"].password = "word";
    });
    const auto asGuest = [&](const std::string& name, const std::string& password) {
        LoginRequest request{name, "", "orvane_auth"};
        const AesEncrypter cipher(client.SessionToken());
        request.Data->PutByte("4", 98);
        request.Data->PutByteArray("8", std::make_shared<ByteArray>(cipher.encrypt(BytesOf(password))));
        client.Login(request);
        return Next();
    };
    EXPECT_EQ(SignIn("ann"), "login orvane_auth"); // a device named "ann" gets an account of its own
    Next();
    EXPECT_NE(reply->GetString("4"), "ann");
    EXPECT_EQ(asGuest("ann", "guess"), RefusalText(ResultCode::BAD_PASS_ACCOUNT));
    EXPECT_EQ(asGuest("bob", "word"), RefusalText(ResultCode::BAD_ACCOUNT_NAME));
    EXPECT_EQ(asGuest("ann", "word"), "login orvane_auth");
    Next();

    // An account that the game world uses itself, and that has no password.
    server.Do([](World& world) { world.accounts["guilds"].id = "guilds"; });
    EXPECT_EQ(asGuest("guilds", ""), RefusalText(ResultCode::BAD_PASS_ACCOUNT));
    EXPECT_EQ(EnterGame("guilds", "", 0), RefusalText(ResultCode::BAD_PASS_ACCOUNT));
}

TEST_F(ServerTest, CommandsCanAnswerRefuseOrStaySilent) {
    SignIn("device");
    Next();
    server.Do([](World& world) {
        world.answers[Protocol::FRIEND_LIST] = [](User&, const GSObject&, GSObject& reply) { reply.PutInt("1", 7); };
        world.answers[Protocol::FRIEND_SEARCH] = [](User&, const GSObject&, GSObject&) { throw NoAnswer{}; };
        world.answers[Protocol::GUILD_OUT] = [](User&, const GSObject&, GSObject&) {
            throw Refused{ResultCode::NOT_EXISTS};
        };
        world.answers.erase(Protocol::FRIEND_DELETE);
    });
    client.Send(Protocol::FRIEND_SEARCH->Key, std::make_shared<GSObject>());
    EXPECT_EQ(Ask(Protocol::FRIEND_LIST), "reply 33");
    EXPECT_EQ(reply->GetInt("1"), 7);
    EXPECT_EQ(Ask(Protocol::GUILD_OUT), "reply 237");
    EXPECT_EQ(reply->GetByte("0"), ResultCode::NOT_EXISTS->Key);
    EXPECT_EQ(Ask(Protocol::FRIEND_DELETE), "reply 34");
    EXPECT_EQ(reply->GetByte("0"), ResultCode::NOT_USED_COMMAND->Key);
}

TEST_F(ServerTest, ClientThatReadsNothingIsDisconnected) {
    SignIn("device");
    server.Do([](World& world) {
        const Record message = Keys({{"1", std::string(900'000, 'x')}});
        for (int i = 0; i < 20; i++) world.users.front().Send(Protocol::FRIEND_LIST, message);
    });
    const auto isLeft = [this] {
        bool isLeft = false;
        server.Do([&](World& world) { isLeft = world.users.empty(); });
        return isLeft;
    };
    EXPECT_TRUE(Await([] {}, isLeft));
}

TEST_F(ServerTest, SecondLoginDisconnectsTheFirst) {
    SignIn("device");
    Next();
    const auto info = reply;
    EnterGame(info->GetString("4"), info->GetString("5"), info->GetInt("3"));
    ServerClient other("android", "v1.0");
    std::string answer;
    other.OnLoginError.Add(nullptr, [&](ServerEvent& event) { answer = event.Params.GetString("errorMessage"); });
    other.OnLogin.Add(nullptr, [&](ServerEvent&) { answer = "login"; });
    other.Connect("127.0.0.1", server.Port());
    const auto pump = [&] { other.ProcessEvents(); };
    Await(pump, [&] { return other.IsConnected(); });
    for (const char* expected : {"8", "login"}) {
        answer.clear();
        other.Login(GameLogin(other, info->GetString("4"), info->GetString("5"), info->GetInt("3")));
        Await(pump, [&] { return !answer.empty(); });
        EXPECT_EQ(answer, expected);
    }
    EXPECT_EQ(Next(), "lost kick");
}

} // namespace
