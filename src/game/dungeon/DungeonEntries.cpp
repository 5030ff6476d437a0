#include "game/dungeon/DungeonEntries.h"

#include "game/dungeon/PlayerLocalGameData.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

static void FindLevelLimits() {
    const auto lower = [](int& limit, int level) { limit = std::min(limit, level); };
    for (const DungeonData& row : DungeonDataManager::Instance()->dungeonInfoDataList()) {
        if (row.DungeonType() == DungeonData::Type::MultiDungeon)
            lower(*DungeonEntries::MultiDungeonLevelLimit, row.level_limit);
        if (row.DungeonType() == DungeonData::Type::EventMultiDungeon)
            lower(*DungeonEntries::EventMultiDungeonLevelLimit, row.level_limit);
    }
    for (const auto type : {eLocalGameType::ELLY_DUNGEON, eLocalGameType::EXP_DUNGEON})
        for (const InfiniteTowerData* stage : InfiniteTowerDataManager::Instance()->GetStageDataList(type))
            lower(*DungeonEntries::ResourceDungeonLevelLimit, stage->ed_level);
}

void DungeonEntries::UpdateDungeonInducing() {
    if (*MultiDungeonLevelLimit == UnknownLevel) FindLevelLimits();
    const PlayerLocalGames& games = *OwnLocalGames;
    const UserCharacterData& own = OwnData();
    const auto floors = InfiniteTowerDataManager::Instance()->GetMonsterTowerList();

    int entries = games.day.curPoint;
    const auto contents = CustomConfig::ContentsActivationSetting();
    if (contents && contents->ActivateInfiniteTower() && games.tower.floor < std::ssize(floors))
        entries += games.tower.curPoint + games.tower.Reloaded();
    if (own.Level() >= *MultiDungeonLevelLimit) entries += own.MultiDungeonTicket();
    if (own.Level() >= *ResourceDungeonLevelLimit) entries += games.elly.curPoint + games.exp.curPoint;
    if (own.Level() >= *EventMultiDungeonLevelLimit) entries += own.EventMultiDungeonTicket();
    InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::DUNGEON, entries >= 1);
}
IMPLEMENT_HOOK(UpdateDungeonInducing, DungeonEntries::UpdateDungeonInducing);
