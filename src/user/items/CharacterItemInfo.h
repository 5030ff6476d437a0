#pragma once
#include "engine/Signal.h"

#include <unordered_map>

class GSObject;
class UserCharacterData;
class UserItemData;
enum class ITEM_POS : int;
enum class WeaponType : int;
struct ItemType;

/// Everything a character owns: bag, costume bag and worn items in one list. It repeats what the server has confirmed,
/// and doesn't check whether an item can be worn. Searches return the first match or null. Changing an item that isn't
/// in the list does nothing.
class CharacterItemInfo {
public:
    using Item = std::shared_ptr<UserItemData>; // pass it by value, as a reference could be to an entry of the list
    using Items = std::vector<Item>;

    explicit CharacterItemInfo(UserCharacterData& ucd);
    CharacterItemInfo(const CharacterItemInfo&) = delete;

    // item id and serial number; also fired if only a count changed, except by UseConsumableItem
    Signal<int, int64_t> OnAddItem, OnRemoveItem;
    Signal<const Item&> OnEnchantUserItem;
    Signal<ITEM_POS> OnChangeEquipment;
    Signal<> OnConsume, OnEquipPuzzle;

    // Searches.

    const Items& UserItemList() const { return userItemList; } // oldest first
    static std::vector<int64_t> LockUpItemList();              // serial numbers of the items locked on this device
    Item GetUserItemByTempKey(int64_t tempKey) const;          // by serial number
    bool HasSameItem(const UserItemData& item, Item& sameItem) const;
    Item GetUserItem(int id) const;
    Item GetUserItem(ITEM_POS ePos) const;
    Item GetEquippedItem(ITEM_POS eItemSlot) const { return GetUserItem(eItemSlot); }
    Items GetUserItems(int id) const;
    Items GetUserItemListByType(const ItemType* itemType) const;
    int GetUserItemCount(int id, const Items& eraseList = {}) const;
    int GetUserItemCount(int id, const std::function<bool(const UserItemData&)>& filter) const;
    /// The stacks needed for this count, smallest first; empty if there aren't enough pieces.
    Items GetUserItem(int id, int count, const Items& eraseList = {}) const;

    /// Whether there is a free slot, or a stack with room.
    bool IsAvailTakeItem(const Item& newItem) const;
    bool IsAvailTakeItem(int itemId, int count) const;
    /// Whether a weapon of this type is worn; None means any weapon.
    bool CanGainWeaponBonus(WeaponType eWeaponType) const;
    /// How many extra rewards the worn items give in party dungeons.
    int GetEventItemAddCount() const;

    // Adding items. If the stack is already owned, it is updated and stays the same object.

    void GainItem(Item item) { GainProcess(std::move(item), true); }
    void TakeItem(Item item) { GainProcess(std::move(item), false); }
    void GainProcess(Item item, bool isNew);
    void AddMultipleItem(Item item, bool isNew);
    void AddSingleItem(Item item, bool isNew) { AddItem(std::move(item), isNew); }
    void AddItem(Item item, bool isNew);

    // Removing items. Worn items are taken off first.

    void RemoveUserItemData(Item data);
    void RemoveUserItemData(int64_t itemNo);
    void RemoveUserItemData(Item data, int16_t count); // removes a costume completely, as its count is its colour
    void RemoveUserItemData(int id, int16_t count);    // from several stacks; none if there are too few
    void UseConsumableItem(Item data, int16_t count);
    void Clear(); // without any events

    // Changes.

    void RefreshUserItemData(const UserItemData& data); // updates a stack as sent by the server
    void SwapIdenticalItem(Item oldItem, const UserItemData& newItem);
    void EnchantUserItem(Item data, Items material, int exp);
    Item RebirthUserItem(Item data, const std::shared_ptr<GSObject>& newItem); // returns the upgraded item
    void EquipItem(Item data);
    void UnEquipItem(Item data);
    void EuipPuzzle(Item data, Item puzzle);
    void UnEquipPuzzle(Item equipItem, const std::shared_ptr<GSObject>& newItemObj);
    static Item makeNewItemByItemID(const UserItemData& data, int id); // creates an item that is only shown, not owned

private:
    bool Holds(const Item& item) const;
    void Append(Item item);
    void Erase(Item item);
    void Reindex(int64_t serial);
    Items StacksOf(int id, const Items& eraseList) const;

    UserCharacterData& ucd; // the character that owns these items
    Items userItemList;
    std::unordered_map<int64_t, Item> bySerial; // speeds up filling the bag
};
