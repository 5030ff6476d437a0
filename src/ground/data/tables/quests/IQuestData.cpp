#include "ground/data/tables/quests/IQuestData.h"

#include "ground/core/Debugs.h"
#include "ground/data/tables/quests/QuestLines.h"
#include "ground/data/texts/cText.h"

IQuestData::IQuestData(int id, bool isGroup, const QuestData& first)
    : ID(id), isGroup(isGroup), questType(first.eQuestType()), requestMapIndex(first.request_map_index),
      consumingID(first.daily_group_id), maxCount(first.daily_max_count), levelLimit(first.quest_limit_lv) {
    if (questType != eQuestType::EVENT) from = to = DateTime::Now();
    else if (!DateTime::TryParse(first.start_date, from) || !DateTime::TryParse(first.end_date, to))
        Debugs::LogErrorFormat("The dates of the event quest {0} can't be read.", first.quest_id);
}

std::string SingleQuestData::name() const {
    const std::string type = CommonUtil::GetQuestTypeName(questType), title = cText::GetText(questData->name_id);
    if (questType == eQuestType::TUTORIAL || questData->quest_title_count < 1) return Format("[{0}] {1}", type, title);
    return Format("[{0}] {1}. {2}", type, questData->quest_title_count, title);
}

std::string SingleQuestData::description() const { return cText::GetText(questData->quest_desc_id); }

GroupQuestData::GroupQuestData(std::span<QuestData* const> quests, int id) : IQuestData(id, true, *quests.front()) {
    if (quests.size() == 1)
        Debugs::LogErrorFormat("그룹이라고 지정되어있으나, 그룹이 아닌 퀘스트가 존재합니다. {0}", quests[0]->chapter_id);
    for (const QuestData* quest : quests) childs.emplace_back(*quest, id);
}

std::string GroupQuestData::name() const {
    const std::string chapter = cText::GetText(childs[0].questData->chapter_id);
    return Format("[{0}] {1}", CommonUtil::GetQuestTypeName(questType), chapter);
}
