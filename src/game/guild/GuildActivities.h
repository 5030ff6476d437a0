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

void UpdateGuildSkillStat(); // game/character: the hero's stats follow the skills

/// How far the playing hero's guild has come with what its members do.
struct KnownActivities {
    int16_t guildQuestID = -1; // -1: there is none, or all are done
    int guildQuestCount = -1;

protected:
    int yesterdayAttendCount = -1, todayAttendCount = 0;
    bool isAttend = false, isAttendRewardReceive = false;
    mutable int m_curQuestIdx = -1;
    std::vector<const GuildSkillData*> skillList; // empty until it is first asked for
};

/// What the members of the player's guild do: they attend, donate, fulfil the day's quests and learn skills. One of the
/// GuildManager's parts.
class GuildActivities : public OfHero<KnownActivities> {
public:
    using Work = std::function<void()>;

    // Attendance.

    void GetGuildAttendInfo(Work after = {}); // asks the server, unless it did so a moment ago
    void UpdateGuildAttendInfo(const GSObject& reply);
    void AttendCurrentCharacter();
    void ReceiveAttendReward() { isAttendRewardReceive = true; }
    bool IsAvailableReceiveAttendReward() const;
    int YesterdayAttendCount() const { return yesterdayAttendCount; }
    int TodayAttendCount() const { return todayAttendCount; }
    bool IsAttend() const { return isAttend; }
    bool IsAttendRewardReceive() const { return isAttendRewardReceive; }

    // Donations.

    /// A member's gift of points, which counts for the guild's experience and purse, for the day and for himself. The
    /// server tells these sums only when it is asked for the guild.
    void CountDonation(int points);
    std::vector<const GuildDonateRewardData*> DonateRewardList() const; // by rising step; empty without a guild
    const GuildDonateRewardData* GetNextRewardStep() const;             // the first that isn't reached; null if all are
    bool IsAvailableNextDonateReward() const;
    void GetNextDonateReward(Work after = {}); // takes it from the server
    void GetDonateRewardAll();                 // one after the other, as far as the guild has come
    Signal<> OnRefreshMain;                    // attendance or donations

    // Quests.

    std::vector<const GuildQuestData*> LoadGuildQuestData() const; // of the player's guild
    int GetCurrentQuestIdx() const; // among them, or -1; for one that isn't there, the last one that was
    const GuildQuestData* GetCurrentGuildQuest() const;
    eQuestCompleteType CurrQuestType() const;
    bool IsAvailGetGuildQuestReward() const;
    bool AvailableGuildQuest() const; // not in a member's first days
    void SetQuestCount(eQuestCompleteType type, int count);
    void AddQuestCount(eQuestCompleteType type);
    void ClearGuildQuest(eQuestCompleteType type);
    Signal<> OnRefreshQuest;

    // Skills.

    const std::vector<const GuildSkillData*>& SkillList() const { return skillList; } // learned levels, by slot index
    void SetSkillList(std::vector<const GuildSkillData*> skills);
    void Learn(const std::vector<int>& skillIds); // each takes the place of the level before
    static int SlotIndexOf(GuildSkillType type);
    void RequestGuildSkillList(Work after = {});
    int GetApplySellPrice(int price) const;
    int GetApplyGrindingPrice(int price) const;
    Signal<> OnRefreshSkill;

private:
    int SkillShareOf(GuildSkillType type, int price) const;
};

namespace CommonUtil {
/// What a shop pays, with what the guild adds, and the town.
int GetTotalSellPrice(int price, bool bonusTown);
} // namespace CommonUtil
