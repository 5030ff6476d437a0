#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "game/character/combat/buffs/EventBuffManager.h"
#include "game/character/motion/SocialMotionManager.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/director/BattleDisplay.h"
#include "game/gathering/GatheringCommands.h"
#include "game/gathering/GatheringManager.h"
#include "game/hub/FieldPush.h"
#include "game/hud/BattleFieldUI.h"
#include "game/menu/TimerUI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/party/PartyManager.h"
#include "game/quest/QuestCommands.h"
#include "game/travel/CommonUtilScene.h"
#include "game/travel/PortalManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/CatchAndLog.h"
#include "ground/data/tables/constants/GameLayers.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/maps/cMap.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/NonBlockingRequests.h"
#include "ground/net/RequestGuard.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/scenes/MapLoadingScreen.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/ContentsAlarm.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

static constexpr int CannotEnterText = 260558;

static void ShowLoadingScreen(bool show) {
    if (const auto screen = GameSceneManager::Instance()->mapLoadingPageScreen) screen->Show(show);
}

// Through a portal.

static void SettlePortalQuests(const RecordReader& reply) {
    using enum eQuestPositionType;
    const auto account = AccountDataManager::Instance();
    CharacterQuestInfo& quests = FindOwnData()->CharQuestInfo;
    if (reply.Has("pq")) {
        const auto quest = quests.GetDCharQuest(PORTAL_QUEST, false);
        if (quest && quest->Data->quest_id == reply.Get<int>("pq")) {
            quests.CompleteQuest(PORTAL_QUEST);
            account->portalQuestState = 0;
        }
    }
    if (const int place = reply.Get<uint8_t>("hq"); reply.Has("hq") && place == account->hiddenPortalQuestPos) {
        quests.CompleteQuest(HIDDEN_PORTAL_QUEST);
        account->hiddenPortalQuestState = 0;
        if (place >= 1 && place <= 32) account->hiddenPortalQuestInfo |= 1 << (place - 1);
    }
    if (reply.Has("pq") || reply.Has("hq")) PortalManager::Instance()->Refresh();
}

static void StayHere(MultiGameManager& hub) {
    ShowLoadingScreen(false);
    StopAutoPlay();
    hub.channelInfo.OnRefused();
}

void MultiGameManager::Request_Move_FieldMap(const MAPEVENT& mapEvent) {
    if (!channelInfo.OnChoice()) return;
    Resources::ReleaseUnused();
    ShowLoadingScreen(true);
    const auto answered = [this](bool isSuccess, const Record& reply, const ResultCode* code) {
        if (!isSuccess) {
            const auto player = OwnCharacter();
            if (player && code == ResultCode::PLAYER_ALREADY_DIE) player->playerHealth->StartPlayDeath(false);
            return StayHere(*this);
        }
        requestMapData = {}; // if the reply is malformed, this empty value leads to a reconnect
        requestMapData = {reply->GetInt("3"), 0, ToInt(reply->GetFloat("1")), ToInt(reply->GetFloat("2"))};
        CatchAndLog("a move's quests", [&] {
            SettlePortalQuests({"move", *reply});
            if (reply->ContainsKey("4"))
                QuestCommands::NewFieldOpenMissionProcess(reply->GetInt("4"), requestMapData.mapIndex);
        });
        OnPlayerExit();
    };
    if (!Protocol::REQUEST_MOVE_FIELDMAP->Send(Keys({{"1", mapEvent.No}}), Bound(this, answered))) StayHere(*this);
}

void MultiGameManager::Request_Move_FieldPortal(const MAPEVENT& mapEvent) {
    Protocol::REQUEST_MOVE_FIELD_PORTAL->Send(Keys({{"1", mapEvent.No}}));
}

FIELD_PUSH(REQUEST_MOVE_FIELD_PORTAL, OnRequest_Move_FieldPortal) {
    const auto moved = CharacterManager::Instance()->GetPlayerCharacterInit(push->GetInt("4"));
    const MAPDATA* map = moved ? MapDataManager::Instance()->GetMAPDataByMapIndex(push->GetInt("3")) : nullptr;
    if (!map) return;
    const auto pixel = [&](const char* key) { return static_cast<float>(ToInt(push->GetFloat(key))); };
    moved->playerMovement->Init(
        cMap::ConvertMapXY(pixel("1"), pixel("2"), 0, map->Map_Link, Constants::GameLayers::USER_PLAYERS));
}

// The contents of the new room.

static void SetHotTime(int milliseconds) {
    const auto account = AccountDataManager::Instance();
    account->hot_left_time = milliseconds / 1000;
    account->hotTimeEndTime = Clock::RealTime() + static_cast<float>(account->hot_left_time);
}

static void SetTimeLimit(MultiGameManager& hub, const GSObject& push) {
    const bool limited = GameSettingsManager::Instance()->IsTimeLimitField = push.ContainsKey("bt");
    const auto timer = BattleFieldUI::Instance()->Timer;
    if (!timer) return;
    if (!limited) {
        timer->EndTimer();
        return timer->Hide();
    }
    const auto seconds = static_cast<float>(push.GetLong("bt") / 1000);
    timer->StartTimer(seconds, Bound(&hub, GatheringCommands::RequestExitBehemoth));
    if (GatheringManager::Instance()->IsDuringBehemothEffect) hub.channelInfo.OnRequest();
    else timer->Show();
}

static constexpr char Contents[] = "a map's contents";

static void Populate(MultiGameManager& hub, const Record& push) {
    const auto with = [&](const char* key, const std::function<void(const GSArray&)>& take) {
        if (push->ContainsKey(key)) CatchAndLog(Contents, [&] { take(*push->GetGSArray(key)); });
    };
    MonsterSpawnManager::Instance()->ForgetMonsterSyncData();
    with("3", [](const GSArray& monsters) {
        MonsterSpawnManager::Instance()->SetMonsterSyncData(monsters, eMonsterSyncDataType::Field);
    });
    if (push->ContainsKey("7"))
        CatchAndLog(Contents, [&] { ContentsAlarm::ApplyAlarms(ServerAlarmType::All, push->GetInt("7")); });
    with("q", [&](const GSArray& quests) { OwnData().CharQuestInfo.ProcessCharQuestInfoPacket(quests); });
    CatchAndLog(Contents, [&] { SettlePortalQuests({"room", *push}); });
    CatchAndLog(Contents, [&] { QuestCommands::BeginToldPortalQuest(*push); });
    with("nq", [](const GSArray& quests) {
        AccountDataManager::Instance()->NightmareInfo.ProcessCharQuestInfoPacket(quests);
    });
    CatchAndLog(Contents, [&] { CommonUtil::ProcessAllCharacterInfo(push); });
    CatchAndLog(Contents, [&] { SetHotTime(RecordReader("room", *push).Get<int>("h")); });
    with("c", [](const GSArray& resources) {
        GatheringManager::Instance()->ClearAll();
        GatheringManager::Instance()->SetMapGathering(resources);
    });
    CatchAndLog(Contents, [&] { SetTimeLimit(hub, *push); });
}

FIELD_RESULT(RESULT_FIELDMAP_ALL_CHARINFO, OnResult_FieldMap_AllCharInfo) {
    if (!isSuccess) {
        ShowLoadingScreen(false);
        hub.channelInfo.OnRefused();
        return;
    }
    if (!FindOwnData()) return; // no hero has joined
    hub.ClearMonsterDeathInfo();
    if (push->ContainsKey("eb"))
        CatchAndLog(Contents, [&] { EventBuffManager::Instance()->Init(*push->GetGSObject("eb")); });

    const auto party = PartyManager::Instance();
    const bool withParty = push->ContainsKey("9");
    const auto& host = party->g_CurrAcceptRequestMember;
    const bool onSameMap = withParty && host && host->CheckSameMap();
    if (!withParty) party->g_bMapChanging = true;

    CommonUtil::ProcessChannelInfo(push);
    if (onSameMap) hub.channelInfo.OnMapLoadComplete();
    CharacterManager::Instance()->RemoveAllCharGameObjects(false);
    if (withParty) MonsterSpawnManager::Instance()->ClearMonsters();
    Populate(hub, push);

    if (onSameMap) { // the map is already loaded
        GatheringManager::Instance()->CreateResources();
        MonsterSpawnManager::Instance()->PartyMonsterRelocation();
        if (const auto screen = GameSceneManager::Instance()->mapLoadingPageScreen) screen->SetProgress(1);
        ShowLoadingScreen(false);
        party->g_OnFinishPartyMapMove();
        SocialMotionManager::Instance()->OnPartyMapMove();
    } else {
        hub.ProcessStartGame();
    }
    if (withParty) NetworkManager::Instance()->m_bPartyMapMove = false;
}

// Starting the map.

void MultiGameManager::ProcessStartGame() {
    channelInfo.StartMapLoad();
    requestMapData.StartGame();
}

void RequestMapData::StartGame() const {
    const auto giveUp = [](eNetworkConnectType how, int textId) {
        OwnChannel().isWaitingMapLoad = false; // otherwise replies on the next connection would be held back
        NetworkManager::Instance()->Execute_RestartApp(how, cText::GetText(textId));
    };
    if (!mapData) return giveUp(eNetworkConnectType::RECONNECT, CannotEnterText);
    GameSettingsManager::Instance()->SetMapData(mapData);
    if (!CharacterManager::Instance()->SetMyCharacterPosition(mapData->MapIndex, mapX, mapY, mapID, mapData->Map_Link))
        return giveUp(eNetworkConnectType::DEFAULT, RefusalTexts::PlaceClosed);
    GameSettingsManager::Instance()->ProcessStartGame(waitTask);
}

void MultiGameManager::PlayerRecentData::Init() {
    const auto player = OwnCharacter();
    if (player) player->playerHealth->ResetStatus(-1, 0, 0);
}

void MultiGameManager::onStartMapChange() { BattleDisplay::Instance()->mainCam.ActivateBlurFX(false); }

static void ClaimFirstVisit(MultiGameManager& hub, int mapIndex) {
    // the tutorial would close the reward's window: wait for the next visit
    if (Lessons::isPlayingMainTutorial()) return;
    const auto& rows = MakeDataManager::Instance()->GetMakeDataList();
    const auto reward = std::ranges::find_if(rows, [=](const MakeData* row) {
        return row->make_type == MakeData::FirstVisitReward && row->npc_id == mapIndex;
    });
    if (reward == rows.end()) return;
    const int flag = 1 << ((*reward)->limit_id + 31) % 32;
    if (AccountDataManager::Instance()->firstVisitMapBitFlag & flag) return;
    const auto rewarded = [=](const Record& reply) {
        AccountDataManager::Instance()->firstVisitMapBitFlag |= flag;
        const auto request = std::make_shared<CreateData>(UIControlType::FIRST_VISIT_REWARD_UI);
        request->Put("MAP_INDEX", mapIndex);
        OrvaneUIManager::OpenUIControl(request);
        for (const Record& goods : RecordReader("first visit", *reply).Objects("1"))
            AccountDataManager::GainGoods(goods);
    };
    static PerRun<RequestGuard> guard;
    const NonBlockingRequests nonBlocking;
    guard->Ask(Protocol::REQUEST_FIRST_VISIT_MAP_REWARD, Keys({{"1", mapIndex}}), Bound(&hub, rewarded));
}

void MultiGameManager::onCompletedMapChange() {
    CharacterManager::Instance()->SetActiveAllCharacter(true);
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    if (map && map->eMapInfoType == MapInfoType::SAFETY_ZONE) ClaimFirstVisit(*this, map->MapIndex);
}
