#include "features/housing/scene/HouseCommands.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "engine/PerRun.h"
#include "features/housing/placement/FObject.h"
#include "features/housing/placement/PlacingPhysics2D.h"
#include "features/housing/scene/GameScene_House.h"
#include "features/housing/scene/HouseWorkReplies.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/effects/EffectManager.h"
#include "game/field/ArrivalPlace.h"
#include "game/field/fight/Fighters.h"
#include "game/hub/FieldPush.h"
#include "game/party/PartyManager.h"
#include "game/travel/CommonUtilScene.h"
#include "game/travel/WayOut.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/PerHero.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/housing/HouseShopData.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Balance.h"
#include "user/account/Gains.h"
#include "user/character/OwnData.h"
#include "user/house/AccountHouseInfo.h"
#include "user/house/FurnitureInvenData.h"
#include "user/house/HousingTexts.h"
#include "user/services/InAppTracker.h"

static constexpr int HereAlreadyText = 240121, TooManyHousesText = 260851;

// Entering.

namespace {
struct Owner {
    std::string name;
    int cid = 0;
};
} // namespace
static PerHero<Owner> asked;

/// Sets up the house before the messages about its visitors are processed.
static void ShowHouse(const Record& reply) {
    // The reply may have waited too, together with news from this house.
    const double since = Clock::RealTime() - NetworkManager::GetProtocolDelayedTime(reply);
    const bool isMine = reply->GetGSObject("1")->GetInt("1") == AccountDataManager::Instance()->UserID;
    GameScene_House::Visit visit{
        .isMyHouse = isMine,
        .houseData = std::make_shared<UserHouseData>(UserHouseData::Read(*reply->GetGSObject("1"))),
        .houseDeco = std::make_shared<HouseDecoration>(HouseDecoration::Read(isMine, *reply)),
        .ownerName = isMine ? AccountDataManager::Instance()->MainCharName() : asked->name,
        .ownerCID = isMine ? OwnData().CID : asked->cid,
        .since = since};
    CharacterManager::Instance()->RemoveAllCharGameObjects(false);
    if (const auto player = OwnCharacter()) player->playerHealth->ResetStatus(-1, 0, 0);
    if (const auto old = GameScene_House::Shown()) old->TearDown();
    GameSceneManager::Instance()->LoadScene(
        GameScene::House,
        [visit] {
            GameScene_House::Shown()->Begin(visit);
            if (visit.isMyHouse) InAppTracker::EnterMyRoom();
        },
        true);
}

/// A reply that can't be parsed is logged; RESULT_HOUSE_ALL_CHARINFO then finds no house and leaves.
FIELD_RESULT(REQUEST_ENTER_HOUSE, OnRequest_EnterHouse) {
    if (isSuccess) return ShowHouse(push);
    OwnChannel().OnRefused();
    // In front, as news about the player's furnishing may still follow.
    const auto refuse = [](int text) { OrvaneUIManager::YesPopup(cText::GetText(text), {}, UIPriorType::system); };
    if (code == ResultCode::NOTHING_HOUSE) refuse(HousingTexts::NobodysHouse);
    if (code == ResultCode::HOUSE_MAP_COUNT_OVER) refuse(TooManyHousesText);
    const auto player = OwnCharacter();
    if (player && code == ResultCode::PLAYER_ALREADY_DIE) player->playerHealth->StartPlayDeath(0);
}

/// The player can visit a guest while furnishing, and expects the house to stay as it looks now.
static void SaveFurnishing(GameScene_House& house) {
    const auto window = OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_HOUSING_FURNITURE_PLACING_UI);
    if (!window) return;
    window->Close(); // puts back a piece that hasn't been placed
    house.ApplyFurniturePlacing([](int, int) {});
}

static void Enter(int uid, int cid, const std::string& name) {
    const auto player = OwnCharacter();
    if (player && player->characterState->isDying) return;
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    if (scene != GameScene::Field && scene != GameScene::House)
        return OrvaneUIManager::YesPopup(HousingTexts::NotFromHere);
    const auto shown = GameScene_House::Shown();
    if (shown && shown->houseData().uid == uid) return OrvaneUIManager::YesPopup(HereAlreadyText);
    const auto account = AccountDataManager::Instance();
    if (uid == account->UserID && !account->AccountHouse->HasHouse())
        return OrvaneUIManager::YesPopup(HousingTexts::NoHouse);
    auto& channel = OwnChannel();
    if (!channel.OnChoice()) return;
    PartyManager::Instance()->g_OnPartyInviteRequestCancel();
    *asked = {name, cid};
    if (shown && shown->Stands()) SaveFurnishing(*shown);
    if (!Protocol::REQUEST_ENTER_HOUSE->Send(Keys({{"1", uid}, {"2", false}}))) channel.OnResponse(false);
}
IMPLEMENT_HOOK(HouseCommands::EnterHouse, Enter);

// Leaving.

static void ReturnToField(const Record& reply) {
    if (const auto house = GameScene_House::Shown()) house->TearDown();
    GameSceneManager::Instance()->LoadScene(GameScene::Field, [reply] {
        CharacterManager::Instance()->RemoveAllCharGameObjects(false);
        CommonUtil::ProcessExitToField(reply);
    });
}

static void StayInside() {
    OwnChannel().OnRefused();
    const auto house = GameScene_House::Shown();
    if (WayOut::LeadsOnFromRefusal() && house) house->TearDown();
}

void HouseCommands::ExitHouse() {
    if (Protocol::REQUEST_OUT_HOUSE->IsRequesting()) return;
    UIInputManager::Instance()->vPad.ForceTouchEnd();
    MultiGameManager& hub = *MultiGameManager::Instance();
    hub.channelInfo.OnRequest(); // sent even while another request is pending, since the player must be able to leave
    const auto answered = [](bool isSuccess, const Record& reply, const ResultCode*) {
        isSuccess ? ReturnToField(reply) : StayInside();
    };
    if (!Protocol::REQUEST_OUT_HOUSE->Send(Keys({}), Bound(&hub, answered))) StayInside();
}

// Visitors.

/// Leaves the house if the client can't show it.
static void GiveUp(MultiGameManager& hub) {
    hub.channelInfo.isWaitingMapLoad = false; // or else the reply to the leave request would be delayed
    WayOut::NeedsNoConsent();
    HouseCommands::ExitHouse();
}

FIELD_RESULT(RESULT_HOUSE_ALL_CHARINFO, OnResult_House_AllCharInfo) try {
    const auto house = GameScene_House::Shown();
    const int index = isSuccess ? RecordReader("a house's visitors", *push).Get<int>("7") : 0;
    const MAPDATA* map = house ? MapDataManager::Instance()->GetMAPData(index / 100, index % 100) : nullptr;
    if (!map) return GiveUp(hub);
    CommonUtil::ProcessChannelInfo(push);
    CommonUtil::ProcessAllCharacterInfo(push);
    hub.channelInfo.StartMapLoad();
    house->StartMap(*map, *push);
} catch (...) {
    PlatformLog::CurrentException("a house");
    GiveUp(hub);
}

void GameScene_House::StartMap(const MAPDATA& map, const GSObject& contents) {
    const auto settings = GameSettingsManager::Instance();
    const MAPDATA* inside = settings->SetMapData(&map, houseData());
    const int x = ArrivalPlace(contents, inside->BaseX, inside->BaseY);
    if (CharacterManager::Instance()->SetMyCharacterPosition(inside->MapIndex, x, inside->BaseY, 0, 1))
        return settings->ProcessStartGame(visit.houseData, visit.houseDeco);
    OwnChannel().isWaitingMapLoad = false;
    NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::DEFAULT,
                                                   cText::GetText(RefusalTexts::PlaceClosed));
}

Ref<GameScene_House> GameScene_House::OfNews(const Record& push) {
    const auto house = Shown();
    constexpr double tolerance = 0.01; // the delays are rounded, and the clock goes on while they are read
    const bool isOlder =
        house && NetworkManager::GetProtocolDelayedTime(push) > Clock::RealTime() - house->visit.since + tolerance;
    return isOlder ? nullptr : house;
}

FIELD_PUSH(RESULT_ENTER_HOUSE, OnResult_Enter_House) {
    if (GameScene_House::OfNews(push) && push->ContainsKey("1"))
        hub.ProcessCharInfoPacket(push->GetGSObject("1"), true, 0);
}

FIELD_PUSH(RESULT_EXIT_HOUSE, OnResult_Exit_House) {
    const int cid = push->GetInt("1");
    if (!GameScene_House::OfNews(push) || IsOwnCharacter(cid)) return;
    EffectManager::Instance()->CreateTeleportEffect(cid);
    CharacterManager::Instance()->RemoveCharGameObject(cid);
    CharacterManager::Instance()->RemoveCharacterData(cid);
    hub.OnOtherPlayerExit(cid);
}

// Changes that others make to the house while the player is in it. Replies to the player's own requests use the same
// commands, but lack the keys checked here.

FIELD_PUSH(REQUEST_LIKE_HOUSE, OnLikedByAnother) {
    const auto house = GameScene_House::OfNews(push);
    if (house && push->ContainsKey("l")) house->houseData().likePoint = push->GetInt("l");
}

FIELD_PUSH(REQUEST_BATCH_FURNITURE, OnFurnishedByItsOwner) {
    const auto house = GameScene_House::OfNews(push);
    if (!house || house->isMyHouse() || !push->ContainsKey("2")) return;
    if (push->ContainsKey("1")) house->Rebuild(UserHouseData::Read(*push->GetGSObject("1")));
    house->Refurnish(HouseDecoration::Read(false, *push));
}

// Requests of the windows.

void HouseCommands::OnRequestBuyHouseShop(RequestGuard& guard, const HouseShopData& goods, ToWindow toWindow) {
    constexpr int diamonds = 1, gold = 4;
    const int price = goods.CaculatedPrice();
    const auto bought = [&goods, price](const Record& reply) {
        DeductPrice(goods.IsCash() ? PayType::DIA : PayType::ELLY, price);
        if (goods.goods_type == HouseShopData::TheHouse)
            OwnHouse().house_map_index = BasisType::HOUSE_FIRST_MAP_INDEX->GetInt();
        const bool isHandedOver =
            goods.goods_type == HouseShopData::Furniture && !reply->ContainsKey("m") && reply->ContainsKey("8");
        if (isHandedOver && OwnHouse().IsInvenDataListReceived())
            OwnHouse().furnitureInvenDataList->push_back(
                std::make_shared<FurnitureInvenData>(*reply->GetGSObject("8")));
    };
    guard.Ask(Protocol::REQUEST_BUY_HOUSE_SHOP,
              Keys({{"1", goods.shop_id}, {"2", goods.IsCash() ? diamonds : gold}, {"3", price}}), bought,
              std::move(toWindow));
}

void HouseCommands::OnRequestSellFurniture(RequestGuard& guard, const std::vector<int64_t>& furnitures,
                                           ToWindow toWindow) {
    if (furnitures.empty()) return;
    const auto sold = [furnitures](const Record& reply) {
        const int gold = RecordReader("a sale of furniture", *reply).Get<int>("1");
        for (const int64_t serial : furnitures) OwnHouse().RemoveFurniture(serial);
        GainGold(gold);
    };
    guard.Ask(Protocol::REQUEST_SELL_FURNITURE, Keys({{"1", furnitures}}), sold, std::move(toWindow));
}

void HouseCommands::OnRequestSelectHouseSkin(RequestGuard& guard, Look skinType, int skinIndex, ToWindow toWindow) {
    const auto changed = [=](const Record&) {
        const auto shown = GameScene_House::Shown();
        if (shown) skinType == Look::Skin ? shown->ChangeHouseSkin(skinIndex) : shown->ChangeBGSkin(skinIndex);
    };
    guard.Ask(Protocol::REQUEST_SELECT_HOUSE_SKIN,
              Keys({{"1", static_cast<uint8_t>(skinType)}, {"2", static_cast<int16_t>(skinIndex)}}), changed,
              std::move(toWindow));
}

void HouseCommands::OnRequestHouseHotList(RequestGuard& guard, ToWindow toWindow) {
    guard.Ask(Protocol::REQUEST_HOUSE_HOT_LIST, Keys({}), {}, std::move(toWindow));
}

void HouseCommands::OnRequestLikeRankList(RequestGuard& guard, int requestPage, bool withOwn, ToWindow toWindow) {
    const Record question = Keys({{"1", requestPage}});
    if (withOwn) question->PutBool("2", true);
    guard.Ask(Protocol::REQUEST_LIKE_RANK_LIST, question, {}, std::move(toWindow));
}

void HouseCommands::OnRequestMyHouseSkinList(RequestGuard& guard, ToWindow toWindow) {
    guard.Ask(Protocol::REQUEST_MY_HOUSE_SKIN_LIST, Keys({}), {}, std::move(toWindow));
}

void HouseCommands::OnRequestChangeServerHouse() { Protocol::REQUEST_CHANGE_SERVER_HOUSE->Send(Keys({})); }
void HouseCommands::OnRequestLoadHouseInfo() { Protocol::REQUEST_LOAD_HOUSE_INFO->Send(Keys({})); }

// Growing pets.

void HouseCommands::OnRequestGrowthPetComplete(RequestGuard& guard, int64_t seq, ToWindow toWindow) {
    const auto taken = [seq](const Record& reply) { HouseWorkReplies::TakePetEXP(seq, reply); };
    guard.Ask(Protocol::REQUEST_GROWTH_PET_COMPLETE, Keys({{"1", seq}}), taken, std::move(toWindow));
}

void HouseCommands::OnRequestGrowthPetEnd(RequestGuard& guard, const Ref<FObject>& pet, ToWindow toWindow) {
    const auto left = [pet](const Record&) {
        if (!pet) return;
        if (pet->physicsComp->IsPlaced()) pet->physicsComp->PutOutNode();
        pet->DestroyObj();
    };
    guard.Ask(Protocol::REQUEST_GROWTH_PET_END, Keys({{"1", pet->seq}}), left, std::move(toWindow));
}
