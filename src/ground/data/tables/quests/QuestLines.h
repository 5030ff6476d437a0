#pragma once
#include <string>

enum class eQuestCompleteType : int;
enum class eQuestType : int;
struct QuestData;

/// Ids of captions that several quest windows use.
namespace QuestTexts {
inline constexpr int Complete = 260041, GiveUp = 260073, GiveUpQuestion = 260397, NewDay = 269448,
                     NewSeason = 269449; // for nightmare quests
}

/// Creates the texts that describe a quest.
namespace CommonUtil {

std::string GetQuestTypeName(eQuestType type);

/// The line for one condition. Without `preFormat` it contains "{0}" and "{1}" instead of the two counts.
std::string GetQuestConditionFormat(eQuestCompleteType kind, int typeId, int descId, int progressMapIndex, int nameId,
                                    bool preFormat, int count, int completeCount);
std::string GetQuestConditionText(int processNum, const QuestData* questData); // for a quest not yet accepted

std::string GoToPlaceText(const std::string& place);
std::string QuestTextOf(int id);

} // namespace CommonUtil
