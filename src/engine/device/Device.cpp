/*
 * Keeps a random id for the device and passes links and vibration on to functions that can be set.
 * The id lives in `uniqueId` during the run and in a file between runs.
 */
#include "engine/device/Device.h"

#include "engine/Crypto.h"
#include "engine/Engine.h"
#include "engine/Log.h"
#include "engine/PerRun.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "engine/device/KeepsUniqueId.h"

#include <SDL_error.h>
#include <SDL_misc.h>

static PerRun<std::string> uniqueId;

bool Device::KeepsUniqueId() {
    const std::string path = AppFolders::Persistent() + "/device";
    const std::string kept = ReadFile(path);
    // True only on the first call of a run, so the handler for suspending is added once; it tries
    // again to save the id.
    if (uniqueId->empty()) {
        *uniqueId = kept.empty() ? Crypto::ToHex(Crypto::RandomBytes(16)) : kept;
        Engine::OnSuspend().Add(nullptr, [] { KeepsUniqueId(); });
    }
    // Writes only if the file differs, for example after it was deleted.
    return kept == *uniqueId || WriteFile(path, *uniqueId);
}

std::string Device::UniqueId() {
    // The result is ignored, as the id holds for this run even if it can't be saved.
    KeepsUniqueId();
    return *uniqueId;
}

static PerRun<std::function<void(const std::string&)>> urlOpener;
void Device::SetUrlOpener(std::function<void(const std::string&)> opener) { *urlOpener = std::move(opener); }

void Device::OpenUrl(const std::string& url) {
    // An opener that was set replaces SDL entirely.
    if (*urlOpener) return (*urlOpener)(url);
    if (SDL_OpenURL(url.c_str()) != 0) PlatformLog::Warning("can't open " + url + ": " + SDL_GetError());
}

static PerRun<std::function<void()>> vibrator;
void Device::SetVibrator(std::function<void()> pulse) { *vibrator = std::move(pulse); }

void Device::Vibrate() {
    if (*vibrator) (*vibrator)();
}

static PerRun<Device::Reachability> reachability{Device::Reachability::LocalNetwork};
Device::Reachability Device::NetworkReachability() { return *reachability; }
void Device::SetNetworkReachability(Reachability changed) { *reachability = changed; }
