#pragma once
#include "ground/data/tables/items/MakeData.h"
#include "ground/data/tables/sets/E_GIFT_TYPE.h"
#include "user/items/CharacterItemInfo.h"

#include <map>

class CommonSlot;
struct QuestData;

/// Describes a material slot in the windows for upgrading and crafting. It is the UserCustomValue of the slot's
/// MaterialSlotViewStrategy, as a std::shared_ptr<IMatSlotInfo>.
struct IMatSlotInfo {
    virtual ~IMatSlotInfo() = default;
    virtual bool IsGroup() const = 0; // the player can choose one of several items
    virtual int Index() const = 0;
    virtual std::shared_ptr<UserItemData> SelectedItem() const = 0;
    virtual int ItemID() const = 0;
    virtual int RequireCount() const = 0;
};

/// Checks the hero's bag before a request is sent.
namespace CustomUtils {

/// Whether there is a free slot for each item and pet that the quest gives. If not, a popup says so; its OK button
/// calls `failAction`.
bool CheckInventoryCanReceiveReward(const QuestData* questData, std::function<void()> failAction = {});

/// Whether there is room for `count` more items, pets or pieces of furniture. If not, a popup says so.
bool HasRoomFor(E_GIFT_TYPE kind, int count = 1);

struct GatheredMats {
    std::vector<int64_t> tempKeys;       // serial numbers of the stacks to use
    std::vector<int> counts;             // how many pieces of each stack to use
    std::map<int, int64_t> poolItemKeys; // the items chosen for groups, by slot index
    bool result = true;                  // there is enough of every material
};
/// Chooses the stacks in the bag to take the materials from. `materialSlots[i]` must show `materials[i]`; the item and
/// the count are read from the slot.
GatheredMats GetMatsFromInven(const std::vector<MakeData::MaterialInfo>& materials,
                              const CharacterItemInfo::Items& ignoreItems,
                              const std::vector<Ref<CommonSlot>>& materialSlots);

/// Whether there are enough materials to craft it `count` times, without using worn or locked items.
bool CheckCanCraftFinally(const MakeData& recipe, int count);

CharacterItemInfo::Items FilterUserItem(CharacterItemInfo::Items items, const std::vector<const ItemType*>& types);

} // namespace CustomUtils
