#include "game/travel/map/WorldMiniMap.h"

#include "engine/BoxCollider.h"
#include "engine/Pixels.h"
#include "engine/draw/ClipRect.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/npc/NPCManager.h"
#include "game/npc/NpcControl.h"
#include "game/travel/map/MapUITemplate.h"
#include "game/travel/map/MarkHolder.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/CustomUtilsRules.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/maps/cMap.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(WorldMiniMap);

static constexpr float PageScale = 1.8f, MarkScale = 1.5f; // MarkScale: map units per world unit
static constexpr float ArrowInset = 2.5f;
static constexpr Vector2 LargestWindow{40, 25};

static void PutOnMap(SceneObject& object, Vector2 at) {
    object.SetLocalPosition({at.x, at.y, object.LocalPosition().z});
}

void WorldMiniMap::NameFields(Fields& f) {
    f("rootHolder", rootHolder);
    f("uiSprite_Bg", uiSprite_Bg);
    f("dragItem", dragItem);
    f("dragArea", dragArea);
    f("mapHolder", mapHolder);
    f("mapUITemplateGO", mapUITemplateGO);
    f("playerMarkGO", playerMarkGO);
    f("npcMarkHolder", npcMarkHolder);
    f("portalMarkHolder", portalMarkHolder);
    f("playerArrow", playerArrow);
    f("upArrow", upArrow);
    f("downArrow", downArrow);
    f("leftArrow", leftArrow);
    f("rightArrow", rightArrow);
    f("LockBtn", LockBtn);
    f("lockedLook", lockedLook);
    f("unlockedLook", unlockedLook);
}

void WorldMiniMap::OnWake() {
    LockBtn->OnClick.Add(this, &WorldMiniMap::HandleOnClickLockBtn);
    dragItem->OnDown.Add(this, &WorldMiniMap::OnMapTouchDown);
    dragItem->OnRelease.Add(this, [this] { grip.reset(); });
}

bool WorldMiniMap::IsCurrentMap() const { return mapData == GameSettingsManager::Instance()->CurCurMapData(); }

void WorldMiniMap::Init(const MAPDATA* map) {
    using enum MapInfoType;
    const bool accepted = map && map->eMapInfoType != DUNGEON && map->eMapInfoType != PVP && map->eMapInfoType != LOCAL;
    mapData = accepted ? map : nullptr;
    rootHolder->SetActive(accepted);
    if (!accepted) return;
    isMapLocked = true;
    grip.reset();
    const Vector2 page = MapUITemplate::PieceSize(*map, PageScale);
    curMapPixelSize = {std::min(page.x, LargestWindow.x), std::min(page.y, LargestWindow.y)};
    totalMapSize =
        mapUITemplateGO->LayOut(*mapHolder, CustomUtils::GetMinimapCollectionData(map->Stage), *map, PageScale);
    LayOutWindow();
    CreateMarks();
    ShowLock();
    ScrollTo({});
}

// Positions everything relative to the window's upper left corner.
void WorldMiniMap::LayOutWindow() {
    const auto [width, height] = curMapPixelSize;
    const Vector2 middle{width / 2, -height / 2};
    PutOnMap(*rootHolder, middle * -1);
    uiSprite_Bg->SetDimensions(curMapPixelSize * PixelsPerUnit);
    const auto mask = dragItem->Object().Get<ClipRect>();
    mask->center = middle;
    mask->size = curMapPixelSize;
    const auto touchArea = dragItem->Object().Get<BoxCollider>();
    touchArea->center = {middle.x, middle.y, 0};
    touchArea->size = {width, height, 0};
    PutOnMap(*upArrow, {middle.x, 0});
    PutOnMap(*downArrow, {middle.x, -height});
    PutOnMap(*leftArrow, {0, middle.y});
    PutOnMap(*rightArrow, {width, middle.y});
}

void WorldMiniMap::CreateMarks() {
    npcMarkHolder->Clear();
    portalMarkHolder->Clear();
    portalMarkDic.clear();
    const MAPDATA& map = *mapData;
    for (const MAPEVENT* event : MapDataManager::Instance()->GetDataList_MAPEVENT(map.Stage, map.Group)) {
        const auto [dx, dy] = cMap::SegmentOffset(map.Map_Link, event->MapID, map.Map_Width_Size, map.Map_Height_Size);
        const Vector2 place = cMap::MapToWorldCoord(Vector2(event->PosX + dx, event->PosY + dy), 0).XY() * MarkScale;
        const eMAPEVENTType type = event->eEventType();
        if (type == eMAPEVENTType::PORTAL || type == eMAPEVENTType::TELEPORT)
            portalMarkDic[event->No] = portalMarkHolder->Add(place);
        if (type != eMAPEVENTType::NPC || event->eventSubType() != eEventSubType::EXEC_USER) continue;
        if (const auto npc = NPCManager::Instance()->GetNpcControl(event->EventTypeID); npc && npc->NpcDat)
            npcMarkHolder->Add(place, NpcMarkOf(*npc, MarkedOn::WorldMap));
    }
}

void WorldMiniMap::HandleOnPortalVisibleChange(int mapEvent_No, bool isVisible) {
    if (const auto mark = portalMarkDic.find(mapEvent_No); mark != portalMarkDic.end())
        mark->second->SetActive(isVisible);
}

void WorldMiniMap::ShowLock() {
    LockBtn->Object().SetActive(IsCurrentMap() && totalMapSize != curMapPixelSize);
    lockedLook->SetActive(isMapLocked);
    unlockedLook->SetActive(!isMapLocked);
}

void WorldMiniMap::HandleOnClickLockBtn() {
    if (DoubleTap::IsSecondHalf()) return;
    isMapLocked = !isMapLocked;
    ShowLock();
}

Vector2 WorldMiniMap::FingerPlace() const { return dragItem->TouchPos().XY() / rootHolder->WorldScale().x; }

void WorldMiniMap::OnMapTouchDown() {
    if (!grip) grip = dragArea->LocalPosition().XY() - FingerPlace();
    isMapLocked = false;
    ShowLock();
}

void WorldMiniMap::ScrollTo(Vector2 offset) {
    const Vector2 room{std::max(0.f, totalMapSize.x - curMapPixelSize.x),
                       std::max(0.f, totalMapSize.y - curMapPixelSize.y)};
    const Vector2 at{std::clamp(offset.x, -room.x, 0.f), std::clamp(offset.y, 0.f, room.y)};
    PutOnMap(*dragArea, at);
    leftArrow->SetActive(at.x < 0);
    rightArrow->SetActive(at.x > -room.x);
    upArrow->SetActive(at.y > 0);
    downArrow->SetActive(at.y < room.y);
}

void WorldMiniMap::OnLateFrame() {
    if (!mapData) return;
    if (grip) ScrollTo(FingerPlace() + *grip);
    const auto player = IsCurrentMap() ? OwnCharacter() : nullptr;
    playerMarkGO->SetActive(static_cast<bool>(player));
    if (!player) return playerArrow->SetActive(false);
    const Vector2 at = player->playerMovement->PlayerPosition(), mark = Vector2{at.x, -at.y} * MarkScale;
    PutOnMap(*playerMarkGO, mark);
    if (isMapLocked) ScrollTo(Vector2{curMapPixelSize.x, -curMapPixelSize.y} / 2 - mark);
    ShowPlayerArrow(mark + dragArea->LocalPosition().XY());
}

void WorldMiniMap::ShowPlayerArrow(Vector2 inWindow) {
    const float inset = ArrowInset / Object().LocalScale().x, right = curMapPixelSize.x, bottom = -curMapPixelSize.y;
    Vector2 place{inWindow.x, inWindow.y + inset};
    std::optional<float> turn;
    if (inWindow.x < 0) {
        place.x = inset;
        turn = 180;
    } else if (inWindow.x > right) {
        place.x = right - inset;
        turn = 0;
    }
    if (inWindow.y > 0) {
        place.y = -inset;
        turn = 90;
    } else if (inWindow.y < bottom) {
        place.y = bottom + inset;
        turn = -90;
    }
    playerArrow->SetActive(turn && !isMapLocked);
    PutOnMap(*playerArrow, place);
    playerArrow->SetLocalRotation(Quaternion::Euler(0, 0, turn.value_or(0)));
}
