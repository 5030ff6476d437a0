#include "ground/data/tables/quests/QuestData.h"

#include "ground/core/Debugs.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/maps/MapNames.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/data/tables/quests/QuestLines.h"
#include "ground/data/texts/ClientText.h"
#include "ground/data/texts/CustomUtilsText.h"
#include "ground/data/texts/TextReplacer.h"

namespace {

std::vector<std::string> ConditionLines(const QuestData& q, int count1, int count2) {
    std::vector<std::string> lines;
    if (q.quest_complete_type_01 != 0)
        lines.push_back(CommonUtil::GetQuestConditionFormat(
            q.eQuestCompleteType01(), q.quest_complete_type_id_01, q.quest_complete_desc_id_01,
            q.quest_progress_map_index, q.name_id, true, count1, q.quest_complete_count_01));
    if (q.quest_complete_type_02 != 0)
        lines.push_back(CommonUtil::GetQuestConditionFormat(
            q.eQuestCompleteType02(), q.quest_complete_type_id_02, q.quest_complete_desc_id_02,
            q.quest_progress_map_index_02, q.name_id, true, count2, q.quest_complete_count_02));
    return lines;
}

std::string NpcLine(const QuestData& quest) {
    return TextLocalizerExtensions::GetReplacer(ClientText::TEXT_177)
        .AddValue(ReplacingValueType::MAP_NAME, CommonUtil::MapNameOf(quest.complete_map_index))
        .AddValue(ReplacingValueType::NPC_NAME,
                  CustomUtils::GetNpcName(NPCDataManager::Instance()->GetNpcDatas(quest.complete_npc_id)))
        .Replace();
}

const EVENTPORTAL* OpenedPortal(const QuestData& quest) {
    const auto maps = MapDataManager::Instance();
    const int index = quest.complete_map_index;
    for (const MAPEVENT* event : maps->GetDataList_MAPEVENT(index / 100, index % 100))
        if (event->eEventType() == eMAPEVENTType::PORTAL && event->No == quest.complete_npc_id)
            return maps->GetData_EVENTPORTAL(event->EventTypeID);
    return nullptr;
}

std::string PortalLine(const QuestData& quest) {
    const EVENTPORTAL* portal = OpenedPortal(quest);
    if (!portal) Debugs::LogErrorFormat("Cannot find the portal that quest {0} opens.", quest.quest_id);
    return CommonUtil::GoToPlaceText(portal ? CommonUtil::MapNameOf(portal->MapIndex()) : "");
}

} // namespace

bool QuestData::OpensField() const {
    return eQuestType() == ::eQuestType::FIELD_OPEN || eQuestType() == ::eQuestType::HIDDEN_FIELD_OPEN;
}

QuestData::Condition QuestData::GetCondition(int number) const {
    if (number == 1)
        return {eQuestCompleteType01(), quest_complete_type_id_01, quest_progress_map_index, quest_complete_count_01,
                quest_complete_desc_id_01};
    return {eQuestCompleteType02(), quest_complete_type_id_02, quest_progress_map_index_02, quest_complete_count_02,
            quest_complete_desc_id_02};
}

int QuestData::OpenedMapIndex() const {
    const EVENTPORTAL* portal = OpenedPortal(*this);
    return portal ? portal->MapIndex() : 0;
}

std::vector<GiftData> QuestData::GetRewards() const {
    std::vector<GiftData> rewards;
    if (reward_gold > 0) rewards.emplace_back(E_GIFT_TYPE::GOLD, 0, reward_gold);
    if (reward_exp > 0) rewards.emplace_back(E_GIFT_TYPE::EXP, 0, reward_exp);
    if (reward_type_1 != 0) rewards.emplace_back(reward_type_1, reward_id_1, reward_count_1);
    if (reward_type_2 != 0) rewards.emplace_back(reward_type_2, reward_id_2, reward_count_2);
    if (reward_type_3 != 0) rewards.emplace_back(reward_type_3, reward_id_3, reward_count_3);
    return rewards;
}

std::vector<std::string> QuestData::GetQuestCondition(int count1, int count2) const {
    std::vector<std::string> lines = ConditionLines(*this, count1, count2);
    lines.push_back(NpcLine(*this));
    return lines;
}

std::vector<std::string> QuestData::GetQuestConditions(bool completeCondition) const {
    std::vector<std::string> lines = completeCondition
                                         ? ConditionLines(*this, quest_complete_count_01, quest_complete_count_02)
                                         : ConditionLines(*this, 0, 0);
    lines.push_back(OpensField() ? PortalLine(*this) : NpcLine(*this));
    return lines;
}

std::string QuestData::HandInLine() const {
    return !OpensField() ? NpcLine(*this) : OpenedPortal(*this) ? PortalLine(*this) : "";
}

bool QuestData::quest_acceptable_date() const {
    DateTime end;
    return eQuestType() != eQuestType::EVENT || (DateTime::TryParse(end_date, end) && ServerTime() < end);
}

bool QuestData::RemainPeriod() const {
    const DateTime now = ServerTime();
    DateTime start, end;
    return DateTime::TryParse(start_date, start) && DateTime::TryParse(end_date, end) && start < now && now < end;
}

QuestRewardPackageData QuestData::AsQuestRwdPackageData() const {
    return {static_cast<int16_t>(quest_complete_type_id_01), quest_complete_count_01, this};
}

LevelRewardPackageData QuestData::AsLevelRwdPackageData() const {
    return {static_cast<int16_t>(quest_complete_type_id_01), quest_complete_count_01, this};
}
