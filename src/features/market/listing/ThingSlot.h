#pragma once
#include "engine/SceneObject.h"
#include "ground/ui/widgets/slots/ISlotShowableData.h"

class CommonSlot;

/// Shows a thing in the one common slot of a popup or row, which takes it from the pool the first time. Give it back
/// with ReleaseSlots.
void ShowThing(std::vector<Ref<CommonSlot>>& slot, Ref<SceneObject> place, std::shared_ptr<ISlotShowableData> thing);
