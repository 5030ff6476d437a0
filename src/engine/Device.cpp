/*
 * Keeps an id for this device in a file, made from random bytes on first use, and holds the
 * network state that other code sets for the current run.
 */
#include "engine/Device.h"

#include "engine/AppFolders.h"
#include "engine/Crypto.h"
#include "engine/Files.h"
#include "engine/PerRun.h"

std::string Device::UniqueId() {
    const std::string path = AppFolders::Persistent() + "/device";
    std::string id = ReadFile(path);
    if (id.empty()) {
        id = Crypto::ToHex(Crypto::RandomBytes(16));
        // Goes from back to front, so that a dash doesn't shift the places still to come:
        // 8-4-4-4-12 digits.
        for (const size_t place : {20, 16, 12, 8}) id.insert(place, "-");
        WriteFile(path, id);
    }
    return id;
}

static PerRun<Device::Reachability> reachability{Device::Reachability::LocalNetwork};
Device::Reachability Device::NetworkReachability() { return *reachability; }
void Device::SetNetworkReachability(Reachability changed) { *reachability = changed; }
