#pragma once
#include "engine/Signal.h"
#include "engine/net/GSObject.h"
#include "ground/core/PerHero.h"

#include <functional>
#include <vector>

struct GuildDonateRewardData;
struct GuildQuestData;
struct GuildSkillData;
enum class GuildSkillType : uint8_t;
enum class eQuestCompleteType : int;

void UpdateGuildSkillStat(); // game/character: applies the skills to the hero's stats

/// The state of the activities in the hero's guild.
struct KnownActivities {
    int16_t guildQuestID = -1; // -1: there is no quest, or all are done
    int guildQuestCount = -1;

protected:
    int yesterdayAttendCount = -1, todayAttendCount = 0;
    bool isAttend = false, isAttendRewardReceive = false;
    mutable int m_curQuestIdx = -1;
    std::vector<const GuildSkillData*> skillList; // empty until the list is requested
};

/// What the members of the hero's guild can do: attend, donate, complete the daily quests and learn skills. Part of the
/// GuildManager.
class GuildActivities : public OfHero<KnownActivities> {
public:
    using Work = std::function<void()>;

    // Attendance.

    void GetGuildAttendInfo(Work after = {}); // requests the attendance data, unless it was requested recently
    void UpdateGuildAttendInfo(const GSObject& reply);
    void AttendCurrentCharacter();
    void ReceiveAttendReward() { isAttendRewardReceive = true; }
    bool IsAvailableReceiveAttendReward() const;
    int YesterdayAttendCount() const { return yesterdayAttendCount; }
    int TodayAttendCount() const { return todayAttendCount; }
    bool IsAttend() const { return isAttend; }
    bool IsAttendRewardReceive() const { return isAttendRewardReceive; }

    // Donations.

    /// Adds the player's donation to the guild's experience and funds, to today's total and to the player's own total.
    /// The server sends these sums only on request.
    void CountDonation(int points);
    std::vector<const GuildDonateRewardData*> DonateRewardList() const; // in ascending order; empty without a guild
    const GuildDonateRewardData* GetNextRewardStep() const; // the next reward to reach; null if there is none
    bool IsAvailableNextDonateReward() const;
    void GetNextDonateReward(Work after = {}); // claims the next reward from the server
    void GetDonateRewardAll();                 // claims all rewards that the guild has reached, one by one
    Signal<> OnRefreshMain;                    // attendance or donations have changed

    // Quests.

    std::vector<const GuildQuestData*> LoadGuildQuestData() const; // the quests of the hero's guild
    // index in LoadGuildQuestData, or -1; if the current quest isn't in that list, the last index found
    int GetCurrentQuestIdx() const;
    const GuildQuestData* GetCurrentGuildQuest() const;
    eQuestCompleteType CurrQuestType() const;
    bool IsAvailGetGuildQuestReward() const;
    bool AvailableGuildQuest() const; // false on a member's first day, in one edition
    void SetQuestCount(eQuestCompleteType type, int count);
    void AddQuestCount(eQuestCompleteType type);
    void ClearGuildQuest(eQuestCompleteType type);
    Signal<> OnRefreshQuest;

    // Skills.

    const std::vector<const GuildSkillData*>& SkillList() const { return skillList; } // learned skills, by slot index
    void SetSkillList(std::vector<const GuildSkillData*> skills);
    void Learn(const std::vector<int>& skillIds); // each skill replaces its previous level
    static int SlotIndexOf(GuildSkillType type);
    void RequestGuildSkillList(Work after = {});
    int GetApplySellPrice(int price) const;
    int GetApplyGrindingPrice(int price) const;
    Signal<> OnRefreshSkill;

private:
    int SkillShareOf(GuildSkillType type, int price) const;
};

namespace CommonUtil {
/// The price that a shop pays, including the guild's bonus and, if `bonusTown`, the town's.
int GetTotalSellPrice(int price, bool bonusTown);
} // namespace CommonUtil
