#include "ground/ui/widgets/toolkit/RestsAtFirst.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(RestsAtFirst);

void RestsAtFirst::OnEnable() {
    left = 0.5f;
    Object().Get<Kit2dUIItem>()->SetEnabled(false);
}

void RestsAtFirst::OnFrame() {
    if (left <= 0) return;
    left -= std::min(Clock::UnscaledDeltaTime(), 0.1f); // while the window takes long to open, nobody sees it
    if (left <= 0) Object().Get<Kit2dUIItem>()->SetEnabled(true);
}
