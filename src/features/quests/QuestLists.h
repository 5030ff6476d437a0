#pragma once
#include <memory>
#include <vector>

class DCharQuest;
class IQuestData;
class SingleQuestData;

/// How a row without progress stands.
enum class ProgressAssertOption : int { None = 0, Complete = 1, Unacceptable = 2 };
/// How a quest of a group stands.
enum class ProgressOption : int { None = 0, Complete = 1, Uncomplete = 2, Unacceptable = 3 };

/// A row of the quest window: a quest or a group of them, and its quest in progress, if there is one.
struct QuestSlotData {
    const IQuestData* questData = nullptr;
    std::shared_ptr<DCharQuest> progressData;
    ProgressAssertOption progressAssertOption = ProgressAssertOption::None;
};

/// What the playing character's quest window lists, read anew at each call.
namespace QuestLists {

std::vector<QuestSlotData> MainQuests(); // this chapter first, then the older ones
// What is held, then what this town offers.
std::vector<QuestSlotData> DailyQuests();
std::vector<QuestSlotData> NormalQuests();
std::vector<QuestSlotData> EventQuests(); // also what this map's NPCs offer

struct Child {
    const SingleQuestData* quest;
    ProgressOption option;
};
/// The group's quests as far as they are shown. A chapter ends with the quest in progress.
std::vector<Child> ChildrenOf(const QuestSlotData& group);

} // namespace QuestLists
