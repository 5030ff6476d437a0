#include "features/dungeon/local/LocalGameCommands.h"

#include "engine/Numbers.h"
#include "features/dungeon/DungeonTerms.h"
#include "features/dungeon/local/GameScene_PlayLocal.h"
#include "features/dungeon/party/MultiDungeonUI.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/dungeon/DungeonEntries.h"
#include "game/dungeon/PlayerLocalGameData.h"
#include "game/field/JoinReply.h"
#include "game/hub/MultiGameManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/travel/WayOut.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/dungeons/InfiniteTowerData.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/monsters/RandomDataManager.h"
#include "ground/net/AskAndTell.h"
#include "ground/net/NonBlockingRequests.h"
#include "ground/net/Protocol.h"
#include "ground/net/RequestGuard.h"
#include "ground/net/ResultCode.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/scenes/MapLoadingScreen.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Balance.h"
#include "user/account/Gains.h"
#include "user/character/OwnData.h"
#include "user/services/InAppTracker.h"

using Answer = RequestGuard::Answer;
using enum eLocalGameType;

namespace {

struct Commands {
    const Protocol *start, *restart, *end, *info;
};

struct Asking {
    RequestGuard guard;
    std::vector<LocalGameCommands::Action> afterwards; // actions of all callers since the request was sent
};

struct State {
    const InfiniteTowerData* stage = nullptr;
    const Protocol* startProtocol = nullptr; // the command that starts the tower after the countdown
    Record startObject;                      // the payload of that command
    RequestGuard starting, ending, leaving, buying;
    Asking tower, day, resource;
};
PerRun<State> state;

const Commands& CommandsOf(eLocalGameType type) {
    static const Commands tower{Protocol::REQUEST_MONSTER_TOWER_START, Protocol::REQUEST_MONSTER_TOWER_RESTART,
                                Protocol::REQUEST_MONSTER_TOWER_END, Protocol::REQUEST_MONSTER_TOWER_INFO};
    static const Commands day{Protocol::REQUEST_DAY_DUNGEON_START, Protocol::REQUEST_DAY_DUNGEON_RESTART,
                              Protocol::REQUEST_DAY_DUNGEON_END, Protocol::REQUEST_DAY_DUNGEON_INFO};
    static const Commands resource{Protocol::EG_DUNGEON_START, Protocol::REQUEST_EG_DUNGEON_RESTART,
                                   Protocol::EG_DUNGEON_END, Protocol::EG_DUNGEON_INFO};
    return type == INFINITE_TOWER ? tower : type == DAY_DUNGEON ? day : resource;
}

bool IsInside() { return GameSceneManager::Instance()->CurScene() == GameScene::LocalDungeon; }
Ref<GameScene_PlayLocal> Scene() { return IsInside() ? GameScene_PlayLocal::Current() : nullptr; }
void ShowLoadingScreen(bool show) {
    if (const auto screen = GameSceneManager::Instance()->mapLoadingPageScreen) screen->Show(show);
}
void Die() {
    if (const auto own = OwnCharacter()) own->playerHealth->StartPlayDeath(0);
}

void LoadLocalGameMap(const InfiniteTowerData& stage) {
    OwnChannel().StartMapLoad();
    const MAPDATA* map = MapDataManager::Instance()->GetMAPDataByMapIndex(stage.map_index);
    if (const auto own = OwnCharacter()) {
        PlayerHealth& health = *own->playerHealth;
        own->characterState->isDying ? health.Rebirth(health.MaxHP()) : health.SetHP(health.MaxHP());
    }
    NextMap() = map ? RequestMapData(*map) : RequestMapData();
    NextMap().StartGame();
    if (const auto hud = BattleFieldUI::Instance()->multiDungeonUI) hud->Init(stage);
}

/// Loads the dungeon's scene, also for the next stage. `prepare` is called there before the stage's map is loaded.
void EnterTower(const InfiniteTowerData& stage, std::function<void(GameScene_PlayLocal&)> prepare) {
    InAppTracker::LocalDungeonStart(stage.floor_seq);
    ShowLoadingScreen(true);
    state->stage = &stage;
    CharacterManager::Instance()->RemoveAllCharGameObjects(false);
    RandomDataManager::Instance()->Seed = 0;
    GameSceneManager::Instance()->LoadScene(GameScene::LocalDungeon, [&stage, prepare = std::move(prepare)] {
        prepare(*Scene());
        LoadLocalGameMap(stage);
        OwnChannel().OnResponse(true);
    });
}

/// Reopens the result, since the window with the choice of the next stage has closed.
void StayInside() {
    if (const auto scene = Scene()) scene->ShowResultAgain();
}

void StartRefused(eLocalGameType type, const ResultCode* code) {
    OwnChannel().OnRefused();
    const bool isStale =
        type == DAY_DUNGEON ? code == ResultCode::DAY_DUNGEON_DIFF : code == ResultCode::DUNGEON_NOT_START_CONDITION;
    if (isStale) LocalGameCommands::GetPlayerLocalGameData(type)->updatedTime = {};
    if (code == ResultCode::PLAYER_ALREADY_DIE) Die();
    StayInside();
}

void RequestStart(const InfiniteTowerData& stage, eLocalGameType type, const Protocol* command) {
    const auto readable = [](const Record& reply) { RecordReader("a start", *reply).Get<int>("1"); };
    const auto answered = [&stage, type, gaveUp = false](const Answer& answer) mutable {
        if (gaveUp) { // a late reply: the server has let the player in after all
            if (answer) LocalGameCommands::Request_OUT_LOCAL_DUNGEON();
            return;
        }
        gaveUp = !answer;
        if (!answer) return StartRefused(type, answer.code);
        EnterTower(stage, [&stage, type, code = answer.reply->GetInt("1")](GameScene_PlayLocal& scene) {
            scene.StartStage(stage, type, code);
        });
    };
    AskAndTell(state->starting, command, Keys({{"1", int{stage.floor_seq}}}), readable, answered);
}

void PrepareTower(const InfiniteTowerData& stage, const Protocol* command) {
    EnterTower(stage, [&stage, command](GameScene_PlayLocal& scene) {
        state->startObject = Keys({{"1", stage.GetMonsterTowerFloor()}});
        state->startProtocol = command;
        scene.StartStage(stage, INFINITE_TOWER, -1);
        scene.waitingStart = true;
    });
}

void AskServer(Asking& asking, const Protocol* command, LocalGameCommands::Action afterAction,
               std::function<void(const Record&)> update) {
    if (afterAction) asking.afterwards.push_back(std::move(afterAction));
    asking.guard.Ask(command, Keys({}), std::move(update), [&asking](const Answer& answer) {
        const auto afterwards = std::exchange(asking.afterwards, {});
        if (answer)
            for (const auto& each : afterwards) each();
    });
}

} // namespace

PlayerLocalGameData* LocalGameCommands::GetPlayerLocalGameData(eLocalGameType type) {
    switch (type) {
    case INFINITE_TOWER: return &OwnLocalGames->tower;
    case DAY_DUNGEON: return &OwnLocalGames->day;
    case EXP_DUNGEON: return &OwnLocalGames->exp;
    case ELLY_DUNGEON: return &OwnLocalGames->elly;
    default: return nullptr;
    }
}

const InfiniteTowerData* LocalGameCommands::LocalGameData() { return state->stage; }

// Starting.

void LocalGameCommands::StartLocalGame(const InfiniteTowerData& stageData, eLocalGameType type) {
    const auto own = OwnCharacter();
    if (!IsInside() && own && own->characterState->isDying) return;
    if (!IsInside() && !DungeonTerms::HoldsWeapon()) return;
    if (!GetPlayerLocalGameData(type) || !OwnChannel().OnChoice()) return StayInside();
    const Commands& commands = CommandsOf(type);
    const Protocol* command = IsInside() ? commands.restart : commands.start;
    type == INFINITE_TOWER ? PrepareTower(stageData, command) : RequestStart(stageData, type, command);
}

// By now the map has loaded, so the channel's own request is finished.
void LocalGameCommands::sendLocalGame_Start() {
    const auto readable = [](const Record& reply) { RecordReader("the tower's start", *reply).Get<int>("1"); };
    const auto answered = [scene = Scene(), gaveUp = false](const Answer& answer) mutable {
        if (!scene || gaveUp) return;
        gaveUp = !answer;
        scene->waitingStart = false;
        if (answer) return scene->SetStageAcceptCode(answer.reply->GetInt("1"));
        const auto& [room, channel, seed] = OwnChannel().previousChannelData;
        OwnChannel().SetInfo(room, channel, seed);
        if (answer.code == ResultCode::PLAYER_ALREADY_DIE) Die();
        const bool isLost =
            answer.code == ResultCode::PLAYER_ALREADY_DIE || answer.code == ResultCode::DUNGEON_TIME_OVER;
        if (isLost) return scene->EndStage(false);
        scene->ClearStage(); // no more monsters may appear
        scene->ExitScene();
    };
    state->starting.Ask(state->startProtocol, state->startObject, readable, answered);
}

// Ending.

/// The reply contains either one gift or an array of them.
static void TakeGifts(const Record& reply) {
    const GSDataWrapper* gifts = reply->Find("1");
    if (gifts && gifts->Is<Record>()) AccountDataManager::GainGoods(gifts->GetGSObject());
    else TakeGains(reply, {.goods = "1"});
}

void LocalGameCommands::RequestLocalGame_End(eLocalGameType type, const Record& sendObj, bool isCleared,
                                             std::function<void(bool isCleared)> showResultUI) {
    const auto toAccount = [type, isCleared, stage = state->stage](const Record& reply) {
        TakeGifts(reply);
        if (type != INFINITE_TOWER) TakeGains(reply, {.exp = "3"});
        OwnLocalGames->tower.gsClearObj = reply;
        GetPlayerLocalGameData(type)->OnStageEnd(*stage, isCleared);
        InAppTracker::LocalDungeonComplete(stage->floor_seq);
    };
    const auto toScene = [=, scene = Scene(), gaveUp = false](const Answer& answer) mutable {
        if (!scene || gaveUp) return;
        CharacterManager::Instance()->RemoveAllCharGameObjects(false);
        if (answer) return showResultUI(isCleared);
        if (answer.code == ResultCode::DUNGEON_TIME_OVER) { // the season has ended, so the stage doesn't count
            if (isCleared) answer.reply->PutInt("2", 0);
            answer.reply->PutBool("IsSeasonChanged", true);
            OwnLocalGames->tower.gsClearObj = answer.reply;
            return showResultUI(false);
        }
        gaveUp = true;
        scene->ExitScene();
    };
    state->ending.Ask(CommandsOf(type).end, sendObj, toAccount, toScene);
}

void LocalGameCommands::Request_OUT_LOCAL_DUNGEON(Action onRefused) {
    if (!state->leaving.IsOpen()) return;
    if (!OwnChannel().OnRequest()) {
        if (onRefused) onRefused();
        return;
    }
    const auto read = [](const Record& answer) {
        const RecordReader reply("the way out", *answer);
        NextMap() = {reply.Get<int>("3"), 0, ToInt(reply.Get<float>("1")), std::abs(ToInt(reply.Get<float>("2")))};
        if (const auto own = OwnCharacter())
            own->playerHealth->ResetStatus(reply.Get<int>("4"), 0, reply.Get<int>("5"));
    };
    const auto answered = [onRefused](const Answer& answer) {
        if (answer) return GameSceneManager::Instance()->LoadScene(GameScene::Field);
        OwnChannel().OnRefused();
        if (!WayOut::LeadsOnFromRefusal() && onRefused) onRefused();
    };
    state->leaving.Ask(Protocol::REQUEST_OUT_LOCAL_DUNGEON, Keys({}), read, answered);
}

void LocalGameCommands::LeaveIfInside() {
    if (const auto scene = Scene()) scene->ExitScene();
}

// Remaining entries.

void LocalGameCommands::RequestLocalGame_Info(eLocalGameType type, Action afterAction, bool forceUpdate) {
    if (type == EXP_DUNGEON || type == ELLY_DUNGEON)
        return RequestLocalGame_Resource(std::move(afterAction), forceUpdate);
    PlayerLocalGameData* own = GetPlayerLocalGameData(type);
    if (!own) return;
    if (!forceUpdate && !own->needUpdate()) {
        if (afterAction) afterAction();
        return;
    }
    AskServer(type == DAY_DUNGEON ? state->day : state->tower, CommandsOf(type).info, std::move(afterAction),
              [own](const Record& reply) { own->Update(reply); });
}

void LocalGameCommands::RequestLocalGame_Resource(Action afterAction, bool forceUpdate) {
    PlayerLocalGames& own = *OwnLocalGames;
    if (!forceUpdate && !own.exp.needUpdate() && !own.elly.needUpdate()) {
        if (afterAction) afterAction();
        return;
    }
    AskServer(state->resource, Protocol::EG_DUNGEON_INFO, std::move(afterAction), [&own](const Record& reply) {
        own.elly.Update(reply);
        own.exp.Update(reply);
    });
}

/// Doesn't block the player's input meanwhile: the player may be fighting.
static void AskQuietly(eLocalGameType type, LocalGameCommands::Action afterAction = {}) {
    const NonBlockingRequests nonBlocking;
    LocalGameCommands::RequestLocalGame_Info(type, std::move(afterAction));
}

static Routine RequestLocalDungeonInfo() {
    using namespace LocalGameCommands;
    constexpr float pause = 3;
    for (const auto type : {eLocalGameType::DAY_DUNGEON, eLocalGameType::INFINITE_TOWER, eLocalGameType::EXP_DUNGEON,
                            eLocalGameType::ELLY_DUNGEON})
        GetPlayerLocalGameData(type)->updatedTime = {}; // an entry may have been bought although the reply was lost
    co_yield nullptr;
    AskQuietly(eLocalGameType::DAY_DUNGEON);
    co_yield CoroutineManager::Wait(pause);
    AskQuietly(eLocalGameType::INFINITE_TOWER);
    co_yield CoroutineManager::Wait(pause);
    AskQuietly(eLocalGameType::EXP_DUNGEON, DungeonEntries::UpdateDungeonInducing);
}

static const bool asksAtJoins = OnJoin.Add([] {
    const auto hub = MultiGameManager::Instance();
    const auto runner = CoroutineManager::Instance();
    runner->RemoveCoroutine(hub, hub->dungeonInfoRequestingRoutine);
    hub->dungeonInfoRequestingRoutine = runner->AddCoroutine(hub, RequestLocalDungeonInfo());
});

void LocalGameCommands::RequestLocalGame_Buy(eLocalGameType type, std::function<void(const Record&)> afterAction) {
    constexpr int boughtText = 261490;
    PlayerLocalGameData* own = GetPlayerLocalGameData(type);
    const Record payload = own ? own->GetCntBuySendObj() : nullptr;
    if (!payload) return;
    const auto toAccount = [own, price = payload->GetInt("2")](const Record& reply) {
        own->Update(reply);
        DeductPrice(PayType::DIA, price);
    };
    state->buying.Ask(Protocol::EG_DUNGEON_CNT_BUY, payload, toAccount, [afterAction](const Answer& answer) {
        if (!answer) return;
        OrvaneUIManager::YesPopup(boughtText);
        if (afterAction) afterAction(answer.reply);
    });
}
