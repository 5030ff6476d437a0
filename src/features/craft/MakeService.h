#pragma once
#include "engine/DateTime.h"
#include "engine/Promise.h"
#include "features/items/bag/ItemServices.h"
#include "user/slots/CustomUtilsBag.h"

class DCharQuest;

/// A recipe that is offered, and how often the account has made it since its count last went back to 0.
struct MakeInfo {
    const MakeData* Data;
    int MakeCount = 0;
};

/// What the crafting windows share.
namespace MakeService {

/// The recipes of an NPC for the playing character and this moment, in table order.
std::vector<const MakeData*> GetAvailableMakeDataByNPC(int npcNo);
/// The same with their counts, which may have to be asked of the server first.
Promise<std::vector<MakeInfo>> GetMakeInfosByNPC(int npcNo);
bool CheckJobAvailable(const MakeData& recipe);
/// Whether the character has the materials, worn and locked ones too; of a group one is enough.
bool CheckMaterial(const MakeData& recipe);
GiftData ProductOf(const MakeData& recipe);
/// An event's recipe, outside its time.
bool IsOver(const MakeData& recipe);
/// What it is better or worse by than what is worn, as a coloured "(12▲)"; nothing for 0.
std::string ChangeText(int change, const char* gap = "");
/// How much longer it is offered; nothing for one without an end, or with one too far off to be worth a word.
std::optional<TimeSpan> TimeLeft(const MakeData& recipe);

/// What a running quest wants made, done or not.
struct QuestWish {
    const MakeData* recipe;
    std::shared_ptr<DCharQuest> quest;
    int condition; // 1 or 2
    bool IsFulfilled() const;
};
std::vector<QuestWish> WantedByQuests();

/// Makes it once. The account has the product, and has paid, before `answered` hears of it.
bool Make(RequestGuard& guard, const MakeData& recipe, const CustomUtils::GatheredMats& mats, Answered answered);
/// A popup that says what was made; none for furniture.
void TellOfProduct(const MakeData& recipe);

} // namespace MakeService
