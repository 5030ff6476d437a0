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

/// A goal of the guide, and the account's progress.
struct UserGuideQuestInfo {
    UserGuideQuestInfo(const QuestData& data, int level, bool isCleared, bool isRewarded);

    const QuestData* Data;
    eGuideAchieveState State{};
    bool IsCleared, IsRewarded;
    /// Updates the state. If no hero's level is high enough, the goal is UnProgressed, even if it was reached, because
    /// the guide doesn't show it yet.
    void Judge(int level);
    int Index() const; // index in the account's data, which has two bits for each goal
    bool CanGetReward() const { return State == eGuideAchieveState::Complete; }
    bool IsOfLevel() const; // whether the goal is to reach a level
};

/// Small goals that introduce the game's features. The server counts progress. Goals without a condition only ask the
/// player to look at something; the client marks these as reached, even if the player found it without the guide. The
/// guide's button over the field is visible while a goal is open or a reward is waiting.
class AccountGuideAchieveInfo : public Mortal {
public:
    using Goal = std::shared_ptr<UserGuideQuestInfo>;
    static constexpr int Most = 80;

    void Init(
        // call whenever the account's data is loaded; the list of goals is filled on the next join
        const std::vector<uint8_t>& states);
    const std::vector<Goal>& GetUserGQInfoList() const { return goals; } // sorted by index
    // raised when goals were reached, or when new ones became available
    Signal<> OnChange;
    bool CanReceiveReward() const;

    void SetGuideAchieveIfNeed(); // updates the badge, and the buttons over the field
    Signal<bool> OnNeed;          // raised at each check: whether a goal is open or a reward is waiting
    void UpdateProgressState();   // call after a level-up, which may make more goals available
    void ClearGuideQuest(const std::vector<uint8_t>& indices);
    void OnTalk(int npc); // call when a talk starts
    /// Even if the window that called this has closed, the rewards are added and shown to the player.
    void RequestRewardToServer(const Goal& goal, std::function<void()> onRewarded);

    /// Whether the bags have room for these rewards. If not, tells the player.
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
    std::set<int> lookedAt; // goals that the server only learns about when their reward is claimed
    bool isListening = false, isListDue = true;
    RequestGuard claim;
};

AccountGuideAchieveInfo& GuideAchieveInfo(); // the guide goals of the current account
