#include "game/quest/CommonUtilQuests.h"

#include "engine/Format.h"
#include "game/user/records/DCharQuest.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/util/CustomUtilsText.h"
#include "ground/data/tables/constants/Gifts.h"
#include "ground/data/tables/events/CollectDataManager.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "ground/data/tables/quests/eQuestType.h"
#include "ground/data/texts/TextReplacer.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

using cText::GetText;

namespace {

std::string NpcName(int no) {
    const NpcDatas* npc = NPCDataManager::Instance()->GetNpcDatas(no);
    return npc ? CustomUtils::GetNpcName(npc) : GetText(QuestTexts::Unknown);
}

std::string MonsterName(int id) {
    bool known = true;
    const MonsterGameData* monster = MonsterDataManager::Instance()->GetMobData(id, [&] { known = false; });
    return known ? monster->name : GetText(QuestTexts::Unknown);
}

std::string RecipeName(int questCompleteId) {
    const MakeData* recipe = MakeDataManager::Instance()->GetMakeData_ByQuestCompleteID(questCompleteId);
    return GetText(recipe ? recipe->make_name_id : QuestTexts::Unknown);
}

std::string GatheringName(int kind) {
    constexpr int texts[] = {261868, 261851, 261850, 260062};
    return GetText(kind >= 1 && kind <= std::ssize(texts) ? texts[kind - 1] : QuestTexts::Unknown);
}

TextReplacer Line(int textId, const char* place, const std::string& value) {
    return TextLocalizerExtensions::GetReplacer(GetText(textId)).AddValue(place, value);
}

/// With map 0 the event may be in any map, and the search begins in the current one.
std::shared_ptr<MapNodeLeap> EventLeap(int mapIndex, eMAPEVENTType type, int id) {
    const MAPDATA* current = mapIndex ? nullptr : GameSettingsManager::Instance()->CurCurMapData();
    return std::make_shared<MapNodeEventLeap>(current ? current->MapIndex : mapIndex, type, id, mapIndex);
}

/// The map's first of that kind, or null.
const MAPEVENT* GatheringPoint(int mapIndex, eGatherType kind) {
    for (const MAPEVENT* event : MapDataManager::Instance()->GetDataList_MAPEVENT(mapIndex / 100, mapIndex % 100)) {
        if (event->eEventType() != eMAPEVENTType::GATHERING) continue;
        const CollectDatas* point = CollectDataManager::Instance()->GetCollectData(event->EventTypeID);
        if ((point ? point->gatherType : eGatherType::None) == kind) return event;
    }
    return nullptr;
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

std::string CommonUtil::GetQuestTypeName(eQuestType type) {
    switch (type) {
    case eQuestType::MAIN: return GetText(260086);
    case eQuestType::SUB: return GetText(262224);
    case eQuestType::TUTORIAL: return GetText(260094);
    case eQuestType::FIELD_OPEN: return GetText(260095);
    case eQuestType::HIDDEN_FIELD_OPEN: return GetText(260096);
    case eQuestType::JOB: return GetText(260954);
    case eQuestType::DAILY: return GetText(260108);
    case eQuestType::EVENT: return GetText(260109);
    default: return GetText(QuestTexts::Unknown);
    }
}

std::string CommonUtil::GetQuestConditionFormat(eQuestCompleteType kind, int typeId, int descId, int progressMapIndex,
                                                int nameId, bool preFormat, int count, int completeCount) {
    using namespace ReplacingValueType;
    const auto counted = [&](TextReplacer text) {
        return text.AddValue(COUNT, preFormat ? std::to_string(count) : "{0}")
            .AddValue(MAX_COUNT, preFormat ? std::to_string(completeCount) : "{1}")
            .Replace();
    };
    switch (kind) {
    case eQuestCompleteType::NONE: return Line(263002, NPC_NAME, NpcName(typeId)).Replace();
    case eQuestCompleteType::TUTORIAL: return Line(263003, QUEST_DESCRIPTION, GetText(nameId + 1)).Replace();
    case eQuestCompleteType::HUNT: return counted(Line(263004, MONSTER_NAME, MonsterName(typeId)));
    case eQuestCompleteType::COLLECT: return counted(Line(263005, QUEST_DESCRIPTION, GetText(descId)));
    case eQuestCompleteType::ARRIVED: return Line(263168, MAP_NAME, MapNameOf(typeId)).Replace();
    case eQuestCompleteType::GATHERING:
        return counted(Line(263006, MAP_NAME, MapNameOf(progressMapIndex) + " " + GatheringName(typeId)));
    case eQuestCompleteType::MAKE: return counted(Line(263007, ITEM_NAME, RecipeName(typeId)));
    default: return GetText(QuestTexts::Unknown);
    }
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

std::string CommonUtil::GetQuestConditionText(int processNum, const QuestData* questData) {
    using namespace ReplacingValueType;
    const auto [kind, target, mapIndex, count, descId] = questData->GetCondition(processNum);
    switch (kind) {
    case eQuestCompleteType::NONE: return Line(263165, NPC_NAME, NpcName(questData->complete_npc_id)).Replace();
    case eQuestCompleteType::HUNT: return Line(263166, MONSTER_NAME, MonsterName(target)).Replace();
    case eQuestCompleteType::COLLECT: return Line(263167, ITEM_NAME, CommonUtil::QuestTextOf(descId)).Replace();
    case eQuestCompleteType::ARRIVED: return Line(263168, MAP_NAME, MapNameOf(target)).Replace();
    case eQuestCompleteType::GATHERING: return Line(263169, ITEM_NAME, CommonUtil::QuestTextOf(descId)).Replace();
    case eQuestCompleteType::PLAY_PVP: return GetText(263170);
    case eQuestCompleteType::MAKE: {
        const MakeData* recipe = MakeDataManager::Instance()->GetMakeData_ByQuestCompleteID(target);
        if (!recipe) return Line(263171, ITEM_NAME, GetText(QuestTexts::Unknown)).Replace();
        if (E_GIFT_TYPE(recipe->object_type) == E_GIFT_TYPE::HP_POTION)
            return Line(263009, COUNT, "0").AddValue(MAX_COUNT, std::to_string(count)).Replace();
        const GiftData made(recipe->object_type, recipe->object_id, recipe->object_size);
        return Line(263171, ITEM_NAME, Constants::GetGiftName(made)).Replace();
    }
    case eQuestCompleteType::TUTORIAL: return CommonUtil::QuestTextOf(questData->name_id + 1);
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
        if (const MAPEVENT* point = GatheringPoint(mapIndex, eGatherType{target}))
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

std::string CommonUtil::QuestTextOf(int id) { return GetText(id, "TEXT_ERROR"); }

std::string CommonUtil::MapNameOf(int mapIndex) {
    const MAPDATA* map = MapDataManager::Instance()->GetMAPDataByMapIndex(mapIndex);
    return map ? map->Name : "";
}
