#pragma once
#include "engine/Ref.h"
#include "ground/net/ResultCode.h"
#include "sample/server/Lasting.h"
#include "sample/server/Request.h"

#include <deque>
#include <functional>
#include <list>
#include <map>
#include <optional>
#include <random>
#include <typeindex>

class User;
struct Protocol;

/// Room for what features remember, each under a type of its own: `user.account->Of<Titles>().worn`.
class Memory {
public:
    template <class T>
    T& Of() {
        auto& place = kept[typeid(T)];
        if (!place) place = std::make_shared<T>();
        return *static_cast<T*>(place.get());
    }
    template <class T>
    const T* Kept() const { // null before the first Of
        const auto found = kept.find(typeid(T));
        return found == kept.end() ? nullptr : static_cast<const T*>(found->second.get());
    }

protected:
    std::map<std::type_index, std::shared_ptr<void>> kept;
};

/// One that outlasts the run, but for what says OfThisRun (Lasting.h).
class LastingMemory : public Memory {
public:
    template <class T>
    T& Of() {
        if constexpr (!Lasting::isOfThisRun<T>) static_cast<void>(&Lasting::isNoted<T>);
        return Memory::Of<T>();
    }

private:
    friend Json Lasting::Write(const LastingMemory& memory);
    friend void Lasting::Read(LastingMemory& memory, const Json& json, World& world);
};

struct Account {
    std::string id;
    std::string password;    // empty: the world's own, as which nobody signs in
    int sessionKey = 0;      // given by the authentication server, wanted by the game server
    bool isSentOver = false; // to another channel
    LastingMemory memory;
    template <class T> T& Of() { return memory.Of<T>(); }
    template <class T> const T* Kept() const { return memory.Kept<T>(); }
};

/// Where the authentication server sends a user next.
struct NextServer {
    std::string address = "127.0.0.1";
    int port = 0;
    std::string resourceAddress = "127.0.0.1";
    std::string assetVersion = "1";
    int updateKey = 1;
    int zoneKey = 1;
    bool isAuthServer = false;
    std::shared_ptr<GSObject> ToGSObject() const;
};

/// What the world's dice and those of its rooms begin with. The same for tests and pictures; ./play throws it anew.
struct Luck {
    using OfThisRun = void;
    unsigned seed = std::mt19937::default_seed;
};

/// Answers a request. A reply without a result code means success.
using Answer = std::function<void(User& user, const Request& request, GSObject& reply)>;

/// All that the server knows. Only its thread touches it; others come in through Server::Do.
struct World : LastingMemory {
    std::map<std::string, Account> accounts;
    std::list<User> users; // everyone connected
    std::map<const Protocol*, Answer> answers;

    NextServer nextServer;
    std::deque<std::string> refusals; // the next logins are refused, each with one of these
    int queue = 0;                    // how many wait before the next login; each attempt finds one fewer

    World();
    ~World();
    /// Each is made when it is first asked for: one that a player signs in to, or one of the world's own.
    Account& PlayersAccount(const std::string& id);
    Account& OwnAccount(const std::string& id);
    /// What lasts of it, and a world that goes on with that, before anyone plays: first of all it catches up on the time
    /// that has passed since.
    Json Saved() const;
    void Restore(const Json& saved);

    /// The server's clock: milliseconds since 1970-01-01 UTC. Tests hold it (Server::Hold).
    long long Now() const;
    /// Runs a function once, or again and again, unless its owner is gone: a User, or what a Memory keeps of Mortals.
    void After(double seconds, Life owner, std::function<void()> function);
    void Every(double seconds, Life owner, std::function<void()> function);

private:
    friend class Server;
    struct Timer {
        Life owner;
        std::function<void()> function;
        long long period;
    };
    void RunTimers(long long until);
    std::optional<long long> heldAt;
    long long ahead = 0;                    // of the system's clock, while that is behind the last run
    std::multimap<long long, Timer> timers; // by when they are due
};

/// The text of a refused login: the code and what else the client is to know, by commas.
std::string RefusalText(const ResultCode* code, std::initializer_list<std::string> arguments = {});
