#include "game/character/model/animation/AnimationHit.h"

COMPONENT(AnimationHit);

void AnimationHit::OnAnimationEvent(const AnimationEvent& event) {
#define ROW(name, signal) if (event.functionName == #name) return signal();
    ANIMATION_EVENTS(ROW)
#undef ROW
}
