#include "devtools/animation/CallCrossFade.h"

#include "ground/core/Debugs.h"

COMPONENT(CallCrossFade);

void CallCrossFade::CrossFadeStart() {
    Debugs::Log("CrossFade!");
    const auto parent = Object().Parent();
    if (!parent) return;
    for (const auto& each : parent->GetAll<Component>())
        if (auto* listener = dynamic_cast<CrossFadeListener*>(each.Get())) listener->CrossFadeBegin();
}
