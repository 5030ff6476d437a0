#include "ground/core/util/CommonUtilRoutines.h"

#include "engine/Clock.h"
#include "ground/core/time/YieldInstructionCache.h"
#include "ground/core/util/CustomUtils.h"

namespace CommonUtil {

static float Since(double start) { return static_cast<float>(Clock::RealTime() - start); }

Routine ExecuteAfterTime(float seconds, std::function<void()> action) {
    co_yield YieldInstructionCache::WaitForSeconds(seconds);
    CustomUtils::Execute(action);
}

Routine ExecuteContinueTime(float seconds, std::function<void()> action) {
    for (const double start = Clock::RealTime(); Since(start) <= seconds; co_yield nullptr)
        CustomUtils::Execute(action);
}

Routine CheckConditionLimitTime(float limitSeconds, std::function<bool()> condition, std::function<void()> onTimeout) {
    for (const double start = Clock::RealTime(); Since(start) <= limitSeconds; co_yield nullptr)
        if (condition()) co_return;
    CustomUtils::Execute(onTimeout);
}

} // namespace CommonUtil
