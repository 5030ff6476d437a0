#include "engine/Clock.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/effects/EffectManager.h"
#include "game/gathering/GatheringLook.h"
#include "game/gathering/GatheringManager.h"
#include "game/gathering/GatheringResource.h"
#include "game/guild/GuildManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/party/PartyManager.h"
#include "ground/data/tables/events/CollectDatas.h"
#include "ground/data/tables/items/GiftNames.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/net/AskAndTell.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/PriorityQueueingType.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Gains.h"
#include "user/badges/Notices.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/goods/IOrvaneGoods.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"

using enum GatherCancelType;

static constexpr int NeedsItemText = 262801, GatheredText = 260173, FoundText = 923215;
static constexpr double StartDelay = 0.5;

bool GatheringManager::HasJustStarted() const { return Clock::RealTime() < nextStart; }

bool GatheringManager::GatheringTryDelay() {
    if (HasJustStarted()) return true;
    nextStart = Clock::RealTime() + StartDelay;
    return false;
}

void GatheringManager::ExeGathering(int eventNo) {
    // release the button: if it stayed pressed, it would start the next gathering
    UIInputManager::Instance()->vPad.ForceTouchEnd();
    const auto autoButton = BattleFieldUI::Instance()->autoButtonUI;
    if (run || (autoButton && autoButton->IsAutoMode()) || GatheringTryDelay() || blockGatheringStart) return;
    Start(eventNo);
}

bool GatheringManager::HasRoom(const CollectDatas& kind) const {
    if (Lessons::isPlayingTutorial()) return true; // don't interrupt a tutorial
    if (OwnData().EmptyInventorySlotCount() >= kind.UseInventorySlotCount()) return true;
    OrvaneUIManager::YesPopup(RefusalTexts::NoRoomLeft);
    return false;
}

void GatheringManager::Start(int key) {
    const auto point = Point(key);
    worker = OwnCharacter();
    if (!point || !worker) return;
    const CollectDatas& kind = *point->Data;
    if (kind.IsNeedItem() && OwnData().CharItemInfo.GetUserItemCount(kind.NeedCollectItem) < 1) {
        const ItemGameData* needed = ItemDataManager::Instance()->GetItemData(kind.NeedCollectItem);
        const auto text = FilledText(NeedsItemText, {{"{item_name}", needed ? needed->m_strName : ""}});
        TellInField(text);
        return CancelGatheringEvent(ERROR); // resets the progress bar, which may still be visible
    }
    if (!HasRoom(kind)) return CancelGatheringEvent(ERROR);

    const bool isLeft = worker->Object().Position().x < point->Object().Position().x;
    run = Run{key, &kind, std::make_unique<GatheringLook>(worker, kind.gatherType, isLeft), 0, kind.castTime};
    isGathering = true;
    ListenForStops();
    if (!point->IsFishing) worker->playerMovement->canControl = false;
    OnGatheringStart();
    gatherStart(key);
    if (kind.castTime <= 0) return;
    const Protocol* cast = point->IsFishing ? Protocol::REQUEST_FISHING_START : Protocol::REQUEST_CAST_COLLECT;
    if (!cast->Send(Keys({{"1", key}}))) CancelGathering(ERROR);
}

void GatheringManager::OnFrame() {
    if (run) {
        run->look->Step(run->elapsed);
        if (run->elapsed >= run->target && !run->asked) AskForReward();
        if (run) run->elapsed += Clock::DeltaTime();
    }
    for (Other& other : others)
        if (other.elapsed >= other.castTime) other.look->End(false);
        else other.look->Step(other.elapsed);
    std::erase_if(others, [](const Other& other) { return other.elapsed >= other.castTime; });
    for (Other& other : others) other.elapsed += Clock::DeltaTime();
}

// The reply.

static void TellOf(const std::vector<Goods>& found) {
    std::string names;
    for (const auto& goods : found)
        if (const auto gift = goods->ToGiftData())
            names += (names.empty() ? "" : ", ") + CommonUtil::GetGiftDataToNameAndCount(*gift);
    if (names.empty()) TellInField(GatheredText);
    else TellInField(FilledText(FoundText, {{"{item_name}", names}}));
}

static void TakeReward(const Record& reply, int key, const CollectDatas& kind) {
    const RecordReader read("gathered", *reply);
    // the reply leads into another field; the connection holds back later replies until the hero is there
    if (read.Has("bh")) return;
    NetworkManager::Instance()->StopWaitingPriorityQueueing(PriorityQueueingType::Complete_Collect, 1);
    const auto manager = GatheringManager::Instance();
    const auto point = manager->Point(key);
    const auto own = CharacterManager::Instance()->PlayerCharacterTrans();
    const bool isFishing = kind.gatherType == eGatherType::Fishing;
    if (own) {
        const Vector3 from = own->Position();
        const float side = point && point->Object().Position().x > from.x ? 1 : -1;
        EffectManager::Instance()->StartResourceDropEffect(isFishing ? from + Vector3{side, 0.55f, 0}
                                                           : point   ? point->Object().Position()
                                                                     : from);
    }
    if (kind.IsNeedItem())
        if (const auto used = OwnData().CharItemInfo.GetUserItem(kind.NeedCollectItem); used && used->ItemConsumer)
            used->ItemConsumer->ForcedUse(1);
    if (!isFishing) manager->DestroyCollect(key);
    auto found = TakeGains(reply, {.goods = "2", .exp = "e"});
    if (read.Has("1")) found.insert(found.begin(), AccountDataManager::GainGoods(reply->GetGSObject("1")));
    for (const auto& goods : found) goods->ShowBottomNotification(false);
    TellOf(found);
    if (read.Has("gq")) GuildManager::Instance()->SetQuestCount(eQuestCompleteType::GATHERING, read.Get<int>("gq"));
    if (read.Has("q")) OwnData().CharQuestInfo.ProcessCharQuestInfoPacket(*reply->GetGSArray("q"));
    const auto account = AccountDataManager::Instance();
    if (read.Has("nq")) account->NightmareInfo.ProcessCharQuestInfoPacket(*reply->GetGSArray("nq"));
    if (read.Has("mq")) account->SetDailyMissionCollectCnt(static_cast<int8_t>(read.Get<int>("mq")));
}

void GatheringManager::AskForReward() {
    const int key = run->key;
    const CollectDatas& kind = *run->kind;
    if (!Point(key) || !HasRoom(kind)) return CancelGathering(ERROR);
    run->asked = true;
    const bool isFishing = kind.gatherType == eGatherType::Fishing;
    const auto take = [key, &kind](const ::Record& reply) { TakeReward(reply, key, kind); };
    const auto answered = [this](const RequestGuard::Answer& answer) { OnAnswered(answer); };
    AskAndTell(guard, isFishing ? Protocol::REQUEST_FISHING_END : Protocol::REQUEST_COMPLETE_COLLECT,
               Keys({{"1", key}}), take, answered);
}

void GatheringManager::OnAnswered(const RequestGuard::Answer& answer) {
    if (!answer) {
        if (!run || !run->asked) return;
        if (answer.code != ResultCode::RESULT_COLLECT_LEFT_TIME || !answer.reply) return CancelGathering(ERROR);
        run->elapsed = 0;
        run->asked = false;
        run->target = static_cast<float>(answer.reply->GetInt("1")) * 0.001f + 1;
        return;
    }
    if (answer.reply->ContainsKey("bh")) return; // this part of the reply is handled by OtherGatherers.cpp
    const bool goesOn = run && run->asked;       // false if it was cancelled, or started again
    const int key = goesOn ? run->key : 0;
    const bool isFishing = goesOn && run->kind->gatherType == eGatherType::Fishing;
    if (goesOn) End(false);
    OnGatheringComplete();
    if (isFishing) Start(key);
}

// The end.

void GatheringManager::ListenForStops() {
    PartyManager::Instance()->g_OnFinishPartyMapMove.Add(this, &GatheringManager::OnDisturbed);
    worker->playerHealth->OnHit.Add(this, &GatheringManager::OnDisturbed);
    worker->playerHealth->OnEnterBattle.Add(this, &GatheringManager::OnDisturbed);
    worker->playerMovement->OnChangeState.Add(this, &GatheringManager::OnMoved);
    worker->playerSocialMotion->m_OnPlaySocialMotion.Add(this, [this](const auto&) {
        if (!blockGatheringCancle) CancelGathering(SOCIALMOTION);
    });
    GameSceneManager::Instance()->OnStartSceneChange.Add(this, [this](const GameScene*) { CancelGathering(SCENE); });
}

void GatheringManager::OnDisturbed() {
    if (!blockGatheringCancle) CancelGathering(BATTLE);
}

void GatheringManager::OnMoved(MovementStates state) {
    using enum MovementStates;
    if (!run || run->kind->gatherType != eGatherType::Fishing || blockGatheringCancle) return;
    if (state != Move && state != Air && state != Climb) return;
    CancelGathering(STATE);
    Protocol::REQUEST_FISHING_CANCEL->Send();
}

void GatheringManager::End(bool isMoving) {
    if (!run) return;
    const Run ended = std::move(*run);
    run.reset();
    isGathering = false;
    PartyManager::Instance()->g_OnFinishPartyMapMove.RemoveOwner(this);
    GameSceneManager::Instance()->OnStartSceneChange.RemoveOwner(this);
    if (!worker) return;
    worker->playerHealth->OnHit.RemoveOwner(this);
    worker->playerHealth->OnEnterBattle.RemoveOwner(this);
    worker->playerMovement->OnChangeState.RemoveOwner(this);
    worker->playerSocialMotion->m_OnPlaySocialMotion.RemoveOwner(this);
    worker->playerMovement->canControl = true;
    ended.look->End(isMoving);
}

void GatheringManager::CancelGathering(GatherCancelType type) {
    if (!run) return;
    End(type == STATE || type == SCENE || type == MAP || type == SOCIALMOTION);
    CancelGatheringEvent(type);
}

void GatheringManager::CompleteGathering() {
    CancelGathering(ERROR);
    OnGatheringComplete();
}
