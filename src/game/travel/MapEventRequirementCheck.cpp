#include "engine/Numbers.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/travel/MapEventManager.h"
#include "ground/data/tables/constants/Rules.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/texts/RefusalTexts.h"
#include "user/badges/Notices.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/character/quests/CommonUtilQuests.h"

static int NumberOf(const std::string& text) {
    int number = 0;
    return TryParse(text, number) ? number : 0;
}

static int ClassBitsOf(std::string_view name) {
    for (const int bits : {1, 2, 4, 8, 15})
        if (EnumName(eMapEventReqCharClass{bits}) == name) return bits;
    return 0;
}

/// Returns the text id of the reason why the hero doesn't meet the condition, or 0 if the hero does.
static int Objection(const MAPEVENT_REQUIRE& need, const UserCharacterData& own) {
    switch (eMapEventRequireChar{need.Id}) {
    case eMapEventRequireChar::LEVEL:
        return own.Level() < NumberOf(need.Value1) || own.Level() > NumberOf(need.Value2) ? RefusalTexts::WrongLevel
                                                                                          : 0;
    case eMapEventRequireChar::SEX:
        return static_cast<int>(own.Gender) != NumberOf(need.Value1) ? RefusalTexts::WrongGender : 0;
    case eMapEventRequireChar::CLASS: {
        const int bits = static_cast<int>(Constants::ConvertMapEventReqCharClass(own.Job()));
        return bits & ~ClassBitsOf(need.Value1) ? RefusalTexts::WrongJob : 0;
    }
    default: return 0;
    }
}

static bool Holds(const MAPEVENT_REQUIRE& need, bool notify) {
    const auto own = FindOwnData();
    const int first = NumberOf(need.Value1), second = NumberOf(need.Value2);
    switch (need.Type) {
    case eMapEventRequireType::CHAR: {
        const int text = own ? Objection(need, *own) : 0;
        if (text && notify) WarnInField(text);
        return own && !text;
    }
    case eMapEventRequireType::QUEST: {
        const auto quest = own ? own->CharQuestInfo.GetDCharQuest(first) : nullptr;
        return quest && quest->StateType == CommonUtil::GetQuestState(eMapEventRequireQuest{need.Id}) &&
               (!quest->Data || own->Level() >= quest->Data->quest_limit_lv);
    }
    case eMapEventRequireType::MONSTER:
        return eMapEventRequireMonster{need.Id} != eMapEventRequireMonster::REMOVAL ||
               MonsterSpawnManager::Instance()->GetMonsterKillCount(first) >= std::max(second, 1);
    case eMapEventRequireType::TUTORIAL: {
        const int step = Lessons::tutorialStep();
        return Lessons::isPlayingMainTutorial() && !(step < first && step > second);
    }
    default: return true;
    }
}

bool MapEventManager::CheckRequireMapEvent(const MAPEVENT& mapEvent, bool notify) {
    for (const MAPEVENT_REQUIRE& need : mapEvent.RequireDataList) {
        if (need.Type == eMapEventRequireType::NONE) break;
        if (!Holds(need, notify)) return false;
    }
    return true;
}
