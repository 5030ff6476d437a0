#pragma once
#include "engine/Ref.h"
#include "engine/Vector.h"

#include <functional>
#include <vector>

class CommonSlot;
class Kit2dUIScrollableArea;
class SceneObject;

/// Takes a common slot from the pool.
Ref<CommonSlot> TakeCommonSlot();
/// Returns a slot for a row or popup that needs just one. The first call takes it from the pool. Return it with
/// ReleaseSlot.
CommonSlot& SlotIn(Ref<CommonSlot>& slot, Ref<SceneObject> place);
/// Refills an area with rows of five slots. `make` takes them from the pool, which reuses the old ones first. Slots are
/// scaled to `cell`; if that is zero, they keep their size.
void RefillSlotGrid(Kit2dUIScrollableArea& scroll, std::vector<Ref<CommonSlot>>& slots, int count, Vector2 cell,
                    const std::function<Ref<CommonSlot>(int index)>& make);
/// Like RefillSlotGrid, but for an area that arranges its children itself (Kit/Grid).
void RefillSlots(Kit2dUIScrollableArea& area, std::vector<Ref<CommonSlot>>& slots, int count,
                 const std::function<void(CommonSlot&, int index)>& fill);
/// Returns the slots to the pool, unless the pool has already been destroyed.
void ReleaseSlots(std::vector<Ref<CommonSlot>>& slots);
void ReleaseSlot(Ref<CommonSlot>& slot);
