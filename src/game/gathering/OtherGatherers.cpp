#include "game/character/player/CharacterManager.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/director/BattleDisplay.h"
#include "game/effects/EffectManager.h"
#include "game/gathering/GatheringCommands.h"
#include "game/gathering/GatheringLook.h"
#include "game/gathering/GatheringManager.h"
#include "game/gathering/GatheringResource.h"
#include "game/hub/FieldPush.h"
#include "game/hud/BattleFieldUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/events/CollectDataManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"

static Ref<GatheringManager> Manager() { return GatheringManager::Instance(); }

// Other players.

void GatheringManager::ShowOther(int cid, int key) {
    const auto character = CharacterManager::Instance()->GetPlayerCharacterInit(cid);
    if (!character || character->IsPlayer() || !character->charAssemblyData) return;
    if (key < 0) {
        const Vector2 at = character->playerMovement->PlayerPosition();
        const Rect hit = character->playerHealth->HitArea();
        bool isFishing = false;
        key = GetCollisionCollectKey({at.x - hit.width / 2, -at.y - hit.height / 2, hit.width, hit.height}, isFishing);
    }
    const auto point = Point(key);
    if (!point) return;
    ForgetOther(cid);
    const bool isLeft = character->Object().Position().x < point->Object().Position().x;
    others.push_back({cid, key, point->Data->castTime, 0,
                      std::make_unique<GatheringLook>(character, point->Data->gatherType, isLeft)});
}

void GatheringManager::ForgetOther(int cid) {
    for (const Other& other : others)
        if (other.cid == cid) other.look->End(false);
    std::erase_if(others, [=](const Other& other) { return other.cid == cid; });
}

void GatheringManager::OnPointTaken(int key) {
    if (run && run->key == key) CancelGathering(GatherCancelType::ERROR);
    for (const Other& other : others)
        if (other.key == key) other.look->End(false);
    std::erase_if(others, [=](const Other& other) { return other.key == key; });
    DestroyCollect(key);
}

bool GatheringManager::CheckPlayerGathering(const Ref<PlayerCharacterInit>& player, bool check_self) const {
    if (!player) return false;
    if (check_self && player->IsPlayer()) return isGathering;
    return std::ranges::count(others, player->CharacterState().characterID, &Other::cid) > 0;
}

FIELD_RESULT(REQUEST_CAST_COLLECT, OnRequestCastCollect) {
    // only the hero's own request can be refused
    if (!isSuccess) return Manager()->CancelGathering(GatherCancelType::ERROR);
    const RecordReader read("cast", *push);
    Manager()->ShowOther(read.Get<int>("1"), read.Or<int>("2", -1));
}

FIELD_PUSH(REQUEST_FISHING_START, OnRequestCastFishing) {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    const CollectDatas* fish = map ? CollectDataManager::Instance()->GetFishingData(map->MapIndex) : nullptr;
    if (fish) Manager()->ShowOther(RecordReader("fishing", *push).Get<int>("1"), fish->id);
}

FIELD_PUSH(REQUEST_FISHING_CANCEL, CancleGatheringProtocol) {
    Manager()->ForgetOther(RecordReader("fishing", *push).Get<int>("1"));
}

FIELD_PUSH(RESULT_FISHING_END_OTHER, CompleteFishingAnotherUser) {
    const int cid = RecordReader("fishing", *push).Get<int>("1");
    if (IsOwnCharacter(cid)) return;
    Manager()->ForgetOther(cid);
    hub.ProcessCharLevelUpPacket(push, 0, cid, false, true);
}

// Fields with a time limit. Their entrances look like gathering points.

struct CollectCompletePacket {
    explicit CollectCompletePacket(const GSObject& push) {
        uint8_t mouth;
        RecordReader("gathered", push)("1", CollectKey)("2", CharacterID)("5", ConsumeItemNo)("6", RemainItemCount)(
            "bh", mouth);
        IsBehemothMouth = mouth == 1;
    }
    int CollectKey, CharacterID, RemainItemCount;
    int64_t ConsumeItemNo;
    bool IsBehemothMouth;
};

static void ShowTeleport(int cid) {
    EffectManager::Instance()->CreateTeleportEffect(cid, EffectType::EffectType_EnterBehemoth);
}

static Routine BehemothEffectTask() {
    co_yield CoroutineManager::Wait(2.6f);
    if (const auto timer = BattleFieldUI::Instance()->ObjectOf(HudWidget::Timer)) timer->SetActive(true);
    BattleDisplay::Instance()->bd_Shake.Play(5);
    const auto hub = MultiGameManager::Instance();
    hub->channelInfo.OnResponse(true);
    hub->channelInfo.StartMapLoad();
    Manager()->IsDuringBehemothEffect = false;
}

static void EnterBehemoth(MultiGameManager& hub, const CollectDatas& mouth) {
    const MAPDATA* map = MapDataManager::Instance()->GetMAPDataByMapIndex(mouth.BehemothMapIndex);
    if (!map) return;
    Manager()->IsDuringBehemothEffect = true;
    Manager()->CompleteGathering();
    BattleDisplay::Instance()->bd_Shake.Play(1);
    if (const auto own = OwnCharacter()) own->SetCharActive(false);
    OrvaneUIManager::Instance()->CloseAllUIWithoutException();
    hub.channelInfo.OnRequest();
    hub.requestMapData = RequestMapData(*map, BehemothEffectTask());
}

FIELD_PUSH(COLLECT_COMPLETE_OTHER, CompleteCollectAnotherUser) {
    const CollectCompletePacket packet(*push);
    if (IsOwnCharacter(packet.CharacterID)) return;
    if (packet.IsBehemothMouth) ShowTeleport(packet.CharacterID);
    Manager()->OnPointTaken(packet.CollectKey);
    hub.ProcessCharLevelUpPacket(push, 0, packet.CharacterID, false, true);
}

FIELD_RESULT(RESULT_ENTER_BEHEMOTH, ResponseEnterBehemoth) {
    if (!isSuccess) {
        Manager()->CancelGathering(GatherCancelType::ERROR);
        return hub.channelInfo.OnRefused();
    }
    const CollectCompletePacket packet(*push);
    const auto point = Manager()->Point(packet.CollectKey);
    const CollectDatas* kind = point ? point->Data : nullptr;
    if (packet.IsBehemothMouth) ShowTeleport(packet.CharacterID);
    if (!IsOwnCharacter(packet.CharacterID) || !kind) return;
    if (packet.IsBehemothMouth) EnterBehemoth(hub, *kind);
    if (!kind->IsNeedItem()) return;
    const auto used = OwnData().CharItemInfo.GetUserItemByTempKey(packet.ConsumeItemNo);
    const int count = used ? used->m_nItemCount - packet.RemainItemCount : 0;
    if (count > 0 && used->ItemConsumer) used->ItemConsumer->ForcedUse(static_cast<int16_t>(count));
}

void GatheringCommands::RequestExitBehemoth() {
    if (!GameSettingsManager::Instance()->IsTimeLimitField) return;
    auto& channel = OwnChannel();
    if (channel.OnRequest() && !Protocol::REQUEST_RETURN_BEHEMOTH->Send()) channel.OnResponse(false);
}

FIELD_RESULT(REQUEST_RETURN_BEHEMOTH, ResponseExitBehemoth) {
    if (!isSuccess) return hub.channelInfo.OnRefused();
    const RecordReader read("way back", *push);
    const int hp = read.Get<int>("2"), map = read.Get<int>("3"), x = read.Get<int>("4"), y = read.Get<int>("5");
    if (const auto own = OwnCharacter()) {
        const bool isDying = own->CharacterState().isDying;
        if (isDying) OrvaneUIManager::Instance()->CloseAllUIWithoutException();
        if (isDying) own->playerHealth->Rebirth(hp);
        else own->playerHealth->SetHP(hp);
    }
    hub.requestMapData = RequestMapData(map, 0, x, y);
}
