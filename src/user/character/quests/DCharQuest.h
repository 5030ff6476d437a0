#pragma once
#include "ground/core/NamedEnum.h"

#include <array>
#include <memory>
#include <string>

enum class eQuestCompleteType : int;
struct MapNodeLeap;
struct QuestData;

/// The positions in a character's quest list. Each can hold one quest.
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

/// One line of a quest's description in a window.
struct ConditionInfo {
    QuestConditionState state{};
    std::string text;
};

/// A quest that the hero is doing, and its progress.
class DCharQuest {
public:
    /// A quest that starts now.
    DCharQuest(eQuestPositionType posType, const QuestData* data, int leftSec, double createTime);
    /// A quest as sent by the server.
    DCharQuest(eQuestPositionType posType, const QuestData* data, eQuestState stateType, int count1, int count2,
               int leftSec = -1);
    /// A quest that is only shown. It has no name.
    DCharQuest(const QuestData* data, eQuestState stateType);

    const QuestData* Data;
    std::string QuestName;
    eQuestPositionType PosType = eQuestPositionType::MAIN;
    eQuestState StateType{};
    bool isNew = false;
    int leftSec = -1;       // time limit in seconds, counted from `createTime`; -1: none
    double createTime = -1; // real time at which `leftSec` was set

    // Counts are between 0 and their target. If the quest doesn't have a condition, that counts as complete.
    int CurQuestCount_01() const { return counts[0]; }
    int CurQuestCount_02() const { return counts[1]; }
    void SetCurQuestCount_01(int count) { SetCount(0, count); }
    void SetCurQuestCount_02(int count) { SetCount(1, count); }
    eQuestCompleteType completeType01() const;
    eQuestCompleteType completeType02() const;
    bool isCompleteQuestCount_01() const { return IsComplete(0); }
    bool isCompleteQuestCount_02() const { return IsComplete(1); }

    /// A quest in progress becomes FULFILL_CONDITION if its counts were already complete before the call.
    void SetState(eQuestState stateType, int count1, int count2);
    /// Changes the count and the text of a condition. The quest's state only changes when the server says so.
    void AddCount(int countPos, int amount);

    /// One line for each condition, then one that says where to hand in the quest.
    const std::vector<ConditionInfo>& GetQuestConditions() const { return cachedConditionInfos; }
    /// Where the hero has to walk next.
    std::shared_ptr<MapNodeLeap> GetCurStateNode() const;
    bool CheckAllConditionClear() const;
    bool m_bCanStart() const; // the hero's level is high enough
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
