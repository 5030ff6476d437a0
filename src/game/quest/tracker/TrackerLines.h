#pragma once
#include <string>

struct QuestData;

/// What a tracker's slot says of a quest.
namespace TrackerLines {

std::string Title(const QuestData& quest); // empty for a type that isn't tracked
std::string Condition(const QuestData& quest, int number);
std::string GoTo(const QuestData& quest); // where it is handed in

} // namespace TrackerLines
