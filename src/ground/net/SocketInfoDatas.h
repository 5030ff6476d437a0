#pragma once
#include "engine/Ref.h"

#include <functional>
#include <memory>
#include <vector>

class ServerClient;
class SocketInfo;
enum class eSocketType : int;

/// The live connections, at most one to each kind of server.
class SocketInfoDatas {
public:
    /// Takes in a connection, after an earlier one of its kind has been ended.
    void Add(const std::shared_ptr<SocketInfo>& target, std::function<void()> action = {});
    /// Ends a connection, however that comes about. One that is gone already counts as ended.
    void Remove(Ref<ServerClient> client, std::function<void(bool)> action = {});
    void RemoveAll();

    // Absent where there is none.
    Ref<SocketInfo> Find() const;
    Ref<SocketInfo> Find(Ref<ServerClient> client) const;
    Ref<SocketInfo> Find(eSocketType socketType) const;

    /// Tells the connections what has happened; once a frame.
    void UpdateFunction();

private:
    std::shared_ptr<SocketInfo> Get(const std::function<bool(SocketInfo&)>& wanted) const;
    void End(const std::shared_ptr<SocketInfo>& socket, std::function<void()> then);
    std::vector<std::shared_ptr<SocketInfo>> socketList;

    struct Leaving {
        Ref<ServerClient> client;
        std::function<void()> then;
    };
    std::vector<Leaving> leaving; // what waits for the end of a connection
};
