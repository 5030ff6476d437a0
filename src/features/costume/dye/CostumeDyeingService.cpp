/*
 * Asks the server to dye one item and applies the reply to the data held here. The reply's handler
 * uses up one dye and writes the new colour into the costume's count, then sets an equipped
 * costume again.
 */
#include "features/costume/dye/CostumeDyeingService.h"

#include "ground/net/Protocol.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"

/// A costume's colour is stored in its count, after the serial number and the item id.
static int16_t ColorIn(const GSObject& dyedItem) {
    ByteArray record(dyedItem.GetByteArray("0")->Bytes);
    // Reads run in order, so these two values have to be consumed to reach the colour.
    record.ReadLong();
    record.ReadInt();
    return record.ReadShort();
}

bool CostumeDyeingService::RequestToDyeItem(RequestGuard& guard, std::shared_ptr<UserItemData> dyeItem,
                                            std::shared_ptr<UserItemData> itemToDye, Answered answered) {
    const auto take = [=](const Record& reply) {
        const int16_t color = ColorIn(*reply->GetGSObject("2"));
        dyeItem->ItemConsumer->ForcedUse(1);
        itemToDye->m_nItemCount = color;
        if (itemToDye->IsEquipped()) OwnData().SetEquipment(itemToDye);
    };
    return guard.Ask(Protocol::REQUEST_USE_ITEM, Keys({{"1", dyeItem->m_nNo}, {"2", itemToDye->m_nNo}}), take,
                     std::move(answered));
}
