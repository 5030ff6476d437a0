// Moving between the stages of a party dungeon, and the end of the run.
#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "features/dungeon/DungeonCommands.h"
#include "features/dungeon/DungeonTerms.h"
#include "features/dungeon/party/DungeonResultRequests.h"
#include "features/dungeon/party/DungeonUI.h"
#include "features/dungeon/party/DungeonWaitingRoomUI.h"
#include "features/dungeon/party/GameScene_PlayDungeon.h"
#include "features/dungeon/party/MultiDungeonUI.h"
#include "game/Window.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerHPPotion.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/events/EventManager.h"
#include "game/hub/FieldEvents.h"
#include "game/hub/OtherPlayers.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/quest/QuestCommands.h"
#include "game/travel/PortalManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/events/AchieveContentType.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/data/tables/maps/MapNodeTree.h"
#include "ground/net/Protocol.h"
#include "user/account/Balance.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"
#include "user/goods/IOrvaneGoods.h"
#include "user/services/InAppTracker.h"

static constexpr int PrivateAgainText = 926020;

// Next stage.

void GameScene_PlayDungeon::HandleOnCreatePortalsCompleted() {
    dungeonCreateData->nextStagePortal = nullptr;
    PortalManager::Instance()->SetVisible(false);
    PortalManager::Instance()->SetVisible(eMAPEVENTType::TELEPORT, true);
}

void GameScene_PlayDungeon::OnResult_DungeonRoom_ChangeStage(bool isSuccess, const Record& reply, const ResultCode*) {
    if (!isSuccess) return LeaveToField();
    const int next = reply->GetInt("1");
    SetState(eDungeonState::STAGE_COMPLETE);
    dungeonCreateData->nextStageID = next;
    PortalManager::Instance()->SetVisible(true);
    for (const MAPEVENT* event : PortalManager::Instance()->PortalEventList())
        if (!dungeonCreateData->nextStagePortal && event->eEventType() == eMAPEVENTType::PORTAL)
            dungeonCreateData->nextStagePortal = event;
    const auto display = BattleFieldUI::Instance()->multiDungeonUI;
    if (!display) return;
    display->MoveToProtal = Bound(this, [this] { MoveNextDungeon(); });
    if (CheckAutoExcutalbe(false)) display->AutoMove();
}

void GameScene_PlayDungeon::MoveNextDungeon() {
    const auto me = OwnCharacter();
    const DungeonData* next = dungeonCreateData->GetNextStageData();
    const MAPEVENT* portal = dungeonCreateData->nextStagePortal;
    if (!me || !next || !portal) return;
    me->playerAI->StartAutoMove(
        std::make_shared<MapNodeEventLeap>(next->map_index, eMAPEVENTType::PORTAL, portal->No), AUTO_TYPE::MOVING);
}

bool GameScene_PlayDungeon::MoveOn() {
    const auto display = BattleFieldUI::Instance()->multiDungeonUI;
    if (!display || !display->AvailableMoveNext()) return false;
    display->AutoMove();
    return true;
}

void GameScene_PlayDungeon::Request_MoveToNextStage() {
    if (dungeonCreateData->curStageID == dungeonCreateData->nextStageID) return;
    Protocol::REQUEST_NEXT_STAGE_DUNGEON->Send(
        Keys({{"1", GameSettingsManager::Instance()->CurCurMapData()->MapIndex}}));
}

// End of the run.

void GameScene_PlayDungeon::OnResult_DungeonRoom_EndStage(bool isSuccess, const Record& reply, const ResultCode*) {
    if (const auto bar = BattleFieldUI::Instance()->m_dungeonUI) bar->SetActive(false);
    if (!isSuccess) return LeaveToField();
    StopWaiting(); // after sleep, the phone may still be loading the stage when the run ends
    if (isMultiDungeon()) EventManager::Instance()->CheckGoalEventCount(AchieveContentType::EVENT_MULTI_DUNGEON, 1);
    if (dungeonCreateData->ForMultiDungeonQuest)
        InAppTracker::QuestDeathDragonDefeatInvoke(QuestCommands::MainQuestID());
    SetState(eDungeonState::DUNGEON_COMPLETE);
    PortalManager::Instance()->SetVisible(false);
    rewardMemberList.clear();
    picks.clear();
    AccountDataManager::Instance()->useBonus = false;
    for (const Record& row : RecordReader("dungeon's end", *reply).Objects("2")) try {
            TakeResult(row);
        } catch (...) { // skips only this member's result
            PlatformLog::CurrentException("a dungeon's result");
        }
    if (dungeonCreateData->CostsTicket()) OwnData().SpendDungeonTicket(dungeonCreateData->createData->DungeonType());
    isReceiveResultPacket = true;
    Process_ResultPacket();
}

void GameScene_PlayDungeon::OnPick(bool isSuccess, const Record& reply, const ResultCode*) {
    if (!isSuccess) return;
    const RecordReader read("pick", *reply);
    picks.push_back({read.Get<int>("1"), read.Get<uint8_t>("2")});
}

void GameScene_PlayDungeon::TakeResult(const Record& row) {
    DungeonRewardMember member;
    RecordReader("dungeon's result", *row)("c", member.cid)("d", member.accrueDamage)("f", member.killCount);
    const bool isOwn = IsOwnCharacter(member.cid);
    const auto root = CharacterManager::Instance()->GetPlayerCharacterInit(member.cid);
    if (const auto data = root ? root->userCharacterData : nullptr) {
        member.nickName = data->Name();
        member.job = data->Job();
        member.level = row->ContainsKey("lv2") ? row->GetGSObject("lv2")->GetShort("2") : data->Level();
        for (const char* key : {"1", "2"}) {
            if (!row->ContainsKey(key)) continue;
            const auto goods = AccountDataManager::ConvertGoods(row->GetGSObject(key));
            if (key == std::string_view("1")) member.reward = goods->ToGiftData(); // the card shows only this reward
            if (isOwn) AccountDataManager::GainGoods(goods);
        }
        rewardMemberList.push_back(member);
    }
    if (isOwn) TakeOwnResult(row);
}

void GameScene_PlayDungeon::TakeOwnResult(const Record& row) {
    const RecordReader read("own result", *row);
    const auto account = AccountDataManager::Instance();
    int gold = dungeonCreateData->createData->get_gold;
    if (read.Has("mb")) {
        account->SetBonusCount(read.Get<uint8_t>("mb"));
        gold = DungeonTerms::WithBonus(gold);
    }
    GainGold(gold);
    OtherPlayers::ProcessCharLevelUpPacket(row, read.Get<int>("e"), OwnData().CID, false, true);
    if (!IsCropDungeon() && read.Has("mq")) account->SetDailyMissionMultCnt(static_cast<int8_t>(read.Get<int>("mq")));
}

// The result is shown when the server has sent it and the boss's final scene has ended, in either order.

void GameScene_PlayDungeon::OnBossFinaleEnd() {
    isReadyProcessResult = true;
    Process_ResultPacket();
}

void GameScene_PlayDungeon::Process_ResultPacket() {
    if (!isReceiveResultPacket || !isReadyProcessResult) return;
    SetState(eDungeonState::SHOWING_RESULT);
    isReceiveResultPacket = isReadyProcessResult = false;
    const auto characters = CharacterManager::Instance();
    if (const auto me = characters->PlayerCharacter()) me->playerHealth->ResetStatus(-1, 0, 0);
    dungeonFinishTime = Clock::RealTime();
    OrvaneUIManager::OpenUIControl(std::make_shared<Window_MultiDungeonResult>(rewardMemberList));
    dungeonCreateData->Reset();
    for (const Member& member : dungeonMemberArr) {
        const auto other = characters->GetPlayerCharacterInit(member.CID);
        if (!other || other->IsPlayer()) continue;
        PlayerHealth& health = *other->playerHealth;
        if (other->CharacterState().isDying) health.Rebirth(health.MaxHP());
        else health.SetHP(health.MaxHP());
    }
    MonsterSpawnManager::Instance()->ClearMonsters();
    OnChangeDungeonMember();
    InField().OnDungeonClear();
}

void GameScene_PlayDungeon::GoToDungeonRoom() {
    if (!waitingRoomUI) return;
    SetState(eDungeonState::WAITING_ROOM);
    waitingRoomUI->ShowUI();
    if (std::exchange(dungeonCreateData->isPublicRoom, false) && IsLeader()) TellInField(PrivateAgainText);
    waitingRoomUI->GotoState(&waitingRoomUI->UIState_Default);
    waitingRoomUI->SetRoomTypeUI(false);
    PlayerHPPotion::ResetPotion();
}
