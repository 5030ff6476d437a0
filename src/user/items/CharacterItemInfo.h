#pragma once
#include "engine/Signal.h"

#include <unordered_map>

class GSObject;
class UserCharacterData;
class UserItemData;
enum class ITEM_POS : int;
enum class WeaponType : int;
struct ItemType;

/// All that a character owns: bag, costume bag and worn items in one list. It mirrors what the server has confirmed and
/// tests no wearing rule. A look-up gives the first match or null; a change of an item that it lacks does nothing.
class CharacterItemInfo {
public:
    using Item = std::shared_ptr<UserItemData>; // changes take it by value: it may be the list's own entry
    using Items = std::vector<Item>;

    explicit CharacterItemInfo(UserCharacterData& ucd);
    CharacterItemInfo(const CharacterItemInfo&) = delete;

    Signal<int, int64_t> OnAddItem, OnRemoveItem; // item id and serial number; also when only a count changed
    Signal<const Item&> OnEnchantUserItem;
    Signal<ITEM_POS> OnChangeEquipment;
    Signal<> OnConsume, OnEquipPuzzle;

    // Look-ups.

    const Items& UserItemList() const { return userItemList; } // in the order of arrival
    static std::vector<int64_t> LockUpItemList();              // the serial numbers locked on this device
    Item GetUserItemByTempKey(int64_t tempKey) const;          // by serial number
    bool HasSameItem(const UserItemData& item, Item& sameItem) const;
    Item GetUserItem(int id) const;
    Item GetUserItem(ITEM_POS ePos) const;
    Item GetEquippedItem(ITEM_POS eItemSlot) const { return GetUserItem(eItemSlot); }
    Items GetUserItems(int id) const;
    Items GetUserItemListByType(const ItemType* itemType) const;
    int GetUserItemCount(int id, const Items& eraseList = {}) const;
    int GetUserItemCount(int id, const std::function<bool(const UserItemData&)>& filter) const;
    /// The stacks from which so many are taken, the smallest first; none if there aren't enough.
    Items GetUserItem(int id, int count, const Items& eraseList = {}) const;

    /// Whether there is a free slot, or a stack with room.
    bool IsAvailTakeItem(const Item& newItem) const;
    bool IsAvailTakeItem(int itemId, int count) const;
    /// Whether such a weapon is worn; None stands for any.
    bool CanGainWeaponBonus(WeaponType eWeaponType) const;
    /// The extra rewards of party dungeons that the worn items grant.
    int GetEventItemAddCount() const;

    // Gains. A stack that is owned already takes the server's state and stays the same object.

    void GainItem(Item item) { GainProcess(std::move(item), true); }
    void TakeItem(Item item) { GainProcess(std::move(item), false); }
    void GainProcess(Item item, bool isNew);
    void AddMultipleItem(Item item, bool isNew);
    void AddSingleItem(Item item, bool isNew) { AddItem(std::move(item), isNew); }
    void AddItem(Item item, bool isNew);

    // Losses. What is worn is taken off first.

    void RemoveUserItemData(Item data);
    void RemoveUserItemData(int64_t itemNo);
    void RemoveUserItemData(Item data, int16_t count); // a costume goes whole: its count is its colour
    void RemoveUserItemData(int id, int16_t count);    // across stacks; all or nothing
    void UseConsumableItem(Item data, int16_t count);
    void Clear(); // tells nobody

    // Changes.

    void RefreshUserItemData(const UserItemData& data); // the server's new state of a stack
    void SwapIdenticalItem(Item oldItem, const UserItemData& newItem);
    void EnchantUserItem(Item data, Items material, int exp);
    Item RebirthUserItem(Item data, const std::shared_ptr<GSObject>& newItem); // gives its upgraded successor
    void EquipItem(Item data);
    void UnEquipItem(Item data);
    void EuipPuzzle(Item data, Item puzzle);
    void UnEquipPuzzle(Item equipItem, const std::shared_ptr<GSObject>& newItemObj);
    static Item makeNewItemByItemID(const UserItemData& data, int id); // for showing only

private:
    bool Holds(const Item& item) const;
    void Append(Item item);
    void Erase(Item item);
    void Reindex(int64_t serial);
    Items StacksOf(int id, const Items& eraseList) const;

    UserCharacterData& ucd; // the record that this is a part of
    Items userItemList;
    std::unordered_map<int64_t, Item> bySerial; // or filling the bag would search it once for every stack
};
