/*
 * Wraps the slot data of a recipe's material: a kind of item, an owned item, or nothing. The
 * constructors choose it once, and Inner() then answers the forwarded getters.
 */
#include "user/slots/MaterialSlotViewStrategy.h"

#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/items/UserItemData.h"
#include "user/slots/ItemSlotShowableData.h"
#include "user/slots/UserItemSlot.h"

MaterialSlotViewStrategy::MaterialSlotViewStrategy(MakeData::MaterialInfo materialInfo, std::any userCustomValue)
    : UserCustomValue(std::move(userCustomValue)), MaterialInfo(std::move(materialInfo)) {
    // Reads the id through the member, as the parameter has already been moved from. A group has
    // no single item to look up.
    if (!MaterialInfo.IsGroup)
        slotShowableData = ItemSlotShowableData::GetSlotData(ItemDataManager::Instance()->GetItemData(ItemID()));
}

MaterialSlotViewStrategy::MaterialSlotViewStrategy(MakeData::MaterialInfo materialInfo,
                                                   std::shared_ptr<UserItemData> userItem, std::any userCustomValue)
    : UserCustomValue(std::move(userCustomValue)), MaterialInfo(std::move(materialInfo)) {
    if (userItem && userItem->m_Data) slotShowableData = std::make_shared<UserItemSlot>(userItem);
}

const ISlotShowableData& MaterialSlotViewStrategy::Inner() const {
    // Stands in when there is no wrapped data, so the forwarding getters need no null check.
    static const ISlotShowableData nothing;
    return slotShowableData ? *slotShowableData : nothing;
}

ISlotShowableData::Icon<int> MaterialSlotViewStrategy::GetIconStyle() const {
    // Only a group without wrapped data uses groupImageID.
    if (slotShowableData || !MaterialInfo.IsGroup) return Inner().GetIconStyle();
    return {OrvaneUIManager::Instance()->CraftPoolCollectionData(), MaterialInfo.groupImageID};
}
