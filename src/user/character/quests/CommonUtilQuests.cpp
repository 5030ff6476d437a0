#include "user/character/quests/CommonUtilQuests.h"

#include "engine/Format.h"
#include "ground/data/tables/events/CollectDataManager.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "ground/data/tables/quests/eQuestType.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/character/quests/CharacterQuestInfo.h"
#include "user/character/quests/DCharQuest.h"

using cText::GetText;

namespace {

/// Map 0 means any map; the search then starts on the current one.
std::shared_ptr<MapNodeLeap> EventLeap(int mapIndex, eMAPEVENTType type, int id) {
    return std::make_shared<MapNodeEventLeap>(mapIndex ? mapIndex : CurrentMapIndex(), type, id, mapIndex);
}

} // namespace

eQuestState CommonUtil::GetQuestState(eMapEventRequireQuest state) {
    switch (state) {
    case eMapEventRequireQuest::PROCESS: return eQuestState::PROCESS;
    case eMapEventRequireQuest::FULLFILL_CONDITION: return eQuestState::FULFILL_CONDITION;
    default: return eQuestState::NONE;
    }
}

ePortalQuestState CommonUtil::GetQuestState(eQuestState state) {
    switch (state) {
    case eQuestState::NONE:
    case eQuestState::PROCESS: return ePortalQuestState::Progress;
    case eQuestState::FULFILL_CONDITION: return ePortalQuestState::FulfillCondition;
    default: return ePortalQuestState::None;
    }
}

bool CommonUtil::IsSameCompleteType(const QuestData* questData, int processNum, eQuestCompleteType kind, int typeId) {
    if (processNum != 1 && processNum != 2) return false;
    const auto condition = questData->GetCondition(processNum);
    return condition.kind == kind && condition.target == typeId;
}

std::string CommonUtil::GetQuestConditionText(int processNum, const DCharQuest& quest) {
    const auto condition = quest.Data->GetCondition(processNum);
    const bool first = processNum == 1;
    const bool reached = first ? quest.isCompleteQuestCount_01() : quest.isCompleteQuestCount_02();
    const std::string progress =
        Format("({0}/{1})", first ? quest.CurQuestCount_01() : quest.CurQuestCount_02(), condition.count);
    const auto ending = [&](int reachedText, const std::string& otherwise) {
        return CommonUtil::QuestTextOf(condition.descId) + " " + (reached ? GetText(reachedText) : otherwise);
    };
    switch (condition.kind) {
    case eQuestCompleteType::NONE: return ending(263158, "");
    case eQuestCompleteType::HUNT: return ending(263159, progress);
    case eQuestCompleteType::COLLECT: return ending(263160, progress);
    case eQuestCompleteType::ARRIVED: return ending(263161, "");
    case eQuestCompleteType::GATHERING: return ending(263162, progress);
    case eQuestCompleteType::PLAY_PVP: return ending(263163, progress);
    case eQuestCompleteType::MAKE: return ending(263164, progress);
    case eQuestCompleteType::TUTORIAL: return CommonUtil::QuestTextOf(quest.Data->name_id + 1);
    default: return "";
    }
}

std::shared_ptr<MapNodeLeap> CommonUtil::GetQuestProcessNode(const QuestData* questData, int processNum) {
    const auto [kind, target, mapIndex, count, descId] = questData->GetCondition(processNum);
    switch (kind) {
    case eQuestCompleteType::HUNT:
    case eQuestCompleteType::COLLECT: return std::make_shared<MapNodeMobLeap>(mapIndex, target);
    case eQuestCompleteType::ARRIVED: return std::make_shared<MapNodeXYLeap>(mapIndex);
    case eQuestCompleteType::GATHERING:
        if (const MAPEVENT* point = CollectDataManager::Instance()->FindPoint(
                mapIndex, [&](const CollectDatas& each) { return each.gatherType == eGatherType{target}; }))
            return std::make_shared<MapNodeEventLeap>(mapIndex, eMAPEVENTType::GATHERING, point->No);
        break;
    case eQuestCompleteType::MAKE:
        if (const MakeData* recipe = MakeDataManager::Instance()->GetMakeData_ByQuestCompleteID(target))
            return std::make_shared<MapNodeEventLeap>(mapIndex, eMAPEVENTType::NPC, recipe->npc_id);
        break;
    default: break;
    }
    OrvaneUIManager::DebugBreakPopup(
        Format("Cannot find quest process node. ({0}:{1})", questData->quest_id, processNum));
    return std::make_shared<MapNodeXYLeap>(mapIndex);
}

std::shared_ptr<MapNodeLeap> CommonUtil::GetQuestCompleteNode(const QuestData* questData) {
    const bool atPortal = questData->OpensField();
    return EventLeap(questData->complete_map_index, atPortal ? eMAPEVENTType::PORTAL : eMAPEVENTType::NPC,
                     questData->complete_npc_id);
}

std::shared_ptr<MapNodeLeap> CommonUtil::GetQuestRequestNode(const QuestData* questData) {
    return EventLeap(questData->request_map_index, eMAPEVENTType::NPC, questData->request_npc_id);
}
