#pragma once
#include "engine/net/GSObject.h"

#include <functional>

class DCharQuest;
struct ResultCode;

/// The player's quest requests. A reply always updates the quests, even if the caller no longer exists, so bind the
/// callbacks to their window.
namespace QuestCommands {

using Action = std::function<void()>;
using Quest = std::shared_ptr<DCharQuest>;
using OnQuest = std::function<void(const Quest&)>;
using OnRefusal = std::function<void(const ResultCode* why)>; // null if the server gave no reason

void SendQuestAcceptReq(int questID, OnQuest afterAcceptAction = {}, OnRefusal failedWork = {});
/// Requests a quest's reward, and calls exactly one of the callbacks. The chain's next quest inherits `leftTime`, in
/// seconds; -1: no limit.
void SendQuestRewardReq(const Quest& quest, float leftTime, double createTime, OnQuest OnNextQuestExist = {},
                        Action OnQuestEnd = {}, Action failedWork = {});
/// Requests the reward of a tutorial quest, which the tutorial's current step completes.
void CompleteTutorialQuest(const Quest&, const OnQuest& startNextQuest, const Action& onFailed); // game/tutorial
void SendQuestGiveUpReq(const Quest& quest, Action onSuccess = {});
void RequestDailyQuestInfo(Action OnAfterWork = {});
void SendHiddenQuestAccept(int mapEventNo, int pos);
void SendHiddenQuestAcceptAfterGiveUp(int mapEventNo, int pos);
void NewFieldOpenMissionProcess(int step, int mapIndex); // starts the portal quest for that map
void BeginToldPortalQuest(const GSObject& told);         // starts the portal quest in "fq", if there is one
bool IsForMultiDungeonQuest();                           // whether the current main quest requires a party dungeon
int MainQuestID();                                       // 0 if the hero has no main quest
void Send_REQUEST_GOTO_CHAR_LIST(std::function<void(bool, const Record&, const ResultCode*)> onResponse);

} // namespace QuestCommands
