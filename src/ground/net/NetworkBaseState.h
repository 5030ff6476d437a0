#pragma once
#include "engine/Ref.h"
#include "ground/core/FromAbove.h"

#include <memory>

class NetworkManager;
class SocketInfo;
struct NetworkStateType;

/// What the client does while the connection is in one state. Each entry makes a new one; what it has bound to itself
/// (callbacks, timers) ends when the state is left.
class NetworkBaseState : public Mortal {
public:
    virtual ~NetworkBaseState() = default;
    virtual void Init(NetworkManager& manager) { netManager = &manager; }
    virtual void End() { EndLife(); }

protected:
    Ref<NetworkManager> netManager;
    Ref<SocketInfo> lServer; // the connection it works on
};

/// Null for a state in which nothing is to be done.
inline constinit FromAbove<std::shared_ptr<NetworkBaseState>(const NetworkStateType& type)> MakeNetworkState;
