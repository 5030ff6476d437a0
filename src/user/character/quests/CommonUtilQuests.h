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

/// Quests as they are shown to the player. What their rows say alone is in QuestLines.h.
namespace CommonUtil {

/// The state of the same number; COMPLETE for any other.
inline eQuestState GetQuestState(ePortalQuestState state) {
    return static_cast<eQuestState>(std::min(static_cast<unsigned>(state), 3u));
}
eQuestState GetQuestState(eMapEventRequireQuest state); // of the same number; NONE for any other
/// A quest that isn't taken yet counts as one in progress.
ePortalQuestState GetQuestState(eQuestState state);

/// Whether the quest's first or second condition is of that kind and has that target.
bool IsSameCompleteType(const QuestData* questData, int processNum, eQuestCompleteType kind, int typeId);

std::string GetQuestConditionText(int processNum, const DCharQuest& quest); // with its progress

// Where to walk for a quest's first or second condition, to hand it in, and to take it.
std::shared_ptr<MapNodeLeap> GetQuestProcessNode(const QuestData* questData, int processNum);
std::shared_ptr<MapNodeLeap> GetQuestCompleteNode(const QuestData* questData);
std::shared_ptr<MapNodeLeap> GetQuestRequestNode(const QuestData* questData);

} // namespace CommonUtil
