#include "game/character/model/animation/AnimationTrigger.h"

#include "engine/Fields.h"
#include "engine/models/Animation.h"

COMPONENT(AnimationTrigger);

void AnimationTrigger::NameFields(Fields& f) { f("playIndex", playIndex); }

void AnimationTrigger::OnStart() {
    animation = Object().Get<Animation>();
    if (!animation) return;
    for (const auto& state : animation->States()) animationList.push_back(state->name);
}

void AnimationTrigger::OnFrame() {
    const auto index = static_cast<size_t>(playIndex);
    if (animation && index < animationList.size()) animation->Play(animationList[index]);
}
