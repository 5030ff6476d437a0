#pragma once
#include "ground/data/tables/quests/QuestLines.h"

#include <algorithm>
#include <memory>
#include <string>

enum class eMapEventRequireQuest : int;
enum class eQuestCompleteType : int;
enum class eQuestState : int;
class DCharQuest;
struct MapNodeLeap;
struct QuestData;

enum class ePortalQuestState : int { None = 0, Progress = 1, FulfillCondition = 2 };

/// How quests are shown to the player. For texts that only need the quest's row, see QuestLines.h.
namespace CommonUtil {

/// The state with the same number; COMPLETE if there is none.
inline eQuestState GetQuestState(ePortalQuestState state) {
    return static_cast<eQuestState>(std::min(static_cast<unsigned>(state), 3u));
}
eQuestState GetQuestState(eMapEventRequireQuest state); // the state with the same number; NONE if there is none
/// A quest that hasn't been accepted yet counts as in progress.
ePortalQuestState GetQuestState(eQuestState state);

/// Whether condition 1 or 2 of the quest has this kind and this target.
bool IsSameCompleteType(const QuestData* questData, int processNum, eQuestCompleteType kind, int typeId);

std::string GetQuestConditionText(int processNum, const DCharQuest& quest); // includes the progress

// Where to walk for condition 1 or 2 of a quest, for handing it in, and for accepting it.
std::shared_ptr<MapNodeLeap> GetQuestProcessNode(const QuestData* questData, int processNum);
std::shared_ptr<MapNodeLeap> GetQuestCompleteNode(const QuestData* questData);
std::shared_ptr<MapNodeLeap> GetQuestRequestNode(const QuestData* questData);

} // namespace CommonUtil
