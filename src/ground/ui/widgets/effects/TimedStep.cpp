#include "ground/ui/widgets/effects/TimedStep.h"

Routine TimedStep(float seconds, std::function<float()> timeStep, std::function<void(float)> apply, float elapsed) {
    for (; elapsed < seconds; elapsed += timeStep()) {
        apply(elapsed / seconds);
        co_yield nullptr;
    }
}
