/*
 * Handles an item as one of the goods a character receives: logging it, adding it, sorting it and
 * announcing it. OnGain works out how many pieces came in before it hands the item to the
 * character, and ReplaceGainedItem can then turn the item's count into that number. The methods
 * that return Goods return this same item, not a copy.
 */
#include "user/items/UserItemData.h"

#include "ground/data/tables/sets/NotificationType.h"
#include "user/badges/InducingObject.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/requests/ShowsOfDraws.h"

std::string UserItemData::GetLog() const {
    return Format("[ReceiveGoods - {0}]\tId {1}\tName {2}\tCount {3}\tIncrease {4}", GetOrvaneGoodsType(),
                  m_Data ? TextOf(m_Data->m_nId) : "NULL ", m_Data ? GetName() : "NULL ", m_nItemCount, Increase);
}

void UserItemData::OnGain(bool isNew) {
    const auto character = FindOwnData();
    if (!character) return;
    const auto owned = character->CharItemInfo.GetUserItemByTempKey(m_nNo);
    // Has to come before GainProcess, while the old count can still be read: 10 pieces now and 7
    // owned give 3.
    gainedItemCount = Pieces() - (owned ? owned->Pieces() : 0);
    m_bNew = isNew;
    character->CharItemInfo.GainProcess(std::static_pointer_cast<UserItemData>(shared_from_this()), isNew);
    InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::ITEM);
}

int UserItemData::CompareTo(const IOrvaneGoods* other) const {
    const auto item = dynamic_cast<const UserItemData*>(other);
    if (!item) return 0;
    const auto place = [](const UserItemData& of) {
        const ItemGameData* data = of.m_Data;
        // Tuples compare from left to right, and false sorts before true. The grade is negated, so
        // grade 5 (-5) comes before grade 3 (-3).
        return std::tuple(!data, data && data->m_bIsSoul, data ? -data->m_nItemGrade : 0, of.m_nNo);
    };
    return (place(*this) > place(*item)) - (place(*this) < place(*item));
}

Goods UserItemData::ShowBottomNotification(bool forced) {
    constexpr float seconds = 5;
    AddNotice({forced ? NotificationType::ITEM_FORCE : NotificationType::ITEM, itemId, seconds});
    return shared_from_this();
}

Goods UserItemData::CreateGachaEffect() {
    CreateItemGachaUI({itemId}, 0, {canTrade()}, {});
    return shared_from_this();
}

Goods UserItemData::SetNewIcon(bool showNewIcon) {
    m_bNew = showNewIcon;
    return shared_from_this();
}

Goods UserItemData::ReplaceGainedItem() {
    // Needs OnGain first, as gainedItemCount starts at 0. The clamp turns 40000 into 32767 instead
    // of letting it wrap.
    if (!IsCostume()) m_nItemCount = static_cast<int16_t>(std::clamp(gainedItemCount, 0, 32767));
    return shared_from_this();
}
