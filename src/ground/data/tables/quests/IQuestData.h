#pragma once
#include "engine/DateTime.h"
#include "ground/data/tables/quests/QuestData.h"

#include <span>

/// An entry of the quest list: a single quest or a group. Entries stay valid for the whole run.
class IQuestData {
public:
    int ID;
    bool isGroup;
    // For a group, the values of its first quest.
    eQuestType questType;
    int requestMapIndex;
    int consumingID, maxCount; // the daily group, and how many of its quests can be done per day
    int levelLimit;
    DateTime from, to; // dates of an event; for other quests, when the entry was created

    virtual std::string name() const = 0;

protected:
    IQuestData(int id, bool isGroup, const QuestData& first);
    ~IQuestData() = default;
};

class SingleQuestData final : public IQuestData {
public:
    SingleQuestData(const QuestData& quest, int id) : IQuestData(id, false, quest), questData(&quest) {}
    const QuestData* questData;

    std::string name() const override;
    std::string description() const;
};

/// A group of quests: a chapter of the main story, or a daily group.
class GroupQuestData final : public IQuestData {
public:
    GroupQuestData(std::span<QuestData* const> quests, int id); // needs at least one quest
    std::vector<SingleQuestData> childs;                        // each has the id of the group

    int length() const { return static_cast<int>(childs.size()); }
    std::string name() const override;
};
