#pragma once
#include "engine/Pending.h"
#include "engine/PerRun.h"
#include "net/NetworkStates.h"

/// Checks and downloads the game's data.
class NetworkState_DBCheck : public NetworkBaseState {
public:
    /// What the check knows of one data base's download.
    struct DBVersionInfo {
        bool needUpdate = false, use_zip = false;
        int size = 0, zip_size = 0;
        inline static PerRun<std::vector<std::shared_ptr<DBVersionInfo>>> dbList;
    };

    void Init(NetworkManager& manager) override { PENDING("checking the data", NetworkBaseState::Init(manager)); }
};
