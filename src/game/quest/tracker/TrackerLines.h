#pragma once
#include <string>

struct QuestData;

/// The texts of a quest in the tracker.
namespace TrackerLines {

std::string Title(const QuestData& quest); // empty if quests of this type aren't shown in the tracker
std::string Condition(const QuestData& quest, int number);
std::string GoTo(const QuestData& quest); // says where to complete the quest

} // namespace TrackerLines
