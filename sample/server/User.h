#pragma once
#include "engine/net/ServerProtocol.h"
#include "engine/net/TlsSocket.h"
#include "ground/net/Protocol.h"
#include "sample/server/World.h"

/*
A feature answers a command with one short function, in a file of its own in a folder of its theme:

    COMMAND(REQUEST_GET_TITLE_LIST) { reply.PutByteArray("1", user.account->Of<Titles>().bits); }

`throw Refused{ResultCode::NOT_EXISTS}` answers with that code alone (NOT_VALUE is for what the client's windows don't
let through, such as a text that is too long), `throw NoAnswer{}` with nothing.
It remembers with `Of<T>()` of the world, the account or the connection, reads the game's tables (SampleTables.h), and
has the world's clock and timers. It hears of a user who enters the game, or leaves it in whichever way:

    ON_LEAVE(LeaveTheRoom) { ... }
*/
#define COMMAND(name)                                                                          \
    static void Answer_##name(User& user, const Request& request, GSObject& reply);            \
    static const CommandAnswer answer_##name(Protocol::name, Answer_##name);                   \
    static void Answer_##name([[maybe_unused]] User& user, [[maybe_unused]] const Request& request, \
                              [[maybe_unused]] GSObject& reply)

#define ON_ENTER(name) USER_HOOK(Enter, name)
#define ON_LEAVE(name) USER_HOOK(Leave, name)
#define USER_HOOK(moment, name)                                      \
    static void name(User& user);                                    \
    static const UserHook hook_##name(UserHook::moment, name);       \
    static void name(User& user)

struct UserHook {
    enum Moment { Enter, Leave };
    UserHook(Moment moment, void (*function)(User&));
    static void Run(Moment moment, User& user);
};

/// Timers aren't kept. As a world goes on after a pause, each feature winds up its own again, while the clock still shows
/// the moment when the world was saved; those that were due since run next.
#define ON_WAKE(name)                     \
    static void name(World& world);       \
    static const WakeHook hook_##name(name); \
    static void name(World& world)

struct WakeHook {
    explicit WakeHook(void (*function)(World&));
    static void Run(World& world);
};

struct Refused {
    const ResultCode* code;
};
struct NoAnswer {};

struct CommandAnswer {
    CommandAnswer(const Protocol* command, Answer answer); // throws if the command has one
    static const std::map<const Protocol*, Answer>& All();
};

/// One connection, and who is behind it.
class User : public Mortal, public Memory {
public:
    User(World& world, TlsSocket::Context context, int socket);
    explicit User(World& world); // who has no connection any more, and is only to leave

    World& world;
    Account* account = nullptr; // from the login on
    bool inGame = false;        // logged in to the game, not just to the authentication
    const std::string token;

    /// Sends a push, or an answer that was held back.
    void Send(const Protocol* command, const std::shared_ptr<GSObject>& payload);
    /// Inside an answer: runs when the reply has been sent, unless the request is refused.
    void AfterReply(std::function<void()> function) { afterReply.push_back(std::move(function)); }
    int commandsHeard = 0, commandsSent = 0;
    /// A slow line: commands wait, in their order, until CatchUp.
    void Lag() { lags = true; }
    void CatchUp();
    /// Ends the connection: reason idle, kick or ban.
    void ShowOut(const std::string& reason);

private:
    friend class Server;
    void Hear(const ServerProtocol::Message& message);
    void LogIn(const GSObject& login);
    void Leave();
    void Execute(const std::string& key, const Request& request);
    void Say(ServerProtocol::Kind kind, const GSObject& body);

    std::optional<TlsSocket> socket;
    ServerProtocol::Reader reader;
    std::vector<uint8_t> sending;
    std::vector<std::function<void()>> afterReply;
    std::vector<GSObject> delayed;
    bool lags = false;
    bool greeted = false;
    bool leaving = false;
};
