#pragma once
#include "ground/data/tables/quests/QuestData.h"
#include "sample/server/field/Room.h"
#include "user/character/quests/DCharQuest.h"

struct MAPEVENT;

template <> inline constexpr auto rowKey<QuestData> = &QuestData::quest_id;

/// A quest and its progress.
struct QuestInHand {
    const QuestData* row = nullptr;
    std::array<int, 2> counts{};

    int OpenCondition() const; // 1 or 2; 0 if both are fulfilled
    bool Done() const { return OpenCondition() == 0; }
    /// Counts a kill on that map if the current condition needs it. Returns the number of the condition, or 0.
    int CountKill(int monsterId, int map);
    /// Counts another kind of action in the same way, such as gathering or crafting.
    int Count(eQuestCompleteType kind, int target, int map);
};

/// A character's quests: `character.Of<QuestLog>()`. It starts with the first quest of the story.
struct QuestLog {
    QuestLog();
    std::map<eQuestPositionType, QuestInHand> held;
    /// Replaces the quest at that position, so that tests can start anywhere. Refuses an unknown id with NOT_EXISTS.
    QuestInHand& Take(eQuestPositionType place, int questId);

    struct Day {
        long long number = 0;
        std::map<int, int> byGroup;
        int dailies = 0, events = 0; // completed today
    };
    Day& Today(const World& world);
    SAVED_FIELDS(held, day)

private:
    Day day;
};

/// Counts an action for all quests of the current character. Returns the progress in the format of a reply's "q"; null
/// if there is none.
std::shared_ptr<GSArray> CountForQuests(User& user, eQuestCompleteType kind, int target);
/// Counts a kill by another party member, and tells the user.
void CountKillFor(User& companion, int monsterId);

/// The reward without `reward_gold` and `reward_exp`, which have keys of their own in the replies.
std::vector<GiftData> GiftsOf(QuestData row);
/// Gives the quest's reward, and writes it in the client's format. Refuses if there is no room.
void PayReward(User& user, const QuestData& row, GSObject& reply);

/// The quests that open portals, which belong to the account: `user.account->Of<PortalQuests>()`.
struct PortalQuests {
    QuestInHand open, hidden; // row is null if there is none
    int step = 0;             // the step of the last quest given
    int hiddenCleared = 0;    // one bit per position

    void WriteTo(ByteArray& accountBlock) const;
    /// Starts the quest for this map and level. Returns its step, or 0 if there is none.
    int Begin(int mapIndex, int level);
    /// Refuses a locked portal. Writes into the reply which quest this completes, and which one the next map starts.
    void Pass(const MAPEVENT& portal, int toMapIndex, int level, GSObject& reply);
};
