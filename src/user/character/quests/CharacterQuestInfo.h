#pragma once
#include "engine/Signal.h"
#include "ground/core/FromAbove.h"
#include "user/character/quests/DCharQuest.h"

#include <map>
#include <span>

class GSArray;
class GSObject;
enum class eQuestType : int;

inline constinit FromAbove<int()> CurrentMapIndex;        // of its row; 0 before the first
inline constinit FromAbove<void(int npcId)> ShowQuestNpc; // who takes the report may have been hidden until now
inline constinit FromAbove<void(std::shared_ptr<MapNodeLeap>)> WalkForQuest; // by auto play

/// The quests that a character holds, one a place. Replies of the server change it, and all else follows its events.
/// A change that can't be made is told to OnErrorOccurred and changes nothing.
class CharacterQuestInfo : public Mortal {
public:
    using Quest = std::shared_ptr<DCharQuest>;
    using Quests = std::vector<Quest>;

    Signal<const Quest&> OnAcceptQuest, OnGiveUpQuest, OnFulfillCondition, OnFulfillFirstQuestCondition;
    Signal<const Quest&> OnCompleteQuest;
    Signal<const Quest&, int> OnChangeCount;       // of condition 1 or 2
    Signal<const Quest&> OnQuestChanged;           // after all but kills; it may carry no quest
    Signal<const Quest&, bool> OnQuestListChanged; // true: added
    Signal<bool> OnRefreshDailyQuestInfo;
    Signal<const Quest&> OnAcceptQuestForClient; // the talk window raises it
    Signal<const Quest&> OnStartToAutoPlayQuest;
    Signal<const std::string&> OnErrorOccurred;

    Quest firstMainQuest;           // held back until the lessons end; may be null
    int16_t rwdPackageRwdStep = -1; // reached in the quest package

    // What is held.

    const Quests& GetDCharQuestList() const { return characterQuestList; } // walk a copy if listeners may run
    /// Null for an empty place, which `errorMsg` reports to OnErrorOccurred.
    Quest GetDCharQuest(eQuestPositionType posType, bool errorMsg) const;
    Quest GetDCharQuest(int questID) const;
    Quests GetDCharQuestList_byRequestNpc(int requestNpcID) const;
    Quests GetDCharQuestList_byCompleteNpc(int completeNpcID) const;

    // Changes.

    /// At a join; nulls are passed over. It raises nothing.
    void Init(const Quests& charQuestArr);
    void AcceptQuest(Quest newQuest); // in place of the one that its place holds
    void GiveUpQuest(eQuestPositionType posType);
    void AddQuestCount(eQuestPositionType posType, int countPos, int amount);
    void FulfillQuest(eQuestPositionType posType);
    void CompleteQuest(eQuestPositionType posType); // only a main quest stays in the list
    void ProcessCharQuestInfoPacket(const GSArray& questArr); // a step of progress each
    /// Counts for the quests that the server doesn't report on: those of portals and of the tutorial.
    void MonsterKillCheck(int monsterId);

    // The day's limits.

    int consumableDailyQuestCount = 0, consumableEventQuestCount = 0;
    int dailyQuestConsumedCount = 0, eventQuestconsumedCount = 0;
    // First steps of chains that are held: they count against the limit already.
    int unRewardedDailyQuestCount() const;
    int unRewardedEventQuestCount() const;
    bool IsDailyQuestRanOut() const;
    bool IsEventQuestRanOut() const;
    int GetQuestConsumeCount(int groupID) const;

    void RefreshDailyQuestInfo(bool isSuccess, const std::shared_ptr<GSObject>& reply);
    void AddDailyQuestCount(int group_id, int relay_seq, eQuestType questType); // one was rewarded
    void OnDayResetTime();

    // The marks on the quest window's tabs.

    bool IsDailyQuestHighlighted() const; // one can be handed in
    bool IsNormalQuestHighlighted() const;
    bool IsEventQuestHighlighted() const;
    bool IsQuestHighlighted() const;

    // Auto play.

    void StartAuto(eQuestPositionType posType);
    void StartAuto(const QuestData* questData); // to the NPC who gives it, unless it is held

private:
    bool IsOfPlayingCharacter() const;
    Quests Where(auto matches) const;
    Quests OpenOnes(eQuestType type) const;
    void CountForHeldBackQuest(int questId, int condition, bool isFulfilled) const;
    void CountKill(const Quest& quest, int monsterId);
    void ForgetTheDay();
    void UpdateBadge() const;

    Quests characterQuestList;
    std::map<int, int> countingQuestCountDic; // how often each daily group was taken today
};
