// The badge of the menu's dungeons: lit while there is one that the player could enter.
#include "features/dungeon/DungeonCommands.h"
#include "features/dungeon/local/LocalGameCommands.h"
#include "features/dungeon/local/PlayerLocalGameData.h"
#include "game/hud/InducingObject.h"
#include "game/user/character/OwnData.h"
#include "game/user/character/UserCharacterData.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"

#include "game/field/JoinReply.h"
#include "game/field/MultiGameManager.h"
Routine DungeonCommands::RequestLocalDungeonInfo() {
    using namespace LocalGameCommands;
    constexpr float pause = 3;
    for (const auto type : {eLocalGameType::DAY_DUNGEON, eLocalGameType::INFINITE_TOWER, eLocalGameType::EXP_DUNGEON,
                            eLocalGameType::ELLY_DUNGEON})
        GetPlayerLocalGameData(type)->updatedTime = {}; // an entry may have been bought, and its answer lost
    co_yield nullptr;
    RequestLocalGame_Info(eLocalGameType::DAY_DUNGEON);
    co_yield CoroutineManager::Wait(pause);
    RequestLocalGame_Info(eLocalGameType::INFINITE_TOWER);
    co_yield CoroutineManager::Wait(pause);
    RequestLocalGame_Resource(UpdateDungeonInducing);
}

static const bool asksAtJoins = OnJoin.Add([] {
    const auto hub = MultiGameManager::Instance();
    const auto runner = CoroutineManager::Instance();
    runner->RemoveCoroutine(hub, hub->dungeonInfoRequestingRoutine);
    hub->dungeonInfoRequestingRoutine = runner->AddCoroutine(hub, DungeonCommands::RequestLocalDungeonInfo());
});

static void FindLevelLimits() {
    const auto lower = [](int& limit, int level) { limit = std::min(limit, level); };
    for (const DungeonData& row : DungeonDataManager::Instance()->dungeonInfoDataList()) {
        if (row.DungeonType() == DungeonData::Type::MultiDungeon)
            lower(*DungeonCommands::MultiDungeonLevelLimit, row.level_limit);
        if (row.DungeonType() == DungeonData::Type::EventMultiDungeon)
            lower(*DungeonCommands::EventMultiDungeonLevelLimit, row.level_limit);
    }
    for (const auto type : {eLocalGameType::ELLY_DUNGEON, eLocalGameType::EXP_DUNGEON})
        for (const InfiniteTowerData* stage : InfiniteTowerDataManager::Instance()->GetStageDataList(type))
            lower(*DungeonCommands::ResourceDungeonLevelLimit, stage->ed_level);
}

void DungeonCommands::UpdateDungeonInducing() {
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
