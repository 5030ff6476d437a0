#pragma once
#include "engine/net/ServerProtocol.h"
#include "engine/net/TlsSocket.h"
#include "sample/server/World.h"

/*
A feature answers a command with one short function, in a file of its own:

    COMMAND(REQUEST_GET_TITLE_LIST) { reply.PutByteArray("1", user.account->Of<Titles>().bits); }

`throw Refused{ResultCode::NOT_EXISTS}` answers with that code alone, `throw NoAnswer{}` with nothing.
*/
#define COMMAND(name)                                                                          \
    static void Answer_##name(User& user, const GSObject& request, GSObject& reply);           \
    static const CommandAnswer answer_##name(Protocol::name, Answer_##name);                   \
    static void Answer_##name([[maybe_unused]] User& user, [[maybe_unused]] const GSObject& request, \
                              [[maybe_unused]] GSObject& reply)

struct Refused {
    const ResultCode* code;
};
struct NoAnswer {};

struct CommandAnswer {
    CommandAnswer(const Protocol* command, Answer answer);
    static const std::map<const Protocol*, Answer>& All();
};

/// One connection, and who is behind it.
class User {
public:
    User(World& world, TlsSocket::Context context, int socket);

    World& world;
    Account* account = nullptr; // from the login on
    bool inGame = false;        // logged in to the game, not just to the authentication
    const std::string token;

    /// Sends a push, or an answer that was held back.
    void Send(const Protocol* command, const std::shared_ptr<GSObject>& payload);
    /// Ends the connection: reason idle, kick or ban.
    void ShowOut(const std::string& reason);

private:
    friend class Server;
    void Hear(const ServerProtocol::Message& message);
    void LogIn(const GSObject& login);
    void Execute(const std::string& key, const GSObject& request);
    void Say(ServerProtocol::Kind kind, const GSObject& body);

    TlsSocket socket;
    ServerProtocol::Reader reader;
    std::vector<uint8_t> sending;
    bool greeted = false;
    bool leaving = false;
};
