#include "features/marriage/ceremony/GameScene_Wedding.h"

#include "engine/net/GSObject.h"
#include "features/marriage/ceremony/CeremonyScript.h"
#include "features/marriage/ceremony/CeremonyTasks.h"
#include "features/marriage/ceremony/WeddingProcedureContext.h"
#include "features/marriage/ceremony/WeddingSceneUI.h"
#include "features/marriage/service/WeddingManager.h"
#include "features/shop/npc/NPCShop_BuyListUI.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/npc/NPCManager.h"
#include "game/pets/PetManager.h"
#include "game/travel/WayOut.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/shops/ItemShopData.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/character/OwnData.h"

COMPONENT(GameScene_Wedding);

using enum WeddingStep;

GameScene_Wedding::GameScene_Wedding() = default;
GameScene_Wedding::~GameScene_Wedding() = default;

Ref<GameScene_Wedding> GameScene_Wedding::Current() {
    return As<GameScene_Wedding>(GameSceneManager::Instance()->GameScene_Base);
}

std::string WeddingGiftsFor(ShopType type) {
    const auto hall = GameScene_Wedding::Current();
    if (!hall) return "";
    const WeddingInfo& wedding = hall->CurrentWeddingInfo();
    return type == ShopType::MarryGiftGroom ? wedding.FromCharacterName : wedding.ToCharacterName;
}

bool GameScene_Wedding::CanPlayerSocialMotion() const {
    return !procedureContext || procedureContext->IsGuest() || procedureContext->CurWeddingStep > ThankYou;
}

void GameScene_Wedding::InitWeddingHall(const WeddingInfo& info) {
    wedding = info;
    const RoleType role = IsOwnCharacter(info.FromCharacterID) ? RoleType::Groom
                          : IsOwnCharacter(info.ToCharacterID) ? RoleType::Bride
                                                               : RoleType::Attendant;
    const auto display = WeddingSceneUI::OfField();
    display->CreateProcessExecuter(this);
    display->InitStyle(role);
    if (info.WeddingStep == FinishWedding) display->HideUpperPanel();
    display->SetActiveTossBouquetButton(false);
    display->SetActiveInviteButton(false);
    if (info.ActiveMonsters)
        MonsterSpawnManager::Instance()->SetMonsterSyncData(*info.ActiveMonsters, eMonsterSyncDataType::Field);

    procedureContext = std::make_unique<WeddingProcedureContext>(
        role, info.WeddingStep, display, StageMapCamera::Main(), info.FromCharacterID, info.ToCharacterID);
    if (info.WeddingStep < FinishWedding) {
        processExecuter.AddProcess(CeremonyScript::ForAll(*procedureContext, info));
        processExecuter.StartProcess(true);
        if (role != RoleType::Attendant) {
            groomBrideProcessExecuter.AddProcess(CeremonyScript::ForTheCouple(*procedureContext, info));
            groomBrideProcessExecuter.StartProcess(true);
        }
    }
    Protocol::RESULT_WEDDING_HALL_PROGRESS->AddEvent(this, &GameScene_Wedding::OnWeddingStepSent);
    Protocol::MARRY_WEDDING_HALL_READY->AddEvent(this, &GameScene_Wedding::OnSomeoneGetReady);
    Protocol::RESULT_WEDDING_HALL_START->AddEvent(this, &GameScene_Wedding::OnWeddingStart);
    Protocol::RESULT_WEDDING_HALL_BOUQUET->AddEvent(this, &GameScene_Wedding::OnBouquetToss);
}

void GameScene_Wedding::OnDestroy() {
    if (!procedureContext || !NPCManager::Instance() || !BattleFieldUI::Instance()) return; // the app is closing
    if (!procedureContext->IsGuest()) WeddingUtils::SetActiveTouch(true);
    processExecuter.StopProcess();
    groomBrideProcessExecuter.StopProcess();
    if (procedureContext->SceneUI) procedureContext->SceneUI->StopProcess();
    procedureContext.reset();
}

void GameScene_Wedding::Leave() { WeddingManager::Instance()->RequestExitWeddingHall(); }

bool GameScene_Wedding::AskToLeave() {
    static constexpr int leaveText = 263830;
    WayOut::Ask(leaveText, Bound(this, [this] { Leave(); }), UIPriorType::system);
    return true;
}

void GameScene_Wedding::Tell(const std::string& message, const std::any& data) {
    processExecuter.SendMessageToProcess(message, data);
    groomBrideProcessExecuter.SendMessageToProcess(message, data);
}

// Messages from the server.

void GameScene_Wedding::OnWeddingStepSent(bool isSuccess, const Record& reply, const ResultCode*) {
    if (!isSuccess) return;
    procedureContext->CurWeddingStep = WeddingStep{reply->GetByte("1")};
    if (reply->ContainsKey("z")) CreateMonster(*reply->GetByteArray("z"));
}

void GameScene_Wedding::CreateMonster(const ByteArray& positions) {
    const auto monsters = MonsterSpawnManager::Instance();
    if (const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData(); map && !monsters->IsInitLoadedMonster)
        monsters->StartSpawn(*map, SpawnType::DUNGEON, false);
    monsters->SetMonsterSyncData(positions, eMonsterSyncDataType::Dungeon);
}

void GameScene_Wedding::OnSomeoneGetReady(bool isSuccess, const Record& reply, const ResultCode*) {
    if (!isSuccess) return Tell("RSF");
    const bool isGroom = reply->GetInt("1") == wedding.FromCharacterID, isReady = reply->GetBool("2");
    Tell(isGroom ? isReady ? "GGR" : "GCR" : isReady ? "BGR" : "BCR");
}

void GameScene_Wedding::OnWeddingStart(bool isSuccess, const Record&, const ResultCode*) {
    if (!isSuccess) Tell("WSF");
}

void GameScene_Wedding::OnBouquetToss(bool isSuccess, const Record&, const ResultCode* code) {
    if (!isSuccess) Tell("BTF", code);
}

// Players in the hall.

void GameScene_Wedding::OnGameStateInitialized() {
    if (!procedureContext) return;
    WeddingProcedureContext& context = *procedureContext;
    for (const auto& each : CharacterManager::Instance()->GetAllUserCharacterDatas())
        PetManager::Instance()->RemovePetGameObject(each->CID);
    PetManager::Instance()->ClearPets();
    context.IsMapReady = true;
    context.FindCouple();
    context.SetActiveGroomBridePCI(context.IsGroomBridePCIActive);
    context.SetActiveNPC(context.IsNPCActivated);
    if (!context.IsGuest()) context.SetActivePlayerTouch(context.IsPlayerTouchActivated);
    Tell("PCC");
    if (context.CurWeddingStep < FinishWedding) CeremonyTasks::SetWall(true);
}

void GameScene_Wedding::OnOtherCharacterEnter(const std::shared_ptr<UserCharacterData>& entered) {
    if (!procedureContext) return;
    WeddingProcedureContext& context = *procedureContext;
    PetManager::Instance()->RemovePetGameObject(entered->CID);
    const WeddingStep step = context.CurWeddingStep;
    const bool actsItself = step == SpawnMonster || step < NotifyStart || step > ThankYou;
    for (Partner* each : context.Couple()) {
        if (each->cid != entered->CID) continue;
        each->character = CharacterManager::Instance()->GetPlayerCharacterInit(each->cid);
        if (!actsItself) each->ShowCharacter(false);
    }
    if (!context.IsPlayerTouchActivated) WeddingUtils::SetActiveCharTouch(entered->CID, false);
    Tell("PCC");
    groomBrideProcessExecuter.SendMessageToProcess("PEN");
}

bool GameScene_Wedding::OnOtherCharacterExit(int characterID) {
    if (!procedureContext) return true;
    for (Partner* each : procedureContext->Couple())
        if (each->cid == characterID) each->character = nullptr;
    Tell("PCC");
    groomBrideProcessExecuter.SendMessageToProcess("PEX", characterID);
    return true;
}
