#include "game/npc/NpcMapEventData.h"

#include "engine/Numbers.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "ground/data/tables/constants/Rules.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/data/tables/maps/cMap.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/badges/Notices.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/character/quests/CommonUtilQuests.h"

namespace {

using Type = eMapEventRequireType;

bool InPartyDungeon() { return GameSceneManager::Instance()->CurScene() == GameScene::MultiDungeon; }

std::optional<int> Number(const std::string& text) {
    int value;
    return TryParse(text, value) ? std::optional(value) : std::nullopt;
}

bool OrElseTell(bool holds, int textId) {
    if (!holds) WarnInField(textId);
    return holds;
}

bool IsOfClass(const std::string& name, JobBaseType job) try {
    const int64_t allowed = MembersOf(eMapEventReqCharClass{}).ValueOf(name);
    return (static_cast<int64_t>(Constants::ConvertMapEventReqCharClass(job)) & ~allowed) == 0;
} catch (const ArgumentError&) {
    return false;
}

bool Holds(const MAPEVENT_REQUIRE& need, const UserCharacterData& own) {
    const auto first = Number(need.Value1), second = Number(need.Value2);
    switch (need.Type) {
    case Type::CHAR:
        switch (eMapEventRequireChar{need.Id}) {
        case eMapEventRequireChar::LEVEL:
            return OrElseTell(own.Level() >= first.value_or(0) && own.Level() <= second.value_or(0),
                              RefusalTexts::WrongLevel);
        case eMapEventRequireChar::SEX:
            return OrElseTell(first == static_cast<int>(own.Gender), RefusalTexts::WrongGender);
        case eMapEventRequireChar::CLASS: return OrElseTell(IsOfClass(need.Value1, own.Job()), RefusalTexts::WrongJob);
        default: return true;
        }
    case Type::QUEST: {
        const auto quest = first ? own.CharQuestInfo.GetDCharQuest(*first) : nullptr;
        return quest && quest->StateType == CommonUtil::GetQuestState(eMapEventRequireQuest{need.Id});
    }
    case Type::MONSTER: {
        if (eMapEventRequireMonster{need.Id} != eMapEventRequireMonster::REMOVAL) return true;
        const int kills = MonsterSpawnManager::Instance()->GetMonsterKillCount(first.value_or(0));
        return kills != 0 && kills >= second.value_or(0);
    }
    case Type::TUTORIAL: {
        if (!Lessons::isPlayingMainTutorial() || !first || !second) return false;
        return Lessons::tutorialStep() >= *first || Lessons::tutorialStep() <= *second;
    }
    default: return true;
    }
}

} // namespace

NpcMapEventData::NpcMapEventData(const MAPEVENT& mapEvent, const MAPDATA& map)
    : mapEvent(&mapEvent),
      npcEvtRect(cMap::CreateRectFromMapEvent(mapEvent, map.Map_Width_Size, map.Map_Height_Size, map.Map_Link)),
      isExistObjectImg(mapEvent.ObjectImage != 0), evtSubType(mapEvent.eventSubType()) {
    for (const MAPEVENT_REQUIRE& need : mapEvent.RequireDataList)
        if (need.Type == Type::WHEN && need.Id == static_cast<int>(eMapEventRequireWhen::DUNGEON_CLEAR) &&
            InPartyDungeon())
            NpcEvtPlayType = eNpcMapEventPlayType::DUNGEON_EXIT_NPC;
}

bool NpcMapEventData::CheckRequireMapEvent() const {
    const auto own = FindOwnData();
    for (const MAPEVENT_REQUIRE& need : mapEvent->RequireDataList) {
        if (need.Type == Type::NONE) break;
        if (!own || !Holds(need, *own)) return false;
    }
    return true;
}

bool NpcMapEventData::CheckRect() const {
    const auto player = OwnCharacter();
    return player && CheckRect(player->playerHealth->HitAreaWorldCoord());
}

bool NpcMapEventData::CheckRect(const Rect& other) const { return cMap::RectCollision(npcEvtRect, other); }

void NpcMapEventData::OnPlayMapEvent() const {
    if (NpcEvtPlayType != eNpcMapEventPlayType::DUNGEON_EXIT_NPC || !InPartyDungeon()) return;
    GameSceneManager::Instance()->isPlayingMapEvent = true;
    if (const auto dungeonUI = BattleFieldUI::Instance()->ObjectOf(HudWidget::Dungeon)) dungeonUI->SetActive(false);
}
