#pragma once
#include <memory>
#include <vector>

class DCharQuest;
class IQuestData;
class SingleQuestData;

/// The state of a row whose quest isn't in progress.
enum class ProgressAssertOption : int { None = 0, Complete = 1, Unacceptable = 2 };
/// The state of a quest in a group.
enum class ProgressOption : int { None = 0, Complete = 1, Uncomplete = 2, Unacceptable = 3 };

/// A row of the quest window: a quest or a group of quests, and the one in progress, if any.
struct QuestSlotData {
    const IQuestData* questData = nullptr;
    std::shared_ptr<DCharQuest> progressData;
    ProgressAssertOption progressAssertOption = ProgressAssertOption::None;
};

/// The rows of the quest window for the player's hero, computed at each call.
namespace QuestLists {

std::vector<QuestSlotData> MainQuests(); // the current chapter first, then the older ones
// Quests in progress, then those that this town offers.
std::vector<QuestSlotData> DailyQuests();
std::vector<QuestSlotData> NormalQuests();
std::vector<QuestSlotData> EventQuests(); // includes those that this map's NPCs offer

struct Child {
    const SingleQuestData* quest;
    ProgressOption option;
};
/// The quests of a group that are shown. A story chapter ends with the quest in progress.
std::vector<Child> ChildrenOf(const QuestSlotData& group);

} // namespace QuestLists
