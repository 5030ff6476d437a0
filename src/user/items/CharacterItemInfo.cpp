/*
 * Keeps a character's items in two structures: `userItemList` in the order they were added, and
 * `bySerial`, which finds the first item with a serial number. Append, Erase, Reindex and Clear
 * keep the two in step, so changes to the list should go through them. GainProcess updates a known
 * stack or appends an item, and the overloads of RemoveUserItemData lead to Erase when nothing is
 * left. The items are shared objects, so a change to one is seen by everyone who holds it.
 * Callbacks are raised after the data has changed.
 */
#include "user/items/CharacterItemInfo.h"

#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/character/CountedDeeds.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"
#include "user/saved/PlayerPrefsManager.h"

using Item = CharacterItemInfo::Item;
using Items = CharacterItemInfo::Items;

namespace {

// Gives null if nothing matches. Entries are dereferenced unchecked, so the list must not contain
// null.
Item FirstItem(const Items& items, auto matches) {
    const auto found = std::ranges::find_if(items, [&](const Item& item) { return matches(*item); });
    return found == items.end() ? nullptr : *found;
}

Items All(const Items& items, auto matches) {
    Items found;
    for (const Item& item : items)
        if (matches(*item)) found.push_back(item);
    return found;
}

int CountOf(const Items& stacks) {
    int count = 0;
    for (const Item& stack : stacks) count += stack->Pieces();
    return count;
}

void PutInBag(UserItemData& item) { item.m_eItemEquipPos = item.IsCostume() ? ITEM_POS::COS_INVEN : ITEM_POS::INVEN; }
void Play(E_SOUND_PLAY_CONDITION sound) { SoundManager::Instance()->PlayUISE(sound, E_AUDIO_CLIP_GROUP::UI); }

} // namespace

CharacterItemInfo::CharacterItemInfo(UserCharacterData& ucd) : ucd(ucd) {}

// Compares pointers: a different object with the same serial number isn't held.
bool CharacterItemInfo::Holds(const Item& item) const { return std::ranges::count(userItemList, item) > 0; }

// `emplace` leaves an existing entry alone, so with duplicate serial numbers the earlier item
// stays the one that is found.
void CharacterItemInfo::Append(Item item) {
    bySerial.emplace(item->m_nNo, item);
    userItemList.push_back(std::move(item));
}

// The parameter is a copy on purpose: a reference into the list would no longer be valid after the
// erasure, when the serial number is still needed.
void CharacterItemInfo::Erase(Item item) {
    const auto entry = std::ranges::find(userItemList, item);
    if (entry == userItemList.end()) return;
    userItemList.erase(entry);
    Reindex(item->m_nNo);
}

// If two items share a number and the first is erased, the second becomes the one that is found.
// Without another match the entry is dropped.
void CharacterItemInfo::Reindex(int64_t serial) {
    if (Item first = FirstItem(userItemList, [&](auto& item) { return item.m_nNo == serial; }))
        bySerial[serial] = first;
    else bySerial.erase(serial);
}

void CharacterItemInfo::Clear() {
    userItemList.clear();
    bySerial.clear();
}

std::vector<int64_t> CharacterItemInfo::LockUpItemList() {
    return PlayerPrefsManager::GetLockupList(PlayerPrefsManager::LockedItems);
}

Item CharacterItemInfo::GetUserItemByTempKey(int64_t tempKey) const {
    const auto found = bySerial.find(tempKey);
    return found == bySerial.end() ? nullptr : found->second;
}

bool CharacterItemInfo::HasSameItem(const UserItemData& item, Item& sameItem) const {
    sameItem = GetUserItemByTempKey(item.m_nNo);
    return sameItem != nullptr;
}

Item CharacterItemInfo::GetUserItem(int id) const {
    return FirstItem(userItemList, [&](auto& item) { return item.m_nItemId() == id; });
}

Item CharacterItemInfo::GetUserItem(ITEM_POS ePos) const {
    return FirstItem(userItemList, [&](auto& item) { return item.m_eItemEquipPos == ePos; });
}

Items CharacterItemInfo::GetUserItems(int id) const {
    return All(userItemList, [&](auto& item) { return item.m_nItemId() == id; });
}

Items CharacterItemInfo::GetUserItemListByType(const ItemType* itemType) const {
    return All(userItemList, [&](auto& item) { return item.m_Data && item.m_Data->m_eItemType() == itemType; });
}

// Skips stacks that match an entry of `eraseList` and puts the smallest first, so that they are
// used up before larger ones.
Items CharacterItemInfo::StacksOf(int id, const Items& eraseList) const {
    Items stacks = All(userItemList, [&](auto& item) {
        return item.m_nItemId() == id && !FirstItem(eraseList, [&](auto& erased) { return erased.IsSame(item); });
    });
    std::ranges::stable_sort(stacks, {}, [](const Item& stack) { return stack->Pieces(); });
    return stacks;
}

int CharacterItemInfo::GetUserItemCount(int id, const Items& eraseList) const {
    return CountOf(StacksOf(id, eraseList));
}

int CharacterItemInfo::GetUserItemCount(int id, const std::function<bool(const UserItemData&)>& filter) const {
    return CountOf(All(GetUserItems(id), filter));
}

// Takes whole stacks until the count is reached: for 7 pieces from stacks of 3, 5 and 10 it
// returns the first two, which hold 8. If there are too few pieces the result is empty.
Items CharacterItemInfo::GetUserItem(int id, int count, const Items& eraseList) const {
    Items taken;
    for (const Item& stack : StacksOf(id, eraseList)) {
        taken.push_back(stack);
        count -= stack->Pieces();
        if (count <= 0) return taken;
    }
    return {};
}

bool CharacterItemInfo::IsAvailTakeItem(const Item& newItem) const {
    return newItem && newItem->m_Data && IsAvailTakeItem(newItem->m_nItemId(), newItem->Pieces());
}

bool CharacterItemInfo::IsAvailTakeItem(int itemId, int count) const {
    const ItemGameData* data = ItemDataManager::Instance()->GetItemData(itemId);
    if (!data) return false;
    // One free slot is enough. Otherwise the whole count must fit onto a single stack: with a
    // maximum of 100, a stack of 95 takes 5 more but not 6, and the pieces aren't spread over
    // several stacks.
    if (ucd.EmptyInventorySlotCount() > 0) return true;
    return data->m_nMaxCount != 1 && FirstItem(userItemList, [&](auto& item) {
               return item.m_nItemId() == itemId && item.m_nItemCount + count <= data->m_nMaxCount;
           });
}

bool CharacterItemInfo::CanGainWeaponBonus(WeaponType eWeaponType) const {
    const Item weapon = GetEquippedItem(ITEM_POS::WEAPON);
    if (!weapon) return false;
    // None only asks for a weapon of whatever type to be worn.
    return eWeaponType == WeaponType::None || (weapon->m_Data && weapon->m_Data->m_eWeaponType == eWeaponType);
}

// Adds up the reward bonus of all worn items and leaves out options whose time is over.
int CharacterItemInfo::GetEventItemAddCount() const {
    int count = 0;
    for (const Item& item : All(userItemList, std::mem_fn(&UserItemData::IsEquipped)))
        for (const BasicOptionData& line : item->m_BasicOptionDataList)
            if (line.m_optionType() == OptionType::MULIT_DUNGEON_REWARD_BONUS && line.IsOptionTimeValid())
                count += line.m_nOptionValueInt();
    return count;
}

void CharacterItemInfo::GainProcess(Item item, bool isNew) {
    if (!item) return;
    if (item->IsCountable()) AddMultipleItem(item, isNew);
    else AddItem(item, isNew);
    OnAddItem(item->m_nItemId(), item->m_nNo);
}

// A known stack is overwritten in place and `item` isn't added to the list, so pointers to the
// owned stack stay good.
void CharacterItemInfo::AddMultipleItem(Item item, bool isNew) {
    const Item owned = GetUserItemByTempKey(item->m_nNo);
    if (!owned) return AddItem(item, isNew);
    owned->Overwrite(*item);
    item->Increase = owned->Increase; // the notification uses `item`, not `owned`
}

void CharacterItemInfo::AddItem(Item item, bool isNew) {
    Append(item);
    // Items that aren't new, such as those already owned, are stored without an increase or a
    // counted deed.
    if (!isNew) return;
    item->Increase = item->Pieces();
    CountedDeeds::OnNewItem(item->m_nItemId());
}

void CharacterItemInfo::RemoveUserItemData(Item data) {
    if (data) RemoveUserItemData(data->m_nNo);
}

void CharacterItemInfo::RemoveUserItemData(int64_t itemNo) {
    const Item item = GetUserItemByTempKey(itemNo);
    if (!item) return;
    // A worn item is taken off before it is erased, because UnEquipItem ignores items that are no
    // longer in the list.
    if (item->IsEquipable() && item->IsEquipped())
        if (const auto playing = FindOwnData()) playing->CharItemInfo.UnEquipItem(item);
    Erase(item);
    OnRemoveItem(item->m_nItemId(), item->m_nNo);
}

void CharacterItemInfo::RemoveUserItemData(Item data, int16_t count) {
    if (!data) return;
    if (count >= data->Pieces()) RemoveUserItemData(data);
    else data->m_nItemCount -= count;
    OnRemoveItem(data->m_nItemId(), data->m_nNo);
}

// Uses the smallest stacks first: removing 7 from stacks of 3 and 5 takes 3, then 4, and leaves 1.
// If there are too few pieces, nothing is removed.
void CharacterItemInfo::RemoveUserItemData(int id, int16_t count) {
    int remaining = count;
    for (const Item& stack : GetUserItem(id, count)) {
        // Read before the removal, which can change the number of pieces.
        const int held = stack->Pieces();
        RemoveUserItemData(stack, static_cast<int16_t>(std::min(held, remaining)));
        remaining -= held;
    }
}

// A stack that is used up is removed before OnConsume is raised, so listeners no longer find it.
void CharacterItemInfo::UseConsumableItem(Item data, int16_t count) {
    if (!data) return;
    data->m_nItemCount -= count;
    if (data->m_nItemCount < 1) RemoveUserItemData(data);
    OnConsume();
}

// Costumes and unknown serial numbers are ignored.
void CharacterItemInfo::RefreshUserItemData(const UserItemData& data) {
    const Item owned = GetUserItemByTempKey(data.m_nNo);
    if (!owned || owned->IsCostume()) return;
    owned->Overwrite(data);
    // Increase serves as the signed change in number: above zero raises OnAddItem, below zero
    // OnRemoveItem.
    const int change = owned->Increase;
    if (owned->m_nItemCount < 1) RemoveUserItemData(owned);
    if (change != 0) (change > 0 ? OnAddItem : OnRemoveItem)(owned->m_nItemId(), owned->m_nNo);
}

// The object keeps its place in the list while its contents, and possibly its serial number,
// change. The old number is saved first, as both entries of the index have to be brought up to
// date.
void CharacterItemInfo::SwapIdenticalItem(Item oldItem, const UserItemData& newItem) {
    const int64_t oldSerial = oldItem->m_nNo;
    oldItem->Overwrite(newItem);
    Reindex(oldSerial);
    Reindex(oldItem->m_nNo);
}

// The materials leave the list without OnRemoveItem; listeners only get OnEnchantUserItem. If the
// enchanted item isn't held, the materials are kept too.
void CharacterItemInfo::EnchantUserItem(Item data, Items material, int exp) {
    if (!Holds(data)) return;
    for (const Item& used : material) Erase(used);
    data->SetItemExp(static_cast<int16_t>(exp));
    OnEnchantUserItem(data);
}

// The successor is a new object at the end of the list, so callers must go on with the returned
// one. It is filled before the old item is erased, so an exception while reading leaves the old
// one in place.
Item CharacterItemInfo::RebirthUserItem(Item data, const std::shared_ptr<GSObject>& newItem) {
    if (!Holds(data)) return nullptr;
    const Item successor = std::make_shared<UserItemData>();
    successor->SetUserItemData(newItem);
    Erase(data);
    Append(successor);
    return successor;
}

void CharacterItemInfo::EquipItem(Item data) {
    if (!Holds(data) || !data->m_Data) return;
    const ITEM_POS slot = data->m_Data->m_eItemPos;
    // Empties the slot first, so that two items never claim it and a search by slot finds the new
    // one.
    if (const Item worn = GetEquippedItem(slot)) PutInBag(*worn);
    data->m_eItemEquipPos = slot;
    ucd.SetEquipment(data);
    OnChangeEquipment(slot);
    Play(E_SOUND_PLAY_CONDITION::UI_ITEM_EQUIP);
}

// The item stays in the list; only its position changes.
void CharacterItemInfo::UnEquipItem(Item data) {
    if (!Holds(data) || !data->m_Data) return;
    PutInBag(*data);
    ucd.SetUnEquipment(data);
    OnChangeEquipment(data->m_Data->m_eItemPos);
    Play(E_SOUND_PLAY_CONDITION::UI_ITEM_UNEQUIP);
}

void CharacterItemInfo::EuipPuzzle(Item data, Item puzzle) {
    // Erase finds nothing for a null puzzle. After the last piece is erased, `puzzle` still holds
    // the object, so its group can be read below.
    if (puzzle && puzzle->m_nItemCount > 1) puzzle->m_nItemCount--; // only one piece of a stack is used
    else Erase(puzzle);
    if (Holds(data) && puzzle && puzzle->m_Data)
        data->SetPuzzleGroupId(static_cast<int16_t>(puzzle->m_Data->m_nGroupId));
    OnEquipPuzzle();
    Play(E_SOUND_PLAY_CONDITION::UI_PUZZLE_EQUIP);
}

// The puzzle returns as an item built from the server's reply, and `equipItem` must not be null.
void CharacterItemInfo::UnEquipPuzzle(Item equipItem, const std::shared_ptr<GSObject>& newItemObj) {
    TakeItem(std::make_shared<UserItemData>(newItemObj)); // first, as this throws if the reply is invalid
    equipItem->SetPuzzleGroupId(0);
    Play(E_SOUND_PLAY_CONDITION::UI_PUZZLE_UNEQUIP);
}

// The new item isn't added to the list.
Item CharacterItemInfo::makeNewItemByItemID(const UserItemData& data, int id) {
    return std::make_shared<UserItemData>(data, id);
}
