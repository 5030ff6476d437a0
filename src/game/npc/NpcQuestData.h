#pragma once
#include <memory>
#include <set>
#include <vector>

class DCharQuest;
struct QuestData;

enum class eQuestMarkType : int {
    NONE = 0,
    COMPLETE = 1,   // a quest can be completed here
    REQUEST = 2,    // a quest from this NPC is in progress
    ACCEPTABLE = 3, // a new quest can be accepted
};

/// The hero's quests that involve an NPC, at the time this object was created.
struct NpcQuestData {
    explicit NpcQuestData(int npcNo);

    int npcNo;
    std::set<int> userQuestIDSet; // current quests that this NPC gave
    std::vector<std::shared_ptr<DCharQuest>> curRequestQuestList, curCompleteQuestList;
    std::vector<const QuestData*> curAcceptableSubQuestList;

    bool isExistCompleteQuest() const { return !curCompleteQuestList.empty(); }
    bool isExistCompleteMainQuest() const;
    bool isExistRequestQuest() const { return !curRequestQuestList.empty(); }
    bool isExistAcceptableSubQuest() const { return !curAcceptableSubQuestList.empty(); }
    eQuestMarkType questMarkType() const;
};
