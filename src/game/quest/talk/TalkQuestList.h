#pragma once
#include <memory>
#include <set>
#include <vector>

class CharacterQuestInfo;
class DCharQuest;
struct QuestData;

/// The quests that the panel of a talk lists.
struct TalkQuestList {
    using Quest = std::shared_ptr<DCharQuest>;
    std::vector<Quest> questDataList; // the held ones
    std::vector<const QuestData*> acceptaleQuestDataList;

    /// Puts the rest of its chain behind each held quest, and drops offers that are spent, ended or of such a chain.
    void Prepare(const CharacterQuestInfo& info);

    enum class RowKind { Plain, Header, Relay, MaskedRelay };
    struct Row {
        Quest quest; // of an offer: one without a state
        RowKind kind;
    };
    /// A chain has a header, and its quests below that if its group is among the open ones.
    std::vector<Row> Rows(const std::set<int>& openChapters) const;

    Quest Held(int questID) const;
    static bool CountsByDay(const QuestData& row);
};
