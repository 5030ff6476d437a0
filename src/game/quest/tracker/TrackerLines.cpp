#include "game/quest/tracker/TrackerLines.h"

#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/data/tables/maps/MapNames.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/texts/CustomUtilsText.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/cText.h"
#include "user/character/quests/CommonUtilQuests.h"

static constexpr int MakeItemText = 262844;

namespace Place = ReplacingValueType;

static std::string NpcOf(int no) { return CustomUtils::GetNpcName(NPCDataManager::Instance()->GetNpcDatas(no)); }

std::string TrackerLines::Title(const QuestData& quest) {
    using enum eQuestType;
    constexpr std::pair<eQuestType, int> titles[] = {
        {MAIN, 262846},  {TUTORIAL, 262847}, {JOB, 262848},        {SUB, 262849},
        {DAILY, 262850}, {EVENT, 262851},    {FIELD_OPEN, 262852}, {HIDDEN_FIELD_OPEN, 262853},
    };
    for (const auto& [type, textId] : titles)
        if (type == quest.eQuestType())
            return FilledText(textId, {{Place::QUEST_NAME, CommonUtil::QuestTextOf(quest.name_id)}});
    return "";
}

static std::string GoToPlace(const std::string& place) {
    constexpr int goToText = 262836;
    return FilledText(goToText, {{Place::MAP_NAME, place}});
}

std::string TrackerLines::Condition(const QuestData& quest, int number) {
    const auto [kind, target, mapIndex, count, descId] = quest.GetCondition(number);
    if (target == 0) return cText::GetText(ThingTexts::Unknown);
    switch (kind) {
    case eQuestCompleteType::NONE: return FilledText(262837, {{Place::NPC_NAME, NpcOf(target)}});
    case eQuestCompleteType::HUNT:
        if (const MonsterGameData* monster = MonsterDataManager::Instance()->GetMobData(target))
            return FilledText(262838, {{Place::MONSTER_NAME, monster->name}});
        break;
    case eQuestCompleteType::COLLECT:
        return FilledText(262839, {{Place::DESCRIPTION, CommonUtil::QuestTextOf(descId)}});
    case eQuestCompleteType::ARRIVED: return GoToPlace(CommonUtil::MapNameOf(target));
    case eQuestCompleteType::GATHERING:
        if (constexpr int texts[] = {262840, 262841, 262842, 262843}; target >= 1 && target <= std::ssize(texts))
            return FilledText(texts[target - 1], {{Place::MAP_NAME, CommonUtil::MapNameOf(mapIndex)}});
        break;
    case eQuestCompleteType::MAKE:
        if (const MakeData* recipe = MakeDataManager::Instance()->GetMakeData_ByQuestCompleteID(target))
            return FilledText(MakeItemText, {{Place::ITEM_NAME, cText::GetText(recipe->make_name_id)}});
        break;
    case eQuestCompleteType::TUTORIAL:
        return FilledText(262845, {{Place::QUEST_NAME, CommonUtil::QuestTextOf(quest.name_id + 1)}});
    default: break;
    }
    return cText::GetText(ThingTexts::Unknown);
}

std::string TrackerLines::GoTo(const QuestData& quest) {
    if (quest.OpensField()) return GoToPlace(CommonUtil::MapNameOf(quest.OpenedMapIndex()));
    const std::string npc = NpcOf(quest.complete_npc_id);
    if (quest.complete_map_index == 0) return GoToPlace(npc);
    return GoToPlace(CommonUtil::MapNameOf(quest.complete_map_index)) + "\n               [F66FF66F]" + npc + "[/c]";
}
