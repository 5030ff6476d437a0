// Auto play from map to map, and its actions on arrival.
#include "engine/Format.h"
#include "engine/Rects.h"
#include "game/autoplay/PlayerAutoAI.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/controls/UnitInputManager.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/gathering/GatheringManager.h"
#include "game/hub/Channel.h"
#include "game/hub/EnterHouse.h"
#include "game/hud/MenuItemType.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/party/PartyManager.h"
#include "game/world/CommonUtilField.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/PlacesOnMap.h"
#include "ground/core/time/YieldInstructionCache.h"
#include "ground/core/util/CommonUtilRoutines.h"
#include "ground/data/tables/events/CollectDataManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/monsters/MobArrangeManager.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/Reading.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

namespace {

constexpr float LookAgainSeconds = 0.3f, AskAgainSeconds = 0.5f, TouchSeconds = 0.5f;
constexpr int MaxLooksAtTheMap = 51, MaxAsksForTheTile = 21;

constexpr const char* StateNames[] = {
    "None", "MapNode_Find", "MapNode_Run", "MapNode_MapChangeWait", "MapNode_MapChange", "MapMoving_Init",
    "MapMoving_StartCheck", "MapMoving_Run", "MapMoving_KeyRun", "MapMoving_EndCheck", "AutoFight_Find",
    "AutoFight_Run", "AutoFight_Attack"};

bool IsMapPeopled() {
    return MonsterSpawnManager::Instance()->IsInitLoadedMonster &&
           !GameSettingsManager::Instance()->IsDuringMapProcess() && GatheringManager::Instance()->IsLoadComplete();
}

bool CanWalkInto(MapInfoType kind) {
    return CommonUtil::CheckIsSameGameScene(kind) ||
           CommonUtil::CheckExitPortalGameScene(GameSceneManager::Instance()->CurScene(), kind);
}

/// Opens the window that leads into a map of that kind; `uid` is the owner of the house.
void OpenSceneEnterUI(MapInfoType kind, int uid) {
    if (kind == MapInfoType::DUNGEON || kind == MapInfoType::LOCAL) {
        CommonUtil::CloseUIByType(UIControlType::MENU_POPUP_UI);
        const auto request = std::make_shared<CreateData>(UIControlType::MENU_POPUP_UI);
        request->Put("MENU_ITEM_TYPE", MenuItemType::DungeonMenu);
        OrvaneUIManager::OpenUIControl(request);
    } else if (kind == MapInfoType::PVP) {
        OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_PVP_MAIN);
    } else if (kind == MapInfoType::HOUSE) {
        const auto own = FindOwnData();
        if (PartyManager::Instance()->g_eFollowingStep != E_PARTY_FOLLOWING_STEP::NONE) {
            TellInField(RefusalTexts::NoHouseWhileFollowing);
        } else if (own) {
            HouseCommands::EnterHouse(uid, own->CID, {});
        }
    }
}

bool IsUsedByTouch(eMAPEVENTType type) {
    using enum eMAPEVENTType;
    return type == NPC || type == PORTAL || type == GATHERING || type == TELEPORT;
}

/// Where a hunt in that field starts: at a monster or, if none lives there, at the first gathering point. Otherwise the
/// hero would stop at the entrance.
PlayerAutoAI::Leap HuntingGround(const MAPDATA& field) {
    if (!MobArrangeManager::Instance()->mobArrangeDic.All(field.MapIndex).empty())
        return std::make_shared<MapNodeMobLeap>(field.MapIndex, PlayerAutoAI::AnyMonster);
    const auto any = [](const CollectDatas&) { return true; };
    if (const MAPEVENT* point = CollectDataManager::Instance()->FindPoint(field.MapIndex, any))
        return std::make_shared<MapNodeEventLeap>(field.MapIndex, eMAPEVENTType::GATHERING, point->No);
    return std::make_shared<MapNodeXYLeap>(field.MapIndex);
}

/// Whether auto play must wait because the player is reading a window: talks and map changes close all windows. Not
/// while the power saving screen is shown.
bool WouldDisturb() {
    if (OrvaneUIManager::FindUIControlByUIView(UIControlType::POWER_SAVING_UI)) return false;
    return IsReading([](const OrvaneUIControl& window) { return window.UIType == UIControlType::LEVELUP_POPUP; });
}

} // namespace

bool PlayerAutoAI::StartAutoMove(Leap findNodeLeap, AUTO_TYPE type) {
    if (CharacterState->IsProposing) {
        OrvaneUIManager::YesPopup(PlayerAutoAI::ProposingText);
        if (curAutoMoveState == None) OnAutoEnd();
        return false;
    }
    OnAutoStart(type);
    SetAutoMoveState(None);
    yieldsToReader = type == AUTO_TYPE::QUEST;
    if (!CanPlayAuto(CurMapIndex(), type)) return false;

    const int index = findNodeLeap ? findNodeLeap->MapIndex : 0;
    const MAPDATA* map = MapDataManager::Instance()->GetMAPData(index / 100, index % 100, {});
    if (!findNodeLeap || !map) {
        OnErrorAutoMove("맵정보를 찾을 수 없습니다.");
        return false;
    }
    if (CanWalkInto(map->eMapInfoType)) {
        if (type == AUTO_TYPE::HUNTING && map->eMapInfoType == MapInfoType::FIELD) findNodeLeap = HuntingGround(*map);
        FindMapNode(std::move(findNodeLeap));
        return true;
    }
    const auto* place = dynamic_cast<const MapNodeXYLeap*>(findNodeLeap.get());
    OpenSceneEnterUI(map->eMapInfoType, place ? place->m_nUid : playerInit->userCharacterData->UID);
    const auto party = PartyManager::Instance();
    if (party->g_eFollowingStep != E_PARTY_FOLLOWING_STEP::NONE) party->StopFollowing();
    else StopAuto();
    return true;
}

// The route.

void PlayerAutoAI::FindMapNode(Leap leap) {
    TargetFindNodeLeap = leap;
    SetAutoMoveState(MapNode_Find);
    const auto answered = [this, search = ++lastSearch](bool found, const MapDataManager::Route& route) {
        if (search != lastSearch) return;
        if (curAutoMoveState != MapNode_Find) return OnErrorAutoMove("맵노드를 찾는 도중에 상태를 변경했습니다.");
        if (!found) return OnErrorAutoMove("맵노드를 찾는데 실패했습니다.");
        curMapNodeLeapList = route;
        SetAutoMoveState(MapNode_Run);
    };
    MapDataManager::Instance()->FindPathMapNode(CurMapIndex(), std::move(leap), Bound(this, answered));
}

PlayerAutoAI::Leap PlayerAutoAI::CurrentLeap() const {
    return curMapNodeLeapIndex < curMapNodeLeapList.size() ? curMapNodeLeapList[curMapNodeLeapIndex] : nullptr;
}

Routine PlayerAutoAI::runMapNode(bool loadMapChange) {
    using YieldInstructionCache::WaitForSeconds;
    const Leap leap = CurrentLeap();
    if (!leap) co_return OnErrorAutoMove("맵노드 데이터가 잘못되었습니다.");
    co_yield WaitForSeconds(LookAgainSeconds);
    yieldsToReader |= !WouldDisturb(); // the window that is open now started this walk, so don't wait for it
    for (int looks = 0; loadMapChange && looks < MaxLooksAtTheMap && !IsMapPeopled(); looks++)
        co_yield WaitForSeconds(LookAgainSeconds);

    // Wait for the target: an NPC may not be on the map yet.
    const auto world = GameSettingsManager::Instance();
    const bool hunts = dynamic_cast<const MapNodeMobLeap*>(leap.get()) != nullptr;
    MapCell tile = world->GetMapXYtoNodeLeap(*leap);
    for (int asks = 1; !hunts && asks < MaxAsksForTheTile && (tile.x == -1 || tile.y == -1); asks++) {
        co_yield WaitForSeconds(AskAgainSeconds);
        tile = world->GetMapXYtoNodeLeap(*leap);
    }
    if (curAutoMoveState != MapNode_Run) co_return; // a hunt has started in the meantime
    // All monsters are dead or being fought by others: the hunt waits for a free one.
    if (tile.x == -1 && hunts) co_return CompleteAutoMove(leap);
    if (!IsInMap(tile))
        OnErrorAutoMove(Format("{0}({1},{2},{3})", "목표 맵좌표를 찾지 못했습니다.", leap->MapIndex, tile.x, tile.y));
    else if (CurMapIndex() != leap->MapIndex)
        OnErrorAutoMove(
            Format("{0}({1},{2})", "현재와 목표 맵노드의 맵위치가 맞지 않습니다.", CurMapIndex(), leap->MapIndex));
    else setAutoMovingData(tile, LineAt(GroundTile()));
}

void PlayerAutoAI::FinishLeap() {
    const Leap finished = CurrentLeap();
    curMapNodeLeapIndex++;
    if (!CurrentLeap()) CompleteAutoMove(finished);
    else if (dynamic_cast<const MapNodeNextLeap*>(finished.get())) SetAutoMoveState(MapNode_MapChange);
    else OnErrorAutoMove("맵노드 데이터가 문제가 발생되었습니다.");
}

void PlayerAutoAI::repeatSetFindMapNode() {
    if (curAutoMoveState == None) return;
    if (countErrorFindATR >= maxErrorFindATR)
        return OnErrorAutoMove(Format("자동이동 에러{0}횟수 초과로 인해 초기화진행.", countErrorFindATR));
    if (!TargetFindNodeLeap) return OnErrorAutoMove("자동이동 에러!! 노드를 찾을 수 없음.");
    countErrorFindATR++;
    ResetRoute();
    FindMapNode(TargetFindNodeLeap);
}

void PlayerAutoAI::ResetRoute() {
    if (m_runMapNode) StopRoutine(std::exchange(m_runMapNode, nullptr));
    curAutoMoveState = None;
    LetGo(); // otherwise the hero would continue to run during planning
    IsActionKeyComplete = false;
    curMapNodeLeapIndex = 0;
    curMapNodeLeapList.clear();
    curMapATRList.clear();
}

// Through a portal.

int PlayerAutoAI::IsField(const MAPEVENT& portal) {
    if (portal.eEventType() != eMAPEVENTType::PORTAL) return -1;
    const auto maps = MapDataManager::Instance();
    const EVENTPORTAL* exit = maps->GetData_EVENTPORTAL(portal.EventTypeID);
    const MAPDATA* map = exit ? maps->GetMAPData(exit->StageID, exit->MapGroupID, {}) : nullptr;
    return map && map->eMapInfoType == MapInfoType::FIELD ? map->MapIndex : -1;
}

Rect PlayerAutoAI::TouchArea() const {
    const Vector2 at = CharacterState->playerPosition;
    return RectAround({at.x, -at.y}, SizeOf(playerInit->playerHealth->HitArea()));
}

bool PlayerAutoAI::UsePortal() {
    return CharacterState->movementState == MovementStates::Idle && !CharacterState->isAttacking &&
           !(yieldsToReader && WouldDisturb()) && ProcessMapEventDic(TouchArea());
}

void PlayerAutoAI::MapChangeStep() {
    if (!IsActionKeyComplete) IsActionKeyComplete = UsePortal();
    if (curAutoMoveState == MapNode_MapChange && OwnChannel().isWaitingMapLoad) SetAutoMoveState(MapNode_MapChangeWait);
}

void PlayerAutoAI::OnMapChange_Start() {
    if (curAutoMoveState == None) return;
    // auto play hasn't noticed this map change yet
    if (curAutoMoveState == MapNode_MapChange) SetAutoMoveState(MapNode_MapChangeWait);
    else if (curAutoMoveState != MapNode_MapChangeWait) OnErrorAutoMove("[자동이동] 맵전환 에러 발생! MapChange Start");
}

void PlayerAutoAI::OnMapChange_Complete() {
    if (curAutoMoveState == None) return;
    const bool allowed = CanPlayAuto(CurMapIndex(), AUTO_TYPE::MOVING);
    if (allowed && curAutoMoveState == MapNode_MapChangeWait) return SetAutoMoveState(MapNode_Run, true);
    OnErrorAutoMove(Format("[자동이동] 맵전환 에러 발생! MapChange Complete, MapIndex:{0},{1},{2}", CurMapIndex(),
                           allowed ? "True" : "False", StateNames[static_cast<int>(curAutoMoveState)]));
}

// Arriving.

static Routine TouchOnceRead(Rect area, int person, bool yieldsToReader, std::function<bool()> isStillThere) {
    while (yieldsToReader && WouldDisturb()) co_yield nullptr;
    if (!isStillThere()) co_return;
    if (person) co_return MeetPerson(person);
    co_yield CommonUtil::ExecuteContinueTime(TouchSeconds, [area] { ProcessMapEventDic(area); });
}

void PlayerAutoAI::CompleteAutoMove(Leap lastMapNodeLeap) {
    SetAutoMoveState(None);
    const MapNodeLeap* last = lastMapNodeLeap.get();
    if (const auto* event = dynamic_cast<const MapNodeEventLeap*>(last); event && IsUsedByTouch(event->MapEventType)) {
        const Rect area = TouchArea();
        OnCompleteAutoMove(event->MapEventType);
        OnAutoEnd(); // must come first: an NPC doesn't talk during auto play
        const auto isStillThere = [=, this, search = lastSearch] {
            return search == lastSearch && curAutoMoveState == None && HasArea(Overlap(TouchArea(), area));
        };
        const int person = event->MapEventType == eMAPEVENTType::NPC ? event->MapEventID : 0;
        StartRoutine(TouchOnceRead(area, person, yieldsToReader, isStillThere));
        return;
    }
    if (const auto* hunt = dynamic_cast<const MapNodeMobLeap*>(last); hunt && StartAutoFight(hunt->MobID)) return;
    if (const auto* way = dynamic_cast<const MapNodeNextLeap*>(last); way && way->MapEventType == eMAPEVENTType::PORTAL)
        ProcessMapEventDic(TouchArea());
    OnCompleteAutoMove(eMAPEVENTType::EMPTY);
    OnAutoEnd();
    playerInit->playerInput->RefreshInputs();
}
