#pragma once
#include "game/quest/QuestRequests.h"

enum class eNPCEventType : int;
struct NpcQuestData;

/// What an NPC does for the playing character, in whichever window they talk.
namespace NpcFunctions {

using Action = std::function<void()>;
using Quest = std::shared_ptr<DCharQuest>;

int CaptionOf(eNPCEventType type); // the text of its button; 0 if it has none
bool IsCraft(eNPCEventType type);
/// A shop, the storage or the workshop. False for a function without a window.
bool OpenWindow(eNPCEventType type, int npcNo);
void ShowHousingRanking(); // only says that there is none

// Healing.

int HealPrice(int level, int hp, int maxHp);
int HealPrice(); // as the character is now
/// Asks, and on yes sends the request; or says that there is no need, and then calls `afterNoNeed`; or offers gold.
void OfferHeal(Action afterNoNeed = {});
void RequestHealTown(int price, int hp, int maxHp); // the hub's OnTownHeal tells of its success

// Job advance.

bool CanAdvanceJob();
void ExplainNoJobAdvance(Action onOk);
void OpenJobAdvance(int npcNo);

// Quests.

/// For the quest panel: those to hand in, those running and those offered, each by their ids.
std::shared_ptr<CommonPopup_NpcTalk_Quest_List> QuestListOf(NpcQuestData& quests, TalkQuestEventHandler handler);
bool CanGiveUp(const DCharQuest& quest);
/// Asks for the reward, or hands a quest of the tutorial to that. Check the bag first, and bind the callbacks.
void HandIn(const Quest& quest, std::function<void(const Quest&)> onNext, Action onEnd, Action onFailed);

} // namespace NpcFunctions
