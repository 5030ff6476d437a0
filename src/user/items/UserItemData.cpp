/*
 * Holds one item and derives its table row, option rows, enchant level and consumer from the raw
 * values. Server records and copies of other items both pass through Take, which stores the values
 * and ends with Init to rebuild what depends on them. Code that changes a raw value elsewhere must
 * refresh the derived ones itself, as SetItemExp does. The lock state is separate: it is stored on
 * the device and loaded when first asked for.
 */
#include "user/items/UserItemData.h"

#include "ground/core/Debugs.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/CommonUtilItems.h"
#include "user/items/ItemConsumer.h"
#include "user/items/ItemRecord.h"
#include "user/saved/PlayerPrefsManager.h"

UserItemData::UserItemData(const std::shared_ptr<GSObject>& obj) { Take(ItemRecord::FromPacked(obj)); }
void UserItemData::SetUserItemData(const std::shared_ptr<GSObject>& gsObj) { Take(ItemRecord::FromKeyed(gsObj)); }
UserItemData::UserItemData(const UserItemData& data, int newItemID) { Overwrite(data, newItemID); }

// For an item known only by its table row. With null data Init is skipped, so no consumer is made.
UserItemData::UserItemData(const ItemGameData* data) : m_Data(data), itemId(data ? data->m_nId : 0) {
    if (data) Init();
}

void UserItemData::Overwrite(const UserItemData& data, int newItemID) {
    // Must come before Take, which replaces the count: going from 5 pieces to 8 gives an Increase
    // of 3.
    Increase = data.Pieces() - Pieces();
    locked = data.locked;
    Take({.serial = data.m_nNo,
          .id = newItemID,
          .count = data.m_nItemCount,
          .exp = data.itemExp,
          .puzzleGroupId = data.puzzleGroupId,
          .position = data.m_eItemEquipPos,
          .options = data.m_BasicOptionDataList,
          .sockets = data.PuzzleEnchantInfos,
          .grindingCount = data.m_nGrindingCount,
          .usedDurability = data.m_nGrinding_Durability,
          .tradable = data.tradable});
}

void UserItemData::Take(const ItemRecord& record) {
    m_nNo = record.serial;
    // Early, because the table row it selects is needed further down, for example by
    // UpdateExpPercent.
    SetItemId(record.id);
    m_nItemCount = record.count;
    // A costume that isn't worn arrives as INVEN and is moved to the costume bag. Copies made by
    // Overwrite already have COS_INVEN and pass unchanged.
    m_eItemEquipPos = record.position == ITEM_POS::INVEN && IsCostume() ? ITEM_POS::COS_INVEN : record.position;
    m_BasicOptionDataList = record.options;
    SetPuzzleGroupId(record.puzzleGroupId);
    if (UsesSocketEnchant()) PuzzleEnchantInfos = record.sockets;
    m_nGrindingCount = record.grindingCount;
    m_nGrinding_Durability = record.usedDurability;
    tradable = record.tradable;
    itemExp = record.exp;
    UpdateExpPercent();
    Init();
}

void UserItemData::Init() {
    // Init runs again on the same object after each update, so the sums must start from 0.
    m_nValidOptionCount = m_nLevelReduction = 0;
    for (BasicOptionData& line : m_BasicOptionDataList) {
        if (!line.IsValidOption()) {
            // Cleared in place, so the other lines keep the index that GetSpecificOptionString
            // takes.
            line = {};
            continue;
        }
        m_nValidOptionCount++;
        // Records come without the table row, so it is looked up here for each valid line.
        line.option = BuffDataManager::Instance()->GetOptionData(line.m_nOptionIndex);
        if (line.m_optionType() == OptionType::PUT_LMT_LV) m_nLevelReduction += line.m_nOptionValueInt();
    }
    UpdateEnchantCount();
    InitConsumeType();
}

// Each call replaces the consumer, so a target, option or text set on the old one isn't carried
// over. A use that is waiting for its reply keeps the old consumer alive by itself.
void UserItemData::InitConsumeType() {
    ItemConsumer = MakeItemConsumer(m_Data);
    ItemConsumer->Init(this);
}

void UserItemData::SetItemId(int id) {
    // The table is searched only if the id differs from the current one.
    if (std::exchange(itemId, id) != id) m_Data = ItemDataManager::Instance()->GetItemData(id);
}

bool UserItemData::canTrade() const {
    // For countable items the table decides; others carry their own flag from the server. Group 0
    // rules out trading for both.
    return m_Data && m_Data->m_group_id != 0 && (IsCountable() ? m_Data->isTradable : tradable != 0);
}

// Level 30 with a reduction of 5 gives 25. A reduction larger than the level still leaves 1, while
// 0 means there is no table row.
int UserItemData::m_nEquipableLevel() const { return m_Data ? std::max(1, m_Data->m_nLevel - m_nLevelReduction) : 0; }

void UserItemData::Remove() {
    m_bRemoved = true; // first, as this item may be destroyed with its list entry
    if (const auto character = FindOwnData()) character->CharItemInfo.RemoveUserItemData(m_nNo);
}

std::optional<bool> UserItemData::isLocked() const {
    // Without the player's own data nothing is stored, so the result stays empty and the next call
    // tries again. Once loaded, the list isn't read again for this item.
    if (!locked.has_value() && FindOwnData())
        locked = std::ranges::count(CharacterItemInfo::LockUpItemList(), m_nNo) > 0;
    return locked;
}

void UserItemData::SetLocked(std::optional<bool> value) {
    // Comparing with isLocked loads the saved state first, so the list on the device is written
    // only for a real change.
    if (value == isLocked()) return;
    if (value == true) PlayerPrefsManager::AddLockUpItem(PlayerPrefsManager::LockedItems, m_nNo);
    if (value == false) PlayerPrefsManager::RemoveLockUpItem(PlayerPrefsManager::LockedItems, m_nNo);
    // An empty value matches neither line above: it leaves the saved list alone and makes the next
    // isLocked read it again.
    locked = value;
}

bool UserItemData::HasChangableOption() const {
    return std::ranges::any_of(m_BasicOptionDataList, [](const BasicOptionData& line) {
        return line.option && line.option->timeLimitType == TimeLimit::None;
    });
}

std::string UserItemData::GetOptionString() const {
    std::string lines;
    for (const BasicOptionData& line : m_BasicOptionDataList)
        if (line.IsValidOption()) lines += (lines.empty() ? "" : "\n") + line.m_strOption();
    return lines;
}

std::string UserItemData::GetSpecificOptionString(int index) const {
    return index >= 0 && index < D_MAX_OPTION ? m_BasicOptionDataList[index].m_strOption() : "";
}

void UserItemData::SetItemExp(int16_t nExp) {
    itemExp = nExp;
    UpdateExpPercent();
    UpdateEnchantCount();
}

int UserItemData::GetEnchantCount(const UserItemData* data) {
    if (!data || !data->m_Data) return Debugs::LogError("해당 Data는 NULL입니다!"), 0;
    const int demand = data->m_Data->m_nUpgradeDemandExp;
    // With 100 exp per level, 250 exp is level 2, up to MaxEnchantCount. A demand of 0 means no
    // enchanting and must not reach the division.
    return demand == 0 ? 0 : std::min(data->m_nItemExp() / demand, MaxEnchantCount);
}

void UserItemData::UpdateEnchantCount() { m_nEnchantCount = GetEnchantCount(this); }

void UserItemData::UpdateExpPercent() {
    // A stored level at the maximum, a missing row or a demand of 0 all give an empty bar.
    // Otherwise it is the share of the next level: 250 exp with a demand of 100 gives 0.5.
    const int demand = m_Data && m_nEnchantCount < MaxEnchantCount ? m_Data->m_nUpgradeDemandExp : 0;
    m_fExpPercent = demand == 0 ? 0 : static_cast<float>(itemExp % demand) / static_cast<float>(demand);
}

bool UserItemData::IsMaterialRequiredUpgrade() const {
    return m_Data && m_Data->m_nItemUpgradeId != 0 && m_Data->m_nItemUpgradeConsumeId != 0;
}

// The recipe is found by the consume id, not the id of the upgraded item. The list is empty for
// anything but equipment, without an upgrade, or without a recipe; columns with item id 0 are
// unused and skipped.
std::vector<std::pair<const ItemGameData*, int>> UserItemData::GetUpgradeMaterialList() const {
    std::vector<std::pair<const ItemGameData*, int>> materials;
    if (!IsEquipment() || !IsMaterialRequiredUpgrade()) return materials;
    if (const auto recipe = MakeDataManager::Instance()->GetMakeDataToUpgrade(m_Data->m_nItemUpgradeConsumeId))
        for (const auto& column : recipe->GetMatColumnInfoEnumerator())
            if (column.itemID != 0)
                materials.emplace_back(ItemDataManager::Instance()->GetItemData(column.itemID), column.size);
    return materials;
}

bool UserItemData::CanGrinding() const {
    const auto contents = CustomConfig::ContentsActivationSetting();
    // Applies only if the configuration is loaded and blocks grinding for items that
    // CanDestroyGrinding reports.
    if (contents && contents->BlockZeroDurGrinding() && CanDestroyGrinding()) return false;
    return IsEquipment() && m_bShowGrindingInfo() && m_nGrindingCount < m_Data->m_nGrindingMaxCount;
}

/// Don't simplify this: the order and the float rounding matter. Otherwise 90 at level 3 would become 116, not 117.
static float Improved(const ItemGameData* data, int ItemGameData::*ofWeapon, int enchant, int grinding) {
    if (!data) return 0;
    // Weapons use the column the caller names. Anything else has one value, so GetMinValue,
    // GetMaxValue and GetAverValue agree for it.
    const float base = static_cast<float>(data->IsWeapon() ? data->*ofWeapon : data->m_nMinValue);
    // For 90 at level 3 this is 3 times 9, so 27 is added. Two grindings of 5 each would then
    // raise 117 to 127.
    const float enchanted = static_cast<float>(enchant) * (base * UserItemData::m_Enchant_Add_Percent);
    return base + (enchanted + static_cast<float>(grinding * data->m_nGrindingAdd));
}

// The levels are arguments, so this and the two functions below also work for levels that an item
// hasn't reached.
float UserItemData::GetMinValue(const ItemGameData* data, int nEnchantCount, int nGrindingCount) {
    return Improved(data, &ItemGameData::m_nMinValue, nEnchantCount, nGrindingCount);
}
float UserItemData::GetMaxValue(const ItemGameData* data, int nEnchantCount, int nGrindingCount) {
    return Improved(data, &ItemGameData::m_nMaxValue, nEnchantCount, nGrindingCount);
}
float UserItemData::GetAverValue(const ItemGameData* data, int nEnchantCount, int nGrindingCount) {
    return Improved(data, &ItemGameData::m_nAverValue, nEnchantCount, nGrindingCount);
}

std::string UserItemData::m_strAbilityName() const {
    return m_Data ? CommonUtil::GetAblilityName(m_Data->m_eItemType()) : "";
}

void UserItemData::SetPuzzleGroupId(int16_t groupId) {
    puzzleGroupId = groupId;
    // With socket enchanting the options come from PuzzleEnchantInfos, and m_Puzzle is left as it
    // is.
    if (!UsesSocketEnchant()) SetPuzzle();
}

void UserItemData::SetPuzzle() {
    // Group 0 is an empty socket and clears the piece.
    m_Puzzle = puzzleGroupId ? ItemDataManager::Instance()->GetPuzzleItemByPuzzleIndex(puzzleGroupId) : nullptr;
}

void UserItemData::UpdatePuzzleInfo(int index, int level, int value) {
    // An index outside the sockets is ignored.
    if (index >= 0 && index < std::ssize(PuzzleEnchantInfos)) PuzzleEnchantInfos[index] = {level, value};
}

std::string UserItemData::ToString() const {
    std::string text =
        Format(" item_no:{0} item_id:{1} size:{2} item_pos:{3}", m_nNo, itemId, m_nItemCount, m_nItemPos());
    // Options are numbered from 1 here, the sockets below from 0.
    for (int slot = 0; const BasicOptionData& line : m_BasicOptionDataList)
        text += Format(" option_index{0}:{1} value{0}:{2}", ++slot, line.m_nOptionIndex, line.m_nValue);
    text += Format(" item_exppoint:{0} puzzle:{1}", itemExp, puzzleGroupId);
    for (int i = 0; const PuzzleEnchantInfo& info : PuzzleEnchantInfos) text += Format("  -{0}: {1}", i++, info);
    return text;
}
