#include "ground/data/tables/quests/QuestLines.h"

#include "ground/data/tables/constants/Gifts.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/data/tables/maps/MapNames.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/texts/CustomUtilsText.h"
#include "ground/data/texts/TextReplacer.h"
#include "ground/data/texts/ThingTexts.h"

namespace {

std::string NpcName(int no) {
    const NpcDatas* npc = NPCDataManager::Instance()->GetNpcDatas(no);
    return npc ? CustomUtils::GetNpcName(npc) : cText::GetText(ThingTexts::Unknown);
}

std::string MonsterName(int id) {
    bool known = true;
    const MonsterGameData* monster = MonsterDataManager::Instance()->GetMobData(id, [&] { known = false; });
    return known ? monster->name : cText::GetText(ThingTexts::Unknown);
}

std::string RecipeName(int questCompleteId) {
    const MakeData* recipe = MakeDataManager::Instance()->GetMakeData_ByQuestCompleteID(questCompleteId);
    return cText::GetText(recipe ? recipe->make_name_id : ThingTexts::Unknown);
}

std::string GatheringName(int kind) {
    constexpr int texts[] = {261868, 261851, 261850, 260062};
    return cText::GetText(kind >= 1 && kind <= std::ssize(texts) ? texts[kind - 1] : ThingTexts::Unknown);
}

TextReplacer FilledLine(int textId, const char* place, const std::string& value) {
    return TextLocalizerExtensions::GetReplacer(cText::GetText(textId)).AddValue(place, value);
}

} // namespace

std::string CommonUtil::GetQuestTypeName(eQuestType type) {
    switch (type) {
    case eQuestType::MAIN: return cText::GetText(260086);
    case eQuestType::SUB: return cText::GetText(262224);
    case eQuestType::TUTORIAL: return cText::GetText(260094);
    case eQuestType::FIELD_OPEN: return cText::GetText(260095);
    case eQuestType::HIDDEN_FIELD_OPEN: return cText::GetText(260096);
    case eQuestType::JOB: return cText::GetText(260954);
    case eQuestType::DAILY: return cText::GetText(260108);
    case eQuestType::EVENT: return cText::GetText(260109);
    default: return cText::GetText(ThingTexts::Unknown);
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
    case eQuestCompleteType::NONE: return FilledLine(263002, NPC_NAME, NpcName(typeId)).Replace();
    case eQuestCompleteType::TUTORIAL:
        return FilledLine(263003, QUEST_DESCRIPTION, cText::GetText(nameId + 1)).Replace();
    case eQuestCompleteType::HUNT: return counted(FilledLine(263004, MONSTER_NAME, MonsterName(typeId)));
    case eQuestCompleteType::COLLECT: return counted(FilledLine(263005, QUEST_DESCRIPTION, cText::GetText(descId)));
    case eQuestCompleteType::ARRIVED: return GoToPlaceText(MapNameOf(typeId));
    case eQuestCompleteType::GATHERING:
        return counted(FilledLine(263006, MAP_NAME, MapNameOf(progressMapIndex) + " " + GatheringName(typeId)));
    case eQuestCompleteType::MAKE: return counted(FilledLine(263007, ITEM_NAME, RecipeName(typeId)));
    default: return cText::GetText(ThingTexts::Unknown);
    }
}

std::string CommonUtil::GetQuestConditionText(int processNum, const QuestData* questData) {
    using namespace ReplacingValueType;
    const auto [kind, target, mapIndex, count, descId] = questData->GetCondition(processNum);
    switch (kind) {
    case eQuestCompleteType::NONE: return FilledLine(263165, NPC_NAME, NpcName(questData->complete_npc_id)).Replace();
    case eQuestCompleteType::HUNT: return FilledLine(263166, MONSTER_NAME, MonsterName(target)).Replace();
    case eQuestCompleteType::COLLECT: return FilledLine(263167, ITEM_NAME, CommonUtil::QuestTextOf(descId)).Replace();
    case eQuestCompleteType::ARRIVED: return GoToPlaceText(MapNameOf(target));
    case eQuestCompleteType::GATHERING: return FilledLine(263169, ITEM_NAME, CommonUtil::QuestTextOf(descId)).Replace();
    case eQuestCompleteType::PLAY_PVP: return cText::GetText(263170);
    case eQuestCompleteType::MAKE: {
        const MakeData* recipe = MakeDataManager::Instance()->GetMakeData_ByQuestCompleteID(target);
        if (!recipe) return FilledLine(263171, ITEM_NAME, cText::GetText(ThingTexts::Unknown)).Replace();
        if (E_GIFT_TYPE(recipe->object_type) == E_GIFT_TYPE::HP_POTION)
            return FilledLine(263009, COUNT, "0").AddValue(MAX_COUNT, std::to_string(count)).Replace();
        const GiftData made(recipe->object_type, recipe->object_id, recipe->object_size);
        return FilledLine(263171, ITEM_NAME, Constants::GetGiftName(made)).Replace();
    }
    case eQuestCompleteType::TUTORIAL: return CommonUtil::QuestTextOf(questData->name_id + 1);
    default: return "";
    }
}

std::string CommonUtil::QuestTextOf(int id) { return cText::GetText(id, "TEXT_ERROR"); }

std::string CommonUtil::GoToPlaceText(const std::string& place) {
    return FilledLine(263168, ReplacingValueType::MAP_NAME, place).Replace();
}
