#include "game/npc/NpcQuestData.h"

#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

/// True if the hero still has a quest of this group, perhaps a later step started yesterday.
static bool HoldsOneOfItsGroup(const QuestData& quest, const CharacterQuestInfo& held) {
    return std::ranges::any_of(held.GetDCharQuestList(), [&](const auto& each) {
        return each->Data->quest_type == quest.quest_type && each->Data->daily_group_id == quest.daily_group_id;
    });
}

/// Whether the NPC offers this quest to the hero. Uses the same rules as the server.
static bool IsOnOffer(const QuestData& quest, const CharacterQuestInfo& held) {
    const eQuestType type = quest.eQuestType();
    if (type == eQuestType::SUB || type == eQuestType::JOB) return true;
    if (type != eQuestType::DAILY && type != eQuestType::EVENT) return false;
    const bool ranOut = type == eQuestType::DAILY ? held.IsDailyQuestRanOut() : held.IsEventQuestRanOut();
    return !ranOut && quest.quest_acceptable_date() && !HoldsOneOfItsGroup(quest, held) &&
           held.GetQuestConsumeCount(quest.daily_group_id) < quest.daily_max_count;
}

NpcQuestData::NpcQuestData(int npcNo) : npcNo(npcNo) {
    const auto character = FindOwnData();
    if (!character) return;
    const CharacterQuestInfo& held = character->CharQuestInfo;
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    const auto isHere = [&](int mapIndex) { return mapIndex < 1 || (map && mapIndex == map->MapIndex); };

    for (const auto& quest : held.GetDCharQuestList_byRequestNpc(npcNo)) {
        userQuestIDSet.insert(quest->Data->quest_id);
        if (quest->StateType == eQuestState::PROCESS && quest->m_bCanStart()) curRequestQuestList.push_back(quest);
    }
    for (const auto& quest : held.GetDCharQuestList_byCompleteNpc(npcNo))
        if (quest->StateType == eQuestState::FULFILL_CONDITION && quest->m_bCanStart() &&
            isHere(quest->Data->complete_map_index))
            curCompleteQuestList.push_back(quest);
    for (const QuestData* quest : QuestDataManager::Instance()->GetQuestDataList_ByRequestNpcID(npcNo))
        if (IsOnOffer(*quest, held) && !userQuestIDSet.contains(quest->quest_id) &&
            character->Level() >= quest->quest_limit_lv && isHere(quest->request_map_index))
            curAcceptableSubQuestList.push_back(quest);
}

bool NpcQuestData::isExistCompleteMainQuest() const {
    return std::ranges::any_of(curCompleteQuestList,
                               [](const auto& quest) { return quest->Data->eQuestType() == eQuestType::MAIN; });
}

eQuestMarkType NpcQuestData::questMarkType() const {
    if (isExistCompleteQuest()) return eQuestMarkType::COMPLETE;
    if (isExistRequestQuest()) return eQuestMarkType::REQUEST;
    return isExistAcceptableSubQuest() ? eQuestMarkType::ACCEPTABLE : eQuestMarkType::NONE;
}
