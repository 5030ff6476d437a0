#include "game/quest/talk/TalkQuestList.h"

#include "ground/data/tables/quests/QuestDataManager.h"
#include "user/character/quests/CharacterQuestInfo.h"

#include <algorithm>

static std::vector<const QuestData*> ChainOf(const QuestData& row) {
    if (row.daily_group_id < 1) return {};
    return QuestDataManager::Instance()->GetQuestDataList_ByDailyGroup(row.eQuestType(), row.daily_group_id);
}

static TalkQuestList::Quest Untaken(const QuestData* row) {
    const auto quest = std::make_shared<DCharQuest>(row, eQuestState::NONE);
    // the constructor marks a quest without conditions as fulfilled, but this one isn't accepted yet
    quest->StateType = eQuestState::NONE;
    return quest;
}

bool TalkQuestList::CountsByDay(const QuestData& row) {
    return row.eQuestType() == eQuestType::DAILY || row.eQuestType() == eQuestType::EVENT;
}

void TalkQuestList::Prepare(const CharacterQuestInfo& info) {
    for (const Quest& held : std::exchange(questDataList, {})) {
        questDataList.push_back(held);
        for (const QuestData* row : ChainOf(*held->Data)) {
            if (row->relay_seq > held->Data->relay_seq) questDataList.push_back(Untaken(row));
            std::erase(acceptaleQuestDataList, row);
        }
    }
    std::erase_if(acceptaleQuestDataList, [&](const QuestData* row) {
        const bool isSpent =
            CountsByDay(*row) && info.GetQuestConsumeCount(row->daily_group_id) >= row->daily_max_count;
        return isSpent || !row->quest_acceptable_date();
    });
}

std::vector<TalkQuestList::Row> TalkQuestList::Rows(const std::set<int>& openChapters) const {
    std::vector<Quest> quests = questDataList;
    for (const QuestData* row : acceptaleQuestDataList) quests.push_back(Untaken(row));

    std::vector<Row> rows;
    std::set<std::pair<int, int>> begun; // chains that have a header already, by type and group
    for (const Quest& quest : quests) {
        const QuestData& row = *quest->Data;
        if (ChainOf(row).size() < 2) {
            rows.push_back({quest, RowKind::Plain});
            continue;
        }
        const bool isFirst = begun.emplace(row.quest_type, row.daily_group_id).second;
        if (isFirst) rows.push_back({quest, RowKind::Header});
        if (openChapters.contains(row.daily_group_id))
            rows.push_back({quest, isFirst ? RowKind::Relay : RowKind::MaskedRelay});
    }
    return rows;
}

TalkQuestList::Quest TalkQuestList::Held(int questID) const {
    const auto found =
        std::ranges::find(questDataList, questID, [](const Quest& each) { return each->Data->quest_id; });
    return found == questDataList.end() ? nullptr : *found;
}
