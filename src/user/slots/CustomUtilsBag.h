#pragma once
#include "ground/data/tables/items/MakeData.h"
#include "ground/data/tables/sets/E_GIFT_TYPE.h"
#include "user/items/CharacterItemInfo.h"

#include <map>

class CommonSlot;
struct QuestData;

/// What a material slot of the upgrade and crafting windows stands for. A slot's MaterialSlotViewStrategy has it as
/// its user value, a std::shared_ptr<IMatSlotInfo>.
struct IMatSlotInfo {
    virtual ~IMatSlotInfo() = default;
    virtual bool IsGroup() const = 0; // any one of several items, which the player chooses
    virtual int Index() const = 0;
    virtual std::shared_ptr<UserItemData> SelectedItem() const = 0;
    virtual int ItemID() const = 0;
    virtual int RequireCount() const = 0;
};

/// Questions to the playing character's bag, before a request is sent.
namespace CustomUtils {

/// Whether the quest's items and pets have room, a slot each. If not, a popup says so; its OK calls `failAction`.
bool CheckInventoryCanReceiveReward(const QuestData* questData, std::function<void()> failAction = {});

/// Whether so many more items, pets or pieces of furniture have room. If not, a popup says so.
bool HasRoomFor(E_GIFT_TYPE kind, int count = 1);

struct GatheredMats {
    std::vector<int64_t> tempKeys;       // the stacks to take from,
    std::vector<int> counts;             // and how many from each
    std::map<int, int64_t> poolItemKeys; // the item chosen for a group, by the slot's index
    bool result = true;                  // every material is covered
};
/// What the materials would use up; each is described by the slot at its index.
GatheredMats GetMatsFromInven(const std::vector<MakeData::MaterialInfo>& materials,
                              const CharacterItemInfo::Items& ignoreItems,
                              const std::vector<Ref<CommonSlot>>& materialSlots);

/// Whether there are enough items that are neither worn nor locked to make it so many times.
bool CheckCanCraftFinally(const MakeData& recipe, int count);

CharacterItemInfo::Items FilterUserItem(CharacterItemInfo::Items items, const std::vector<const ItemType*>& types);

} // namespace CustomUtils
