#pragma once
#include "game/quest/QuestRequests.h"

enum class eNPCEventType : int;
struct NpcQuestData;

/// What NPCs do for the hero. Used by both talk windows.
namespace NpcFunctions {

using Action = std::function<void()>;
using Quest = std::shared_ptr<DCharQuest>;

int CaptionOf(eNPCEventType type); // text id of the function's button, or 0 if it has no button
bool IsCraft(eNPCEventType type);
/// Opens a shop, the storage or the workshop. Returns false if the function has no window.
bool OpenWindow(eNPCEventType type, int npcNo);
void ShowHousingRanking(); // only tells the player that there is no ranking

// Healing.

int HealPrice(int level, int hp, int maxHp);
int HealPrice(); // the price to heal the hero completely
/// Asks the player and sends the request. If no healing is needed, says so and calls afterNoNeed. If the player has too
/// little gold, offers to buy some.
void OfferHeal(Action afterNoNeed = {});
void RequestHealTown(int price, int hp, int maxHp); // raises InField().OnTownHeal on success

// Job advance.

bool CanAdvanceJob();
void ExplainNoJobAdvance(Action onOk);
void OpenJobAdvance(int npcNo);

// Quests.

/// The quests for the quest panel: those that can be completed, those in progress and those offered, each sorted by id.
std::shared_ptr<CommonPopup_NpcTalk_Quest_List> QuestListOf(NpcQuestData& quests, TalkQuestEventHandler handler);
bool CanGiveUp(const DCharQuest& quest);
/// Requests the reward; for a tutorial quest, the tutorial does that. The caller must check for room in the bag and
/// bind the callbacks.
void HandIn(const Quest& quest, std::function<void(const Quest&)> onNext, Action onEnd, Action onFailed);

} // namespace NpcFunctions
