/*
 * Runs a real ServerClient against a small TLS server on the loopback address. A Peer accepts
 * connections on its own thread and hands each one to a script, which uses Talk to hear and say
 * messages in a fixed order. On the test's thread, Listen turns the client's events into texts in
 * told, and Until calls ProcessEvents until enough of them have come. Peers are declared before
 * their clients: the client then ends first and closes its connection, which lets the Peer's
 * thread finish when it is joined.
 */
#include "engine/net/ServerClient.h"

#include "engine/Engine.h"
#include "engine/net/ServerProtocol.h"
#include "engine/net/TlsSocket.h"
#include "engine/net/TrustedAuthority.h"
#include "sample/files/ThrowAwayCertificate.h"
#include "tests/support/ground/Await.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <poll.h>
#include <thread>
#include <unistd.h>

using ServerProtocol::Kind;

namespace {

/// The server's side of one connection. The test writes the script, which runs on the Peer's thread.
class Talk {
public:
    Talk(int socket, const TlsSocket::Context& context) : socket(socket, context) {}

    // Receives until reader has a whole message, and keeps incomplete bytes there for the next
    // round. A message of another kind fails the test, but its body is still returned and the
    // script goes on.
    GSObject Hear(Kind kind) {
        for (;;) {
            if (auto message = reader.Next()) {
                EXPECT_EQ(message->kind, kind);
                return std::move(message->body);
            }
            while (!socket.Receive(reader.arrived)) Wait();
        }
    }
    void Say(Kind kind, const GSObject& body) {
        std::vector<uint8_t> bytes;
        ServerProtocol::Append(bytes, kind, body);
        Say(std::move(bytes));
    }
    // Send may take only a part and removes it from bytes, so the loop waits and goes on with the
    // rest.
    void Say(std::vector<uint8_t> bytes) {
        for (socket.Send(bytes); !bytes.empty(); socket.Send(bytes)) Wait();
    }
    void HangUp() { socket.Finish(); }
    // The opening that the scripts share: the client's Hello has to be answered before anything
    // else is said.
    void Welcome() {
        Hear(Kind::Hello);
        GSObject body;
        body.PutString("token", "secret");
        Say(Kind::Welcome, body);
    }

private:
    // Waits until the socket can go on. After a minute of silence the exception ends this
    // connection, so that a stuck script doesn't keep the Peer's destructor waiting forever.
    void Wait() {
        pollfd awaited = socket.Awaited();
        if (poll(&awaited, 1, 60'000) == 0) throw ConnectionLost("The client says nothing");
    }
    TlsSocket socket;
    ServerProtocol::Reader reader;
};

/// Listens on its own port and runs the script for each connection, one after the other.
class Peer {
public:
    Peer(const ThrowAwayCertificate& identity, int connections, std::function<void(Talk&)> script)
        : listener(socket(AF_INET, SOCK_STREAM, 0)) {
        // The port stays 0, so the system picks a free one, which getsockname reads back below.
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof(address);
        bind(listener, reinterpret_cast<sockaddr*>(&address), size);
        if (connections > 0) listen(listener, 5); // without connections, the socket only occupies the port
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        const auto context = TlsSocket::ServerContext(identity.certificate, identity.key);
        // The socket already listens here, so a client may connect before the thread gets to
        // accept4. The script and the context are copied, but whatever a script captures by
        // reference must live until the destructor has joined the thread.
        thread = std::thread([this, connections, script, context] {
            // The try is inside the loop, so a lost connection ends only its own round and the
            // next one is still accepted.
            for (int i = 0; i < connections; i++) try {
                    // The socket must not block, because Talk does its waiting in poll, with a
                    // time limit.
                    Talk talk(accept4(listener, nullptr, nullptr, SOCK_NONBLOCK), context);
                    script(talk);
                    talk.Hear(Kind::Goodbye); // never arrives: waits until the connection is closed
                } catch (const ConnectionLost&) {
                }
        });
    }
    // Waits for as many connections as were announced: with fewer, the thread would stay in
    // accept4 and the join wouldn't return.
    ~Peer() {
        if (thread.joinable()) thread.join();
        close(listener);
    }
    int port = 0;

private:
    int listener;
    std::thread thread;
};

class ServerClientTest : public testing::Test {
protected:
    // Without this the client would refuse the Peer, whose certificate is self-signed.
    ServerClientTest() { TrustedAuthority::SetFile(identity.certificate); }

    /// Records all events of the client.
    void Listen(ServerClient& client) {
        client.OnConnection.Add(nullptr, [this](ServerEvent& event) {
            const GSObject& params = event.Params;
            told.push_back(params.GetBool("success") ? "connected" : "failed: " + params.GetString("error"));
        });
        client.OnConnectionLost.Add(nullptr, [this](ServerEvent& event) {
            told.push_back("lost: " + event.Params.GetString("reason"));
            if (event.Params.ContainsKey("error")) told.back() += ", " + event.Params.GetString("error");
        });
        client.OnLogin.Add(nullptr,
                           [this](ServerEvent& event) { told.push_back("login " + event.Params.GetString("zone")); });
        client.OnLoginError.Add(nullptr, [this](ServerEvent& event) {
            told.push_back("refused " + event.Params.GetString("errorMessage"));
        });
        client.OnExtensionResponse.Add(
            nullptr, [this](ServerEvent& event) { told.push_back("reply " + event.Params.GetString("cmd")); });
    }
    // The count is the total in told since it was last cleared, not the number of further events.
    void Until(std::initializer_list<ServerClient*> clients, size_t count) {
        Await([&] { for (ServerClient* each : clients) each->ProcessEvents(); }, [&] { return told.size() >= count; });
    }
    using Told = std::vector<std::string>;

    Engine engine;
    ThrowAwayCertificate identity;
    Told told;
};

GSObject Reply(const std::string& command) {
    GSObject body;
    body.PutString("cmd", command);
    body.PutGSObject("params", std::make_shared<GSObject>());
    return body;
}

TEST_F(ServerClientTest, ConnectsLogsInSendsRequestsAndIsDisconnected) {
    Peer peer(identity, 1, [](Talk& talk) {
        talk.Welcome();
        GSObject login = talk.Hear(Kind::Login);
        EXPECT_EQ(login.GetString("password"), "word");
        EXPECT_EQ(login.GetGSObject("data")->GetInt("g"), 3);
        // The first login is refused and the second accepted, so one connection covers both
        // answers.
        GSObject refused;
        refused.PutShort("errorCode", 2);
        refused.PutString("errorMessage", "8,{0}");
        talk.Say(Kind::LoginRefused, refused);
        GSObject done;
        done.PutGSObject("user", std::make_shared<GSObject>());
        done.PutString("zone", talk.Hear(Kind::Login).GetString("zone"));
        done.PutGSObject("data", std::make_shared<GSObject>());
        talk.Say(Kind::LoginDone, done);
        talk.Say(Kind::Extension, Reply(talk.Hear(Kind::Extension).GetString("cmd")));
        GSObject kick;
        kick.PutString("reason", "kick");
        talk.Say(Kind::Goodbye, kick);
    });
    ServerClient client("android", "v1.0");
    Listen(client);
    client.Connect("127.0.0.1", peer.port);
    Until({&client}, 1);
    EXPECT_TRUE(client.IsConnected());
    EXPECT_EQ(client.SessionToken(), "secret");
    LoginRequest request{"name", "word", "zone"};
    request.Data->PutInt("g", 3);
    // Both logins go out without waiting for an answer. The script answers them in turn, which
    // makes three events together with the connection.
    client.Login(request);
    client.Login(request);
    Until({&client}, 3);
    client.Send("16", std::make_shared<GSObject>());
    Until({&client}, 5);
    EXPECT_EQ(told, (Told{"connected", "refused 8,{0}", "login zone", "reply 16", "lost: kick"}));
    EXPECT_FALSE(client.IsConnected());
}

TEST_F(ServerClientTest, ServerWithoutAValidCertificateIsRefused) {
    Peer peer(identity, 2, [](Talk& talk) { talk.Welcome(); });
    ServerClient client("android", "v1.0");
    Listen(client);
    client.Connect("localhost", peer.port); // the certificate is valid only for the address
    Until({&client}, 1);
    TrustedAuthority::SetFile("");
    // This time the address fits the certificate, so the refusal has to come from its being
    // self-signed.
    client.Connect("127.0.0.1", peer.port);
    Until({&client}, 2);
    EXPECT_EQ(told, (Told{"failed: The server's certificate was refused: hostname mismatch",
                          "failed: The server's certificate was refused: self-signed certificate"}));
}

TEST_F(ServerClientTest, ConnectionFailsIfNoServerListens) {
    const Peer nobody(identity, 0, {});
    ServerClient client("android", "v1.0");
    Listen(client);
    client.Connect("127.0.0.1", nobody.port);
    Until({&client}, 1);
    EXPECT_EQ(told, (Told{"failed: No connection: Connection refused"}));
}

TEST_F(ServerClientTest, BadFrameEndsOnlyItsConnection) {
    using Bytes = std::vector<uint8_t>;
    // A frame starts with its length in four bytes, highest first, which counts the kind byte and
    // the body. Here it is 1 * 256 + 29 = 285, made up of 1 byte for the kind, 40 levels of 7
    // bytes and 4 bytes at the end. Whoever changes the number of levels must change the length
    // too.
    Bytes nested{0, 0, 1, 29, 5};
    for (int i = 0; i < 40; i++) nested.insert(nested.end(), {0, 0, 0, 1, 1, 'a', 18});
    nested.insert(nested.end(), {0, 0, 0, 0});
    // A second Welcome is well formed, but the client has already had one.
    Bytes welcome;
    GSObject token;
    token.PutString("token", "another");
    ServerProtocol::Append(welcome, Kind::Welcome, token);
    // The second frame announces 50 bytes and brings 3, so its error shows only when the Peer
    // hangs up. The third announces 127 * 16777216 = 2130706432 bytes and is refused for that
    // number alone.
    const std::pair<Bytes, std::string> cases[] = {
        {{0, 0, 0, 5, 99, 0, 0, 0, 0}, "there is no message kind 99"},
        {{0, 0, 0, 50, 5, 0, 0}, "the connection ended inside a frame"},
        {{127, 0, 0, 0}, "a frame of 2130706432 bytes is too long"},
        {nested, "objects are nested too deep"},
        {welcome, "a message came out of turn"},
    };

    // This connection stays open through all the cases, and its reply at the end shows that the
    // broken ones didn't affect it.
    Peer good(identity, 1, [&](Talk& talk) {
        talk.Welcome();
        talk.Say(Kind::Extension, Reply(talk.Hear(Kind::Extension).GetString("cmd")));
    });
    ServerClient other("android", "v1.0");
    Listen(other);
    other.Connect("127.0.0.1", good.port);
    Until({&other}, 1);
    for (const auto& each : cases) {
        told.clear();
        Peer bad(identity, 1, [&](Talk& talk) {
            talk.Welcome();
            talk.Say(each.first);
            talk.HangUp();
        });
        ServerClient client("android", "v1.0");
        Listen(client);
        client.Connect("127.0.0.1", bad.port);
        // The other client is processed as well, so that an event of its own would turn up in
        // told.
        Until({&client, &other}, 2);
        EXPECT_EQ(told, (Told{"connected", "lost: unknown, " + each.second}));
    }
    told.clear();
    other.Send("7", std::make_shared<GSObject>());
    Until({&other}, 1);
    EXPECT_EQ(told, Told{"reply 7"});
}

TEST_F(ServerClientTest, RequestsAreStillSentWhileManyMessagesWait) {
    // The division rounds down, so the one message more makes filling * size greater than
    // MostUnheard.
    constexpr size_t size = 500'000, filling = ServerClient::MostUnheard / size + 1;
    constexpr int rounds = 20;
    // Both threads use it, so it is atomic, and it stands before peer, whose thread counts in it
    // until it is joined.
    std::atomic<int> answered = 0;
    Peer peer(identity, 1, [&](Talk& talk) {
        talk.Welcome();
        // The first request is heard here and the other 19 in the loop below, so answered ends at
        // 20.
        talk.Hear(Kind::Extension);
        GSObject large = Reply("large");
        large.PutString("text", std::string(size, 'x'));
        for (size_t i = 0; i < filling; i++) talk.Say(Kind::Extension, large);
        talk.Say(Kind::Extension, Reply("late"));
        while (++answered < rounds) talk.Hear(Kind::Extension);
    });
    ServerClient client("android", "v1.0");
    Listen(client);
    client.Connect("127.0.0.1", peer.port);
    Until({&client}, 1);
    for (int round = 1; round <= rounds; round++) { // before each send, the client receives as much as it has room for
        client.Send("1", std::make_shared<GSObject>());
        // Nothing calls ProcessEvents here, so the replies stay waiting, and the client has to
        // send although it has no room to receive more.
        EXPECT_TRUE(Await([] {}, [&] { return answered == round; }));
    }
    client.ProcessEvents();
    // One call hands out what had been received so far, and the last reply must not be among it.
    EXPECT_NE(told.back(), "reply late");
    // One "connected", the large replies and the late one make filling + 2.
    Until({&client}, filling + 2);
    EXPECT_EQ(told.size(), filling + 2);
    EXPECT_EQ(told.back(), "reply late");
}

TEST_F(ServerClientTest, ServerCantFakeTheClientsOwnResults) {
    Peer peer(identity, 1, [](Talk& talk) {
        talk.Welcome();
        GSObject reply = Reply("1"), goodbye;
        // The client reports "error" and the reason "manual" for results of its own. Coming from
        // the server, the error must be dropped and the reason must turn into "unknown".
        reply.PutInt("error", 1);
        talk.Say(Kind::Extension, reply);
        goodbye.PutString("reason", "manual");
        goodbye.PutInt("error", 1);
        talk.Say(Kind::Goodbye, goodbye);
    });
    ServerClient client("android", "v1.0");
    Listen(client);
    client.Connect("127.0.0.1", peer.port);
    Until({&client}, 3);
    EXPECT_EQ(told, (Told{"connected", "reply 1", "lost: unknown"}));
}

TEST_F(ServerClientTest, ListenerCanEndTheClientOrUnsubscribe) {
    // One Peer serves both rounds in turn, so the first connection has to be closed before the
    // second is accepted.
    Peer peer(identity, 2, [](Talk& talk) {
        talk.Welcome();
        for (const char* command : {"1", "2", "3"}) talk.Say(Kind::Extension, Reply(command));
    });
    for (const bool destroy : {true, false}) {
        told.clear();
        auto client = std::make_unique<ServerClient>("android", "v1.0");
        Listen(*client);
        client->OnExtensionResponse.Add(nullptr, [&](ServerEvent& event) {
            // The client goes away in the middle of its own ProcessEvents. Replies 2 and 3 may
            // have arrived by then, but must not be told.
            if (destroy) client.reset();
            else {
                // This also removes the handlers that Listen added, so neither the other replies
                // nor the end of the connection reach told.
                event.Client->RemoveAllListeners();
                event.Client->Disconnect();
            }
        });
        client->Connect("127.0.0.1", peer.port);
        Await([&] { client->ProcessEvents(); },
              [&] { return !client || (told.size() >= 2 && !client->IsConnected()); });
        EXPECT_EQ(told, (Told{"connected", "reply 1"}));
    }
}

TEST_F(ServerClientTest, DisconnectSendsGoodbyeAfterPendingMessages) {
    // Stands outside the block because the Peer's thread writes it: it may be read only after the
    // Peer's destructor has joined that thread.
    std::string heard;
    {
        Peer peer(identity, 1, [&](Talk& talk) {
            talk.Welcome();
            heard = talk.Hear(Kind::Extension).GetString("cmd");
            heard += " " + talk.Hear(Kind::Goodbye).GetString("reason");
        });
        ServerClient client("android", "v1.0");
        Listen(client);
        client.Connect("127.0.0.1", peer.port);
        Until({&client}, 1);
        client.Send("9", std::make_shared<GSObject>());
        // Doesn't wait for the request to go out, so the client itself has to send it before the
        // Goodbye.
        client.Disconnect();
        Until({&client}, 2);
    }
    EXPECT_EQ(heard, "9 manual");
    EXPECT_EQ(told, (Told{"connected", "lost: manual"}));
}

} // namespace
