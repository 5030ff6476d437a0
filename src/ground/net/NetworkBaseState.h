#pragma once
#include "engine/Ref.h"
#include "ground/core/Hook.h"

#include <memory>

class NetworkManager;
class SocketInfo;
struct NetworkStateType;

/// What the client does while the connection is in a certain state. A new object is made each time the state is
/// entered; callbacks and timers that are bound to it end when the state is left.
class NetworkBaseState : public Mortal {
public:
    virtual ~NetworkBaseState() = default;
    virtual void Init(NetworkManager& manager) { netManager = &manager; }
    virtual void End() { EndLife(); }

protected:
    Ref<NetworkManager> netManager;
    Ref<SocketInfo> lServer; // the connection that this state uses
};

/// Creates the object for a state; null if the client has nothing to do in that state.
inline constinit Hook<std::shared_ptr<NetworkBaseState>(const NetworkStateType& type)> MakeNetworkState;
