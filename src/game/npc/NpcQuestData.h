#pragma once
#include <memory>
#include <set>
#include <vector>

class DCharQuest;
struct QuestData;

enum class eQuestMarkType : int {
    NONE = 0,
    COMPLETE = 1,   // a quest can be handed in here
    REQUEST = 2,    // one of this NPC's is running
    ACCEPTABLE = 3, // a new one can be taken
};

/// What an NPC has to do with the playing character's quests, as it was when this was made.
struct NpcQuestData {
    explicit NpcQuestData(int npcNo);

    int npcNo;
    std::set<int> userQuestIDSet; // held, and given by this NPC
    std::vector<std::shared_ptr<DCharQuest>> curRequestQuestList, curCompleteQuestList;
    std::vector<const QuestData*> curAcceptableSubQuestList;

    bool isExistCompleteQuest() const { return !curCompleteQuestList.empty(); }
    bool isExistCompleteMainQuest() const;
    bool isExistRequestQuest() const { return !curRequestQuestList.empty(); }
    bool isExistAcceptableSubQuest() const { return !curAcceptableSubQuestList.empty(); }
    eQuestMarkType questMarkType() const;
};
