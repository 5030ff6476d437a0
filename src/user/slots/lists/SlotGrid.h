#pragma once
#include "engine/Ref.h"
#include "engine/Vector.h"

#include <functional>
#include <vector>

class CommonSlot;
class Kit2dUIScrollableArea;
class SceneObject;

/// A common slot from the pool.
Ref<CommonSlot> TakeCommonSlot();
/// The one slot of a row or popup, which it takes the first time. Give it back with ReleaseSlot.
CommonSlot& SlotIn(Ref<CommonSlot>& slot, Ref<SceneObject> place);
/// Fills an area anew, five slots a line. `make` takes them from the pool, which hands out the old ones first.
/// Slots fill their cell; a cell of no size is as large as its slot.
void RefillSlotGrid(Kit2dUIScrollableArea& scroll, std::vector<Ref<CommonSlot>>& slots, int count, Vector2 cell,
                    const std::function<Ref<CommonSlot>(int index)>& make);
/// The same for an area that places its children itself (Kit/Grid).
void RefillSlots(Kit2dUIScrollableArea& area, std::vector<Ref<CommonSlot>>& slots, int count,
                 const std::function<void(CommonSlot&, int index)>& fill);
/// Hands them back, unless the pool has gone first.
void ReleaseSlots(std::vector<Ref<CommonSlot>>& slots);
void ReleaseSlot(Ref<CommonSlot>& slot);
