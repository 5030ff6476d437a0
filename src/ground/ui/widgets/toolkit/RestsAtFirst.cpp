/*
 * Disables the touch item of its object whenever it is enabled itself, and enables the item again
 * when the countdown in OnFrame runs out.
 */
#include "ground/ui/widgets/toolkit/RestsAtFirst.h"

#include "engine/SceneObject.h"
#include "engine/SeenTime.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(RestsAtFirst);

void RestsAtFirst::OnEnable() {
    left = 0.5f;
    Object().Get<Kit2dUIItem>()->SetEnabled(false);
}

void RestsAtFirst::OnFrame() {
    // After the countdown this leaves the item alone, so other code can disable it.
    if (left <= 0) return;
    left -= SeenSeconds();
    if (left <= 0) Object().Get<Kit2dUIItem>()->SetEnabled(true);
}
