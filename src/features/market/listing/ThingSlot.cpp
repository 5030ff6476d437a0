/*
 * Puts a slot at the origin of `place`, and takes a new one only while the vector is empty.
 */
#include "features/market/listing/ThingSlot.h"

#include "ground/ui/widgets/lists/SlotGrid.h"
#include "ground/ui/widgets/slots/CommonSlot.h"

void ShowThing(std::vector<Ref<CommonSlot>>& slot, Ref<SceneObject> place, std::shared_ptr<ISlotShowableData> thing) {
    if (slot.empty()) slot = {TakeCommonSlot()};
    slot[0]->SetParent(place);
    slot[0]->Object().SetLocalPosition({});
    slot[0]->Init(std::move(thing));
}
