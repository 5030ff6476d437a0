#pragma once
#include "engine/Format.h"
#include "engine/Listeners.h"
#include "engine/Scene.h"
#include "game/effects/EffectManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/core/time/GlobalDispatchTimer.h"
#include "ground/core/time/TimeScheduler.h"

/// Counts what the game may fail to clean up.
struct Leftovers {
    static constexpr const char* names[] = {"objects", "routines", "timer jobs", "listeners"};
    using Counts = std::array<double, std::size(names)>;
    Counts counts;

    static Leftovers Now() {
        return {{Objects(),
                 static_cast<double>(Scene::RoutineCount() + CoroutineManager::Instance()->Count()),
                 static_cast<double>(GlobalDispatchTimer::Instance()->Count() + TimeScheduler::Instance()->Count()),
                 static_cast<double>(HandlerCount() + SubscriberCount())}};
    }
    /// Leaves out unused objects in the effect pools, which grow until the busiest moment.
    static double Objects() {
        const SceneObject& effects = EffectManager::Instance()->Object();
        const auto isSpare = [&](const auto& each) { return !each->ActiveInScene() && each->IsBelow(effects); };
        const auto all = Scene::All(true);
        return static_cast<double>(std::ssize(all) - std::ranges::count_if(all, isSpare));
    }
    /// Keeps the lower counts, to leave out short-lived objects.
    void TakeLeast(const Leftovers& other) {
        for (size_t i = 0; i < counts.size(); i++) counts[i] = std::min(counts[i], other.counts[i]);
    }
    /// Lists the counts that have grown by more than `slack`; empty if none has.
    std::string GrownSince(const Leftovers& before, const Counts& slack = {}) const {
        std::string grown;
        for (size_t i = 0; i < counts.size(); i++)
            if (counts[i] > before.counts[i] + slack[i])
                grown += Format("{0} grow from {1} to {2}; ", names[i], before.counts[i], counts[i]);
        return grown;
    }
};
