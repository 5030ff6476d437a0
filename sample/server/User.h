#pragma once
#include "engine/net/ServerProtocol.h"
#include "engine/net/TlsSocket.h"
#include "ground/net/Protocol.h"
#include "sample/server/World.h"

/*
A feature answers a command with one short function, in its own file in the folder for its topic:

    COMMAND(REQUEST_GET_TITLE_LIST) { reply.PutByteArray("1", user.account->Of<Titles>().bits); }

`throw Refused{ResultCode::NOT_EXISTS}` replies with only that code; NOT_VALUE is for values that the client's windows
don't allow, such as a text that is too long. `throw NoAnswer{}` sends no reply.
Features store data with `Of<T>()` of the world, the account or the connection, read the game's tables (SampleTables.h),
and use the world's clock and timers. These hooks run when a user enters or leaves the game, even by a lost connection:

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

/// Timers aren't saved. When a saved world is loaded, each feature starts its own timers again in an ON_WAKE. At that
/// moment, the world's clock still shows the time of the save. Timers that have come due since then run afterwards.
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
    CommandAnswer(const Protocol* command, Answer answer); // throws if the command already has one
    static const std::map<const Protocol*, Answer>& All();
};

/// A connection, and the player behind it.
class User : public Mortal, public Memory {
public:
    User(World& world, TlsSocket::Context context, int socket);
    explicit User(World& world); // for a player whose connection is gone, and who only has to leave

    World& world;
    Account* account = nullptr; // null before the login
    bool inGame = false;        // logged in to the game server, not just to the authentication server
    const std::string token;

    /// Sends a push message or a delayed reply.
    void Send(const Protocol* command, const std::shared_ptr<GSObject>& payload);
    /// While a request is being answered: runs the function after the reply was sent, unless the request is refused.
    void AfterReply(std::function<void()> function) { afterReply.push_back(std::move(function)); }
    int commandsHeard = 0, commandsSent = 0;
    /// Simulates a slow connection: commands are queued until CatchUp.
    void Lag() { lags = true; }
    void CatchUp();
    /// Ends the connection. The client is told the reason: "idle", "kick" or "ban".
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
