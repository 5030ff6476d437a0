/*
 * Looks up the option behind an item's socket, with its text for the socket's Accumulation, and
 * decides by base type which items a puzzle group suits.
 */
#include "features/items/improve/puzzle/Sockets.h"

#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "user/items/UserItemData.h"

SocketOption::SocketOption(const UserItemData& item, int socket) {
    const PuzzleData* group = ItemDataManager::Instance()->PuzzleData.Find(item.m_PuzzleGroupId());
    // Without a group, option stays null and both texts stay empty, so Line gives "[] []".
    option = group ? BuffDataManager::Instance()->GetOptionData(group->OptionInfos.at(socket).OptionIndex) : nullptr;
    if (option) option->GetOptionStr(item.PuzzleEnchantInfos.at(socket).Accumulation, name, value);
}

bool IsPuzzleTypeMatched(const UserItemData& item, const PuzzleData& group) {
    using enum ItemBaseType;
    const ItemGameData* data = item.m_Data;
    if (!data) return false;
    const ItemBaseType type = data->m_eItemBaseType;
    switch (group.PuzzleType()) {
    case ePuzzleType::WEAPON: return data->IsWeapon() && type != PET_EQUIP_ITEM;
    // Shields and assist equipment are refused even where IsArmor accepts them.
    case ePuzzleType::EQUIP: return data->IsArmor() && type != SHIELD && type != ASSIST_EQUIP;
    case ePuzzleType::ACCESSORY: return data->IsAccessory();
    default: return false;
    }
}
