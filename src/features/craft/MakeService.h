#pragma once
#include "engine/DateTime.h"
#include "engine/Promise.h"
#include "features/items/bag/ItemServices.h"
#include "user/slots/CustomUtilsBag.h"

class DCharQuest;

/// An available recipe, and how often the account has used it since the count was last reset.
struct MakeInfo {
    const MakeData* Data;
    int MakeCount = 0;
};

/// Functions that the crafting windows share.
namespace MakeService {

/// The recipes that an NPC offers the hero now, in table order.
std::vector<const MakeData*> GetAvailableMakeDataByNPC(int npcNo);
/// The recipes that an NPC offers the hero now, with their counts, which may be requested from the server first.
Promise<std::vector<MakeInfo>> GetMakeInfosByNPC(int npcNo);
bool CheckJobAvailable(const MakeData& recipe);
/// Whether the hero has the materials, including equipped and locked items. For a material that can be any item of a
/// group, all items of the group are counted together.
bool CheckMaterial(const MakeData& recipe);
GiftData ProductOf(const MakeData& recipe);
/// Whether the recipe belongs to an event that isn't running.
bool IsOver(const MakeData& recipe);
/// The difference from the equipped item, as a coloured "(12▲)"; empty if 0.
std::string ChangeText(int change, const char* gap = "");
/// How much longer the recipe is available; nullopt if it has no end date, or one more than a year away.
std::optional<TimeSpan> TimeLeft(const MakeData& recipe);

/// A recipe that a current quest asks for, even if that part of the quest is done.
struct QuestWish {
    const MakeData* recipe;
    std::shared_ptr<DCharQuest> quest;
    int condition; // which of the quest's two conditions: 1 or 2
    bool IsFulfilled() const;
};
std::vector<QuestWish> WantedByQuests();

/// Crafts one piece. `answered` is called after the piece has been added to the account and the price deducted.
bool Make(RequestGuard& guard, const MakeData& recipe, const CustomUtils::GatheredMats& mats, Answered answered);
/// Shows a popup with the crafted item, but not for furniture.
void TellOfProduct(const MakeData& recipe);

} // namespace MakeService
