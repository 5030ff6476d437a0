#pragma once
#include "engine/Pending.h"
#include "net/NetworkStates.h"

/// Checks and downloads the game's data.
class NetworkState_DBCheck : public NetworkBaseState {
public:
    void Init(NetworkManager& manager) override { PENDING("checking the data", NetworkBaseState::Init(manager)); }
};
