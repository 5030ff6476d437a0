#pragma once
#include "engine/Ref.h"

#include <functional>
#include <memory>
#include <vector>

class ServerClient;
class SocketInfo;
enum class eSocketType : int;

/// The live connections, at most one per kind of server.
class SocketInfoDatas {
public:
    /// Adds a connection, after ending an earlier one of the same kind.
    void Add(const std::shared_ptr<SocketInfo>& target, std::function<void()> action = {});
    /// Ends a connection and then calls `action` with true, even if the connection was already gone.
    void Remove(Ref<ServerClient> client, std::function<void(bool)> action = {});
    void RemoveAll();

    // These return null if there is no such connection.
    Ref<SocketInfo> Find() const;
    Ref<SocketInfo> Find(Ref<ServerClient> client) const;
    Ref<SocketInfo> Find(eSocketType socketType) const;

    /// Raises the events of all connections; called once a frame.
    void UpdateFunction();

private:
    std::shared_ptr<SocketInfo> Get(const std::function<bool(SocketInfo&)>& wanted) const;
    void End(const std::shared_ptr<SocketInfo>& socket, std::function<void()> then);
    std::vector<std::shared_ptr<SocketInfo>> socketList;

    struct Leaving {
        Ref<ServerClient> client;
        std::function<void()> then;
    };
    std::vector<Leaving> leaving; // actions to run once a connection has ended
};
