#pragma once
#include "ground/data/tables/quests/QuestData.h"
#include "sample/server/field/Room.h"
#include "user/character/quests/DCharQuest.h"

struct MAPEVENT;

template <> inline constexpr auto rowKey<QuestData> = &QuestData::quest_id;

/// A quest and how far it has come.
struct QuestInHand {
    const QuestData* row = nullptr;
    std::array<int, 2> counts{};

    int OpenCondition() const; // 1, then 2; 0 once both are reached
    bool Done() const { return OpenCondition() == 0; }
    /// Counts a monster's death on that map if the open condition asks for it, and tells which that is; else 0.
    int CountKill(int monsterId, int map);
    /// The same for anything else that is done as often as asked.
    int Count(eQuestCompleteType kind, int target, int map);
};

/// A character's quests: `character.Of<QuestLog>()`. It begins with the story's first.
struct QuestLog {
    QuestLog();
    std::map<eQuestPositionType, QuestInHand> held;
    /// In place of what is there, so that a test can begin anywhere. Refuses an unknown id with NOT_EXISTS.
    QuestInHand& Take(eQuestPositionType place, int questId);

    struct Day {
        long long number = 0;
        std::map<int, int> byGroup;
        int dailies = 0, events = 0; // rewarded
    };
    Day& Today(const World& world);
    LASTS(held, day)

private:
    Day day;
};

/// Counts for all quests of the played character. Gives the steps as a reply's "q" tells them; null if none was taken.
std::shared_ptr<GSArray> CountForQuests(User& user, eQuestCompleteType kind, int target);
/// What another of his party has slain beside him counts for him too; tells him so.
void CountKillFor(User& companion, int monsterId);

/// Gives what the row promises and writes it as the client reads it. Refuses if there is no room.
void PayReward(User& user, const QuestData& row, GSObject& reply);

/// The quests that open portals belong to the account: `user.account->Of<PortalQuests>()`.
struct PortalQuests {
    QuestInHand open, hidden; // without a row while none is held
    int step = 0;             // the last that was handed out
    int hiddenCleared = 0;    // a bit for each place

    void WriteTo(ByteArray& accountBlock) const;
    /// The step of the quest that a hero of that level begins there now; 0 if there is none.
    int Begin(int mapIndex, int level);
    /// Refuses a locked portal. The reply tells of the quest that this ends, and of the one that the next map begins
    /// for a hero of its level.
    void Pass(const MAPEVENT& portal, int toMapIndex, int level, GSObject& reply);
};
