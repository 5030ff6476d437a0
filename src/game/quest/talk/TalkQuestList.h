#pragma once
#include <memory>
#include <set>
#include <vector>

class CharacterQuestInfo;
class DCharQuest;
struct QuestData;

/// The quests listed in the quest panel of a talk.
struct TalkQuestList {
    using Quest = std::shared_ptr<DCharQuest>;
    std::vector<Quest> questDataList; // accepted quests
    std::vector<const QuestData*> acceptaleQuestDataList;

    /// Adds the rest of its chain after each accepted quest. Removes offers that are used up, have ended, or are part
    /// of such a chain.
    void Prepare(const CharacterQuestInfo& info);

    enum class RowKind { Plain, Header, Relay, MaskedRelay };
    struct Row {
        Quest quest; // if the quest is only offered, it has no state
        RowKind kind;
    };
    /// The rows to show. A chain has a header, followed by its quests if its group is expanded.
    std::vector<Row> Rows(const std::set<int>& openChapters) const;

    Quest Held(int questID) const;
    static bool CountsByDay(const QuestData& row);
};
