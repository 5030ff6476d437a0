/*
 * Loads a request's files in two steps: Decode prepares them on a worker if their kind allows it,
 * then Finish, run through Engine::Post, gives them to the bundle, collects the assets and calls
 * the listeners. The posted functions hold copies of the request and thus share its State, so
 * loading goes on if the caller drops its own. Requests beyond `mostAtOnce` wait in order of
 * arrival.
 */
#include "engine/bundles/LoadRequest.h"

#include "engine/Engine.h"
#include "engine/Log.h"
#include "engine/PerRun.h"
#include "engine/Workers.h"
#include "engine/bundles/AssetBundle.h"

#include <deque>

struct LoadRequest::State {
    std::shared_ptr<AssetBundle> bundle;
    std::shared_ptr<const FileSet> files; // the worker's own reference, as the bundle may be unloaded
    const ResourceKind& kind;
    std::vector<size_t> places;
    std::vector<std::pair<size_t, Resources::Loaded>> decoded; // only used by the worker until it has finished
    std::vector<Resources::Loaded> assets;
    std::vector<std::function<void(const LoadRequest&)>> listeners;
    bool done = false;
};

namespace {

// Normal is 2, so three requests can be decoded at once by default.
PerRun<int> mostAtOnce{1 + static_cast<int>(ThreadPriority::Normal)}, running;
PerRun<std::deque<std::function<void()>>> waiting;

void StartWaiting() {
    for (; *running < *mostAtOnce && !waiting->empty(); waiting->pop_front(), ++*running)
        Workers::Run(std::move(waiting->front()));
}

} // namespace

// Waiting requests notice a higher limit only when another request is queued or one finishes
// decoding.
void LoadRequest::SetPriority(Priority priority) { *mostAtOnce = 1 + static_cast<int>(priority); }

LoadRequest::LoadRequest(std::shared_ptr<AssetBundle> bundle, const ResourceKind& kind, std::vector<size_t> places)
    : state(new State{bundle, bundle->files, kind, std::move(places)}) {
    if (kind.loadsOnWorker)
        for (const size_t place : state->places)
            if (!bundle->Holds(place, kind)) state->decoded.push_back({place, nullptr});
    if (state->decoded.empty()) {
        // Posted even if there is nothing to decode, so the caller can add listeners first.
        Engine::Post([self = *this] { self.Finish(); });
        return;
    }
    waiting->push_back([self = *this] { self.Decode(); });
    StartWaiting();
}

void LoadRequest::Decode() const {
    for (auto& [place, made] : state->decoded) try {
            made = state->kind.load(state->bundle->FileAt(*state->files, place));
        } catch (...) { // Finish tries again and logs the error
        }
    Engine::Post([self = *this] {
        // `running` is changed here and not on the worker, as it has no lock.
        --*running;
        StartWaiting();
        self.Finish();
    });
}

void LoadRequest::Finish() const {
    // Decoded resources are handed over before LoadAt asks for the same places. Those that failed
    // are still null and are left to LoadAt.
    for (auto& [place, made] : std::exchange(state->decoded, {}))
        if (made) state->bundle->Take(place, state->kind, std::move(made));
    // Keeps the order of `places` but leaves out what didn't load, so `assets` can be shorter.
    for (const size_t place : state->places)
        if (auto asset = state->bundle->LoadAt(place, state->kind)) state->assets.push_back(std::move(asset));
    state->files = nullptr;
    state->done = true;
    // `done` is already true, so a listener that calls Then is served at once. Emptying the list
    // also frees listeners that hold a copy of this request, which would otherwise keep its State
    // alive.
    for (const auto& listener : std::exchange(state->listeners, {})) try {
            listener(*this);
        } catch (...) {
            PlatformLog::CurrentException("after a load");
        }
}

bool LoadRequest::IsDone() const { return !state || state->done; }
bool LoadRequest::Is(const ResourceKind& kind) const { return state && state->kind.name == kind.name; }

void LoadRequest::Then(const Mortal* owner, std::function<void(const LoadRequest&)> done) const {
    if (IsDone()) done(*this);
    else state->listeners.push_back(Bound(owner, std::move(done)));
}

std::vector<Resources::Loaded> LoadRequest::All() const {
    return state && !state->bundle->discarded ? state->assets : std::vector<Resources::Loaded>();
}

Resources::Loaded LoadRequest::First() const {
    const auto all = All();
    return all.empty() ? nullptr : all.front();
}
