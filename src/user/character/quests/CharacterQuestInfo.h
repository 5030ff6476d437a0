#pragma once
#include "engine/Signal.h"
#include "ground/core/Hook.h"
#include "user/character/quests/DCharQuest.h"

#include <map>
#include <span>

class GSArray;
class GSObject;
enum class eQuestType : int;

inline constinit Hook<int()> CurrentMapIndex;        // index of the current map's row; 0 before the first map
inline constinit Hook<void(int npcId)> ShowQuestNpc; // shows the NPC of a quest, who may have been hidden until now
inline constinit Hook<void(std::shared_ptr<MapNodeLeap>)> WalkForQuest; // the hero walks there by auto play

/// The quests of a character, one for each position. Only the server's replies should change it; other code reacts to
/// its events. An invalid change is reported to OnErrorOccurred and has no effect.
class CharacterQuestInfo : public Mortal {
public:
    using Quest = std::shared_ptr<DCharQuest>;
    using Quests = std::vector<Quest>;

    Signal<const Quest&> OnAcceptQuest, OnGiveUpQuest, OnFulfillCondition, OnFulfillFirstQuestCondition;
    Signal<const Quest&> OnCompleteQuest;
    Signal<const Quest&, int> OnChangeCount;       // the number of the condition, 1 or 2
    Signal<const Quest&> OnQuestChanged;           // after any change except by MonsterKillCheck; can be null
    Signal<const Quest&, bool> OnQuestListChanged; // true: added; false: removed
    Signal<bool> OnRefreshDailyQuestInfo;
    Signal<const Quest&> OnAcceptQuestForClient; // raised by the talk window
    Signal<const Quest&> OnStartToAutoPlayQuest;
    Signal<const std::string&> OnErrorOccurred;

    Quest firstMainQuest;           // the hero gets this quest when the tutorial ends; may be null
    int16_t rwdPackageRwdStep = -1; // last step collected in the quest package; -1: not bought

    // The current quests.

    // copy the list before a loop that calls listeners
    const Quests& GetDCharQuestList() const { return characterQuestList; }
    /// Null if the position is empty; with `errorMsg`, this is reported to OnErrorOccurred.
    Quest GetDCharQuest(eQuestPositionType posType, bool errorMsg) const;
    Quest GetDCharQuest(int questID) const;
    Quests GetDCharQuestList_byRequestNpc(int requestNpcID) const;
    Quests GetDCharQuestList_byCompleteNpc(int completeNpcID) const;

    // Changes.

    /// Called when joining; ignores null entries and raises no events.
    void Init(const Quests& charQuestArr);
    void AcceptQuest(Quest newQuest); // replaces the quest at the same position
    void GiveUpQuest(eQuestPositionType posType);
    void AddQuestCount(eQuestPositionType posType, int countPos, int amount);
    void FulfillQuest(eQuestPositionType posType);
    void CompleteQuest(eQuestPositionType posType); // removes the quest from the list unless it is a main quest
    void ProcessCharQuestInfoPacket(const GSArray& questArr); // each record is one step of progress
    /// Counts kills for quests whose progress the server doesn't report: those of portals and of the tutorial.
    void MonsterKillCheck(int monsterId);

    // Daily limits.

    int consumableDailyQuestCount = 0, consumableEventQuestCount = 0;
    int dailyQuestConsumedCount = 0, eventQuestconsumedCount = 0;
    // Active quests that are the first step of a chain; they already count towards the limit.
    int unRewardedDailyQuestCount() const;
    int unRewardedEventQuestCount() const;
    bool IsDailyQuestRanOut() const;
    bool IsEventQuestRanOut() const;
    int GetQuestConsumeCount(int groupID) const;

    void RefreshDailyQuestInfo(bool isSuccess, const std::shared_ptr<GSObject>& reply);
    void AddDailyQuestCount(int group_id, int relay_seq, eQuestType questType); // call this after claiming a reward
    void OnDayResetTime();

    // The marks on the quest window's tabs.

    bool IsDailyQuestHighlighted() const; // whether a daily quest can be handed in
    bool IsNormalQuestHighlighted() const;
    bool IsEventQuestHighlighted() const;
    bool IsQuestHighlighted() const;

    // Auto play.

    void StartAuto(eQuestPositionType posType);
    void StartAuto(const QuestData* questData); // walks to the NPC who gives the quest, unless it is already active

private:
    bool IsOfPlayingCharacter() const;
    Quests Where(auto matches) const;
    Quests OpenOnes(eQuestType type) const;
    void CountForHeldBackQuest(int questId, int condition, bool isFulfilled) const;
    void CountKill(const Quest& quest, int monsterId);
    void ForgetTheDay();
    void UpdateBadge() const;

    Quests characterQuestList;
    std::map<int, int> countingQuestCountDic; // how often each group's quests were completed today
};
