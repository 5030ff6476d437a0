/*
 * Makes each kind of wait on first use and hands out the same object afterwards.
 */
#include "core/YieldInstructionCache.h"

#include <unordered_map>

namespace YieldInstructionCache {

using enum RoutineWait::Until;

const Yield& WaitForEndOfFrame() {
    static const Yield wait = std::make_shared<RoutineWait>(RoutineWait{EndOfFrame});
    return wait;
}

const Yield& WaitForFixedUpdate() {
    static const Yield wait = std::make_shared<RoutineWait>(RoutineWait{FixedStep});
    return wait;
}

const Yield& WaitForSeconds(float seconds) {
    static std::unordered_map<float, Yield> timeInterval;
    // The reference stays valid while the map grows, since unordered_map does not move its
    // elements. Each different length adds an entry that is kept.
    Yield& wait = timeInterval[seconds];
    if (!wait) wait = std::make_shared<RoutineWait>(RoutineWait{Seconds, seconds});
    return wait;
}

}  // namespace YieldInstructionCache
