#pragma once
#include "engine/DateTime.h"
#include "ground/data/tables/quests/QuestData.h"

#include <span>

/// An entry of the quest list: one quest or a group of them. Entries live for the run.
class IQuestData {
public:
    int ID;
    bool isGroup;
    // Of its quest, or of the group's first.
    eQuestType questType;
    int requestMapIndex;
    int consumingID, maxCount; // the daily group, and how often a day
    int levelLimit;
    DateTime from, to; // of an event; for the others, when the entry was made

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

/// A chapter of the main story, or the quests of a daily group.
class GroupQuestData final : public IQuestData {
public:
    GroupQuestData(std::span<QuestData* const> quests, int id); // at least one
    std::vector<SingleQuestData> childs;                        // each with the group's id

    int length() const { return static_cast<int>(childs.size()); }
    std::string name() const override;
};
