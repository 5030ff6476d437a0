#pragma once
#include <string>

struct QuestData;

/// The texts of a quest in the tracker.
namespace TrackerLines {

std::string Title(const QuestData& quest); // empty if the type isn't shown in the tracker
std::string Condition(const QuestData& quest, int number);
std::string GoTo(const QuestData& quest); // where to complete it

} // namespace TrackerLines
