#pragma once
#include "engine/Ref.h"

#include <functional>
#include <memory>

class NetworkManager;
class SocketInfo;

/// What the client does while the connection is in one state. Each entry makes a new one; what it has bound to itself
/// (callbacks, timers) ends when the state is left.
class NetworkBaseState : public Mortal {
public:
    virtual ~NetworkBaseState() = default;
    virtual void Init(NetworkManager& manager) { netManager = &manager; }
    virtual void End() { EndLife(); }

protected:
    /// Puts a connection in the place of the last one of its kind and connects it; goes on only if that worked.
    void Open(const std::shared_ptr<SocketInfo>& socket, std::function<void()> onConnected);
    /// Asks for the account's data and hands it to the field hub; goes on only if they came.
    void LoadUserInfo(std::function<void()> onComplete);
    Ref<NetworkManager> netManager;
    Ref<SocketInfo> lServer; // the connection it works on
};
