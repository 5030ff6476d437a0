#pragma once
#include "engine/net/GSObject.h"

#include <functional>

class DCharQuest;
struct ResultCode;

/// What the player asks of quests. A reply changes the quests whatever has become of the caller, so bind these
/// callbacks to their window.
namespace QuestCommands {

using Action = std::function<void()>;
using Quest = std::shared_ptr<DCharQuest>;
using OnQuest = std::function<void(const Quest&)>;
using OnRefusal = std::function<void(const ResultCode* why)>; // null where the server gave none

void SendQuestAcceptReq(int questID, OnQuest afterAcceptAction = {}, OnRefusal failedWork = {});
/// One of the three is called. The chain's next quest inherits `leftTime`, in seconds; -1 is no limit.
void SendQuestRewardReq(const Quest& quest, float leftTime, double createTime, OnQuest OnNextQuestExist = {},
                        Action OnQuestEnd = {}, Action failedWork = {});
/// The same for a quest of the lessons, which their step ends.
void CompleteTutorialQuest(const Quest&, const OnQuest& startNextQuest, const Action& onFailed); // game/tutorial
void SendQuestGiveUpReq(const Quest& quest, Action onSuccess = {});
void RequestDailyQuestInfo(Action OnAfterWork = {});
void SendHiddenQuestAccept(int mapEventNo, int pos);
void SendHiddenQuestAcceptAfterGiveUp(int mapEventNo, int pos);
void NewFieldOpenMissionProcess(int step, int mapIndex); // the portal quest that is taken up on that map
void BeginToldPortalQuest(const GSObject& told);         // the one that "fq" names, if it names any
bool IsForMultiDungeonQuest();                           // whether the main quest leads into a party dungeon
int MainQuestID();                                       // or 0
void Send_REQUEST_GOTO_CHAR_LIST(std::function<void(bool, const Record&, const ResultCode*)> onResponse);

} // namespace QuestCommands
