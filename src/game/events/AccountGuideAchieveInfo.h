#pragma once
#include "engine/Ref.h"
#include "engine/Signal.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/net/RequestGuard.h"

#include <functional>
#include <set>
#include <vector>

struct QuestData;

enum class eGuideAchieveState : int { Progress = 1, Complete = 2, Rewarded = 3, UnProgressed = 4 };

/// A guide goal, and how far the account has come with it.
struct UserGuideQuestInfo {
    UserGuideQuestInfo(const QuestData& data, int level, bool isCleared, bool isRewarded);

    const QuestData* Data;
    eGuideAchieveState State{};
    bool IsCleared, IsRewarded;
    /// Below its level it is UnProgressed, also once it is cleared: the guide doesn't show it yet.
    void Judge(int level);
    int Index() const; // its place among the account's two bits for each goal
    bool CanGetReward() const { return State == eGuideAchieveState::Complete; }
    bool IsOfLevel() const; // a level to reach
};

/// Small goals that lead through the game's features. The server counts; those without a condition ask to look at
/// something, which the client marks itself, whichever way the player comes there. While one is open, or has a reward
/// waiting, the field's guide button shows.
class AccountGuideAchieveInfo : public Mortal {
public:
    using Goal = std::shared_ptr<UserGuideQuestInfo>;
    static constexpr int Most = 80;

    void Init(
        const std::vector<uint8_t>& states); // with each record of the account; the goals follow with the next join
    const std::vector<Goal>& GetUserGQInfoList() const { return goals; } // in their order
    Signal<> OnChange;                                                   // goals were reached, or opened
    bool CanReceiveReward() const;

    void SetGuideAchieveIfNeed(); // the badge, and the buttons over the field
    Signal<bool> OnNeed;          // whether a goal is open or has a reward waiting, as often as that is looked at
    void UpdateProgressState();   // a higher level opens more of them
    void ClearGuideQuest(const std::vector<uint8_t>& indices);
    void OnTalk(int npc); // it begins
    /// The account has the gains, and the player hears of them, whatever becomes of the window that asked.
    void RequestRewardToServer(const Goal& goal, std::function<void()> onRewarded);

    /// Whether these have room in the bags; if not, the player is told.
    static bool CheckRoom(const std::vector<GiftData>& rewards);

private:
    void OnJoinGameMap();
    void OnWindowsChange();
    void OnKill();
    void ClearLookedAt(const std::function<bool(const QuestData&)>& isSeen);
    void Clear(UserGuideQuestInfo& goal);
    void Mark(UserGuideQuestInfo& goal, int bit);
    bool Bit(int index, int bit) const;

    std::vector<uint8_t> guideQuestStates;
    std::vector<Goal> goals;
    std::set<int> lookedAt; // places that the server doesn't know of before their reward is taken
    bool isListening = false, isListDue = true;
    RequestGuard claim;
};

AccountGuideAchieveInfo& GuideAchieveInfo(); // the account's
