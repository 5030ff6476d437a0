#pragma once
#include <string>

enum class eQuestCompleteType : int;
enum class eQuestType : int;
struct QuestData;

/// The captions that all quest windows share.
namespace QuestTexts {
inline constexpr int Complete = 260041, GiveUp = 260073, GiveUpQuestion = 260397, NewDay = 269448,
                     NewSeason = 269449; // of the nightmare
}

/// What a quest's row says, in words.
namespace CommonUtil {

std::string GetQuestTypeName(eQuestType type);

/// The line of one condition. Without `preFormat` it has "{0}" and "{1}" in place of the two counts.
std::string GetQuestConditionFormat(eQuestCompleteType kind, int typeId, int descId, int progressMapIndex, int nameId,
                                    bool preFormat, int count, int completeCount);
std::string GetQuestConditionText(int processNum, const QuestData* questData); // of a quest not yet taken

std::string GoToPlaceText(const std::string& place);
std::string QuestTextOf(int id);

} // namespace CommonUtil
