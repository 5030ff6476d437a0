#pragma once
#include <string>

enum class eNPCEventType : int;
enum class eQuestCompleteType : int;
enum class eQuestType : int;

/// Quests and NPCs as they are shown.
namespace CommonUtil {

std::string GetQuestTypeName(eQuestType type);

/// The line of one condition. Without `preFormat` it has "{0}" and "{1}" in place of the two counts.
std::string GetQuestConditionFormat(eQuestCompleteType kind, int typeId, int descId, int progressMapIndex, int nameId,
                                    bool preFormat, int count, int completeCount);

std::string MapNameOf(int mapIndex); // empty for an unknown map

/// Of an NPC's functions, the one with the highest number stands for it.
int GetNpcEventPriority(eNPCEventType type);

} // namespace CommonUtil
