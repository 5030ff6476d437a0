#pragma once
#include "ground/core/NamedEnum.h"

#include <array>
#include <memory>
#include <string>

enum class eQuestCompleteType : int;
struct MapNodeLeap;
struct QuestData;

/// The places of a character's quest list; each holds one quest at most.
NAMED_ENUM(eQuestPositionType, int,
    NONE = -1,
    MAIN = 0,
    SUB_1 = 1,
    SUB_2 = 2,
    TUTORIAL = 3,
    PORTAL_QUEST = 4,
    HIDDEN_PORTAL_QUEST = 5,
    JOB = 6,
)

/// FULFILL_CONDITION: done, but not yet handed in.
NAMED_ENUM(eQuestState, int, NONE = 0, PROCESS = 1, FULFILL_CONDITION = 2, COMPLETE = 3)
NAMED_ENUM(QuestConditionState, int, Unaccepted, Accomplished, NowDoing, NotYetDoing, Unaccomplishable)

/// A line of a quest in the windows.
struct ConditionInfo {
    QuestConditionState state{};
    std::string text;
};

/// A quest that the playing character holds, and its progress.
class DCharQuest {
public:
    /// One that starts now.
    DCharQuest(eQuestPositionType posType, const QuestData* data, int leftSec, double createTime);
    /// One as the server has it.
    DCharQuest(eQuestPositionType posType, const QuestData* data, eQuestState stateType, int count1, int count2,
               int leftSec = -1);
    /// One that is only shown; it has no name.
    DCharQuest(const QuestData* data, eQuestState stateType);

    const QuestData* Data;
    std::string QuestName;
    eQuestPositionType PosType = eQuestPositionType::MAIN;
    eQuestState StateType{};
    bool isNew = false;
    int leftSec = -1;       // the time limit, if it has one,
    double createTime = -1; // from this real time

    // Counts stay between 0 and their target. A condition that the quest lacks is complete.
    int CurQuestCount_01() const { return counts[0]; }
    int CurQuestCount_02() const { return counts[1]; }
    void SetCurQuestCount_01(int count) { SetCount(0, count); }
    void SetCurQuestCount_02(int count) { SetCount(1, count); }
    eQuestCompleteType completeType01() const;
    eQuestCompleteType completeType02() const;
    bool isCompleteQuestCount_01() const { return IsComplete(0); }
    bool isCompleteQuestCount_02() const { return IsComplete(1); }

    /// A quest in progress whose counts were full before the call becomes FULFILL_CONDITION.
    void SetState(eQuestState stateType, int count1, int count2);
    /// Changes that condition's count and line; the state waits for the server.
    void AddCount(int countPos, int amount);

    /// A line for each condition, then one that says where to hand the quest in.
    const std::vector<ConditionInfo>& GetQuestConditions() const { return cachedConditionInfos; }
    /// Where to walk next.
    std::shared_ptr<MapNodeLeap> GetCurStateNode() const;
    bool CheckAllConditionClear() const;
    bool m_bCanStart() const; // by the playing character's level
    static bool IsCountingCondition(eQuestCompleteType kind);

private:
    void SetCount(int condition, int count);
    bool IsComplete(int condition) const;
    bool AllComplete() const { return IsComplete(0) && IsComplete(1); }
    ConditionInfo LineOf(int condition) const;

    std::array<int, 2> counts{};
    std::array<std::string, 2> cachedConditionFormats;
    std::vector<ConditionInfo> cachedConditionInfos;
};
