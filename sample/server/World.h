#pragma once
#include "engine/Ref.h"
#include "ground/net/ResultCode.h"
#include "sample/server/Persistence.h"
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

/// Storage for the features, one object per type: `user.account->Of<Titles>().worn`.
class Memory {
public:
    template <class T>
    T& Of() {
        auto& place = kept[typeid(T)];
        if (!place) place = std::make_shared<T>();
        return *static_cast<T*>(place.get());
    }
    template <class T>
    const T* Kept() const { // null if none is stored
        const auto found = kept.find(typeid(T));
        return found == kept.end() ? nullptr : static_cast<const T*>(found->second.get());
    }

protected:
    std::map<std::type_index, std::shared_ptr<void>> kept;
};

/// Saved between runs, except for types with NotSaved (Persistence.h).
class PersistentMemory : public Memory {
public:
    template <class T>
    T& Of() {
        if constexpr (!Persistence::isNotSaved<T>) static_cast<void>(&Persistence::isNoted<T>);
        return Memory::Of<T>();
    }

private:
    friend Json Persistence::Write(const PersistentMemory& memory);
    friend void Persistence::Read(PersistentMemory& memory, const Json& json, World& world);
};

struct Account {
    std::string id;
    std::string password;    // empty if nobody can sign in to the account, because it belongs to a simulated character
    int sessionKey = 0;      // issued by the authentication server, checked by the game server
    bool isSentOver = false; // whether the player is switching channels
    PersistentMemory memory;
    template <class T> T& Of() { return memory.Of<T>(); }
    template <class T> const T* Kept() const { return memory.Kept<T>(); }
};

/// Where the authentication server sends a user next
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

/// The random seed of the world and its rooms. The same for tests and screenshots; ./play picks a new one.
struct Luck {
    using NotSaved = void;
    unsigned seed = std::mt19937::default_seed;
};

/// Answers a request. A reply without a result code means success.
using Answer = std::function<void(User& user, const Request& request, GSObject& reply)>;

/// Everything that the server knows. Only the server's thread accesses it; other threads use Server::Do.
struct World : PersistentMemory {
    std::map<std::string, Account> accounts;
    std::list<User> users; // all connections
    std::map<const Protocol*, Answer> answers;

    NextServer nextServer;
    std::deque<std::string> refusals; // each text refuses one of the next logins
    // how many players wait ahead of the next one to sign in; each attempt lowers this by one
    int queue = 0;

    World();
    ~World();
    /// Both functions create the account on first use. OwnAccount is for simulated characters.
    Account& PlayersAccount(const std::string& id);
    Account& OwnAccount(const std::string& id);
    /// The part of the world that is saved. Restore loads it before anyone plays, and runs the timers that have
    /// come due since the save.
    Json Saved() const;
    void Restore(const Json& saved);

    /// The server's clock, in milliseconds since 1970-01-01 UTC. Tests can stop it (Server::Hold).
    long long Now() const;
    /// Run a function once or repeatedly, until its owner is gone: a User, or a Mortal stored in a Memory.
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
    long long ahead = 0;                    // milliseconds added to the system's clock while it is behind the last run
    std::multimap<long long, Timer> timers; // by due time
};

/// The text of a refused login: the code and its arguments, separated by commas.
std::string RefusalText(const ResultCode* code, std::initializer_list<std::string> arguments = {});
