#pragma once
#include <algorithm>
#include <memory>
#include <string>

enum class eMapEventRequireQuest : int;
enum class eNPCEventType : int;
enum class eQuestCompleteType : int;
enum class eQuestState : int;
enum class eQuestType : int;
class DCharQuest;
struct MapNodeLeap;
struct QuestData;

enum class ePortalQuestState : int { None = 0, Progress = 1, FulfillCondition = 2 };

/// The captions that all quest windows share.
namespace QuestTexts {
inline constexpr int Complete = 260041, GiveUp = 260073, GiveUpQuestion = 260397, NotHere = 262546, Unknown = 260069;
}

/// Quests and NPCs as they are shown.
namespace CommonUtil {

std::string GetQuestTypeName(eQuestType type);
/// The state of the same number; COMPLETE for any other.
inline eQuestState GetQuestState(ePortalQuestState state) {
    return static_cast<eQuestState>(std::min(static_cast<unsigned>(state), 3u));
}
eQuestState GetQuestState(eMapEventRequireQuest state); // of the same number; NONE for any other
/// A quest that isn't taken yet counts as one in progress.
ePortalQuestState GetQuestState(eQuestState state);

/// Whether the quest's first or second condition is of that kind and has that target.
bool IsSameCompleteType(const QuestData* questData, int processNum, eQuestCompleteType kind, int typeId);

/// The line of one condition. Without `preFormat` it has "{0}" and "{1}" in place of the two counts.
std::string GetQuestConditionFormat(eQuestCompleteType kind, int typeId, int descId, int progressMapIndex, int nameId,
                                    bool preFormat, int count, int completeCount);
std::string GetQuestConditionText(int processNum, const DCharQuest& quest);    // with its progress
std::string GetQuestConditionText(int processNum, const QuestData* questData); // of a quest not yet taken

// Where to walk for a quest's first or second condition, to hand it in, and to take it.
std::shared_ptr<MapNodeLeap> GetQuestProcessNode(const QuestData* questData, int processNum);
std::shared_ptr<MapNodeLeap> GetQuestCompleteNode(const QuestData* questData);
std::shared_ptr<MapNodeLeap> GetQuestRequestNode(const QuestData* questData);

std::string MapNameOf(int mapIndex); // empty for an unknown map
std::string QuestTextOf(int id);

/// Of an NPC's functions, the one with the highest number stands for it.
int GetNpcEventPriority(eNPCEventType type);
std::string GetNpcTypeIcon(eNPCEventType type); // on its name plate

} // namespace CommonUtil
