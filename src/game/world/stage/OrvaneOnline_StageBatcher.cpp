/*
 * Builds a field map from background pictures and tile layers, spread over frames, and tears it
 * down again. asyncCreateStageMap clears the old stage, hands the camera the new map, reads the
 * rows, then makes the pictures and the tiles layer by layer. The sprites made go into one shared
 * list, through which the colour methods tint the whole stage. buildCount links building and
 * deleting: a delayed deletion goes ahead only if no build has started since it was requested.
 */
#include "game/world/stage/OrvaneOnline_StageBatcher.h"

#include "engine/Layers.h"
#include "engine/Resources.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/hub/GameScene_Base.h"
#include "game/world/MapSetting.h"
#include "game/world/stage/StageAnimations.h"
#include "game/world/stage/StageMapCamera.h"
#include "game/world/stage/StagePictures.h"
#include "game/world/stage/StageTileSet.h"
#include "ground/data/tables/constants/GameLayers.h"
#include "ground/data/tables/dungeons/InfiniteTowerData.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/maps/StageTileDataManager.h"
#include "ground/data/tables/maps/cMap.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

using Constants::GameLayers;

namespace {

// Layers 0 and 1 go into the back container and layer 2 into the fore container.
constexpr int TileLayers = 3, ForeLayer = 2;
// Gives each row of a layer its own depth, so that overlapping tiles keep the order of their rows:
// row 100 has a z 0.05 below that of row 0.
constexpr float TileDepthStep = 0.0005f;

/// In the tower, the first three tiles of layer 1 show the floor's number.
void ShowTowerFloor(std::vector<StageFOM>& tiles) {
    const auto scene = GameScene_Base::Current();
    const int floor = scene ? scene->TowerFloor() : 0;
    // Floor 0, which also stands for no current scene, leaves the tiles as they are.
    if (floor == 0 || tiles.size() < 3) return;
    // Floor 47 gives 0, 4 and 7, so the tiles become 311075508, 311115508 and 311145508. Three
    // digits suffice up to floor 999.
    const int digits[] = {floor / 100, floor / 10 % 10, floor % 10};
    for (int i = 0; i < 3; i++) tiles[i].TileID = 311075508 + 10000 * digits[i];
}

} // namespace

void OrvaneOnline_StageBatcher::CreateStageMap(const MAPDATA& mapData) { StartRoutine(asyncCreateStageMap(mapData)); }
// The temporary MAPDATA may end with this call, because the routine takes its own copy.
void OrvaneOnline_StageBatcher::CreateStageMap(const MapInfoData& row) { CreateStageMap(MAPDATA(row)); }

// Takes the map by value, since the routine goes on after its caller has returned.
Routine OrvaneOnline_StageBatcher::asyncCreateStageMap(MAPDATA mapData, Progress progress) {
    // The five reports must match FieldSteps. The plain yields between tile layers only spread the
    // work and don't count.
    const auto report = [&] {
        if (progress) progress(0);
        return nullptr;
    };
    buildCount++;
    DestroyStage();
    co_yield report();

    const auto camera = GetStageMapCamera();
    const Vector2 view = camera->tkCamera->GetLandscapeExtents();
    const Vector2 base = Object().LocalPosition().XY() + Vector2{view.x, -view.y} / 2;
    camera->SetStageMapBatcher(this, mapData, {base.x, base.y, camera->Object().Position().z});
    co_yield report();

    const auto tables = StageTileDataManager::Instance();
    const int stage = mapData.StageResourceID(), group = mapData.GroupResourceID();
    // The new set is made before the assignment lets go of the old one. The local pointer keeps it
    // alive across the yields, even if another build replaces the member.
    const auto tiles = tileSet = std::make_shared<const StageTileSet>(stage);
    const auto pictures = ReadOrLog([&] { return tables->GetStageBGI(stage, group); });
    auto placed = ReadOrLog([&] { return tables->GetStageFOMDic(stage, group); });
    // Changes the rows of segment 0, layer 1, so it has to run before the sprites are made from
    // them.
    ShowTowerFloor(placed[0][1]);
    onCreateStageMapDataLoadComplete();
    co_yield report();

    CreateBGSprites(mapData, pictures, base);
    co_yield report();

    backTileContainer = MakeContainer("MAP_BACKTILE", "MAP_BACK_TILE_0");
    foreTileContainer = MakeContainer("MAP_FORTILE", "MAP_FORE_TILE_0");
    aniTileContainer = MakeContainer("MAP_ANITILE", "MAP_BACK_TILE_0");
    for (int segment = 0; segment < mapData.Map_Count; segment++)
        for (int layer = 0; layer < TileLayers; layer++) {
            if (placed[segment][layer].empty()) continue;
            const std::pair origin =
                cMap::SegmentOffset(mapData.Map_Link, segment, mapData.Map_Width_Size, mapData.Map_Height_Size);
            CreateTileSprites(*tiles, placed[segment][layer], layer, Vector2(origin.first, origin.second));
            co_yield nullptr;
        }
    co_yield report();

    // Waits until the new sprites exist, so that pictures shared by both stages are still in use
    // and stay loaded.
    Resources::ReleaseUnused(); // pictures that only the previous stage used
    onCreateStageMapLoadComplete();
    camera->tkCamera->SetZoomFactor(1);
}

Ref<SceneObject> OrvaneOnline_StageBatcher::MakeContainer(const char* name, const char* layer) {
    const auto container = SceneObject::Create(name, &Object());
    container->layer = Layers::ByName(layer);
    return container;
}

void OrvaneOnline_StageBatcher::CreateBGSprites(const MAPDATA& mapData, std::span<const StageBGI> rows,
                                                Vector2 basePosition) {
    const auto camera = GetStageMapCamera();
    const Vector2 view = camera->tkCamera->GetLandscapeExtents();
    const auto setting = CustomConfig::MapSetting();
    // Without a setting no map is exempt, and the containers get their BGSync.
    const bool ignoreScaling = setting && std::ranges::count(setting->MapIndicesToIgnoreBGScaling(), mapData.MapIndex);

    backgroundContainer = MakeContainer("MAP_BACKGROUND", "MAP_BACKGROUND_0");
    foregroundContainer = MakeContainer("MAP_FORGROUND", "MAP_FOREGROUND_0");
    const float z = Object().LocalPosition().z;
    backgroundContainer->SetLocalPosition({0, 0, z + GameLayers::MAP_BACKGROUND_0->Zoffset});
    foregroundContainer->SetLocalPosition({0, 0, z + GameLayers::MAP_FOREGROUND_0->Zoffset});
    if (!ignoreScaling)
        for (const auto& each : {backgroundContainer, foregroundContainer}) each->Add<BGSync>()->Init(view.y, camera);

    const Vector2 size = Vector2(mapData.Map_Total_Width_Size(), mapData.Map_Total_Height_Size()) * cMap::BaseTexelSize;
    StagePictures pictures({backgroundContainer, foregroundContainer, camera, size, view, basePosition, isIOS});
    for (const StageBGI& row : rows)
        for (const auto& sprite : pictures.Add(row)) {
            sprite->SetColor(OverlayColor);
            sprites.push_back(sprite);
        }
}

void OrvaneOnline_StageBatcher::CreateTileSprites(const StageTileSet& tileSet, std::span<const StageFOM> rows,
                                                  int layer, Vector2 origin) {
    // Relies on the three tile layers having consecutive keys, counted up from MAP_BACK_TILE_0.
    const float depth = GameLayers::GetByKey(GameLayers::MAP_BACK_TILE_0->Key + layer)->Zoffset;
    for (size_t k = 0; k < rows.size(); k++) {
        const StageFOM& row = rows[k];
        const auto sprite =
            tileSet.Make(row, layer == ForeLayer ? foreTileContainer : backTileContainer, aniTileContainer);
        // A skipped row still uses up its index, so the depths of the rows after it don't shift.
        if (!sprite) continue;
        const Vector3 corner = cMap::MapToWorldCoord(origin + Vector2{row.XPos, row.YPos}, depth - TileDepthStep * k);
        const Vector3 half = sprite->GetBounds().extents;
        // Moves the sprite's centre so that its top left corner lies on the row's position: a tile
        // of 2 by 1 goes 1 right and 0.5 down. The absolute values keep that direction even if an
        // extent is negative.
        sprite->Object().SetLocalPosition(corner + Vector3{std::abs(half.x), -std::abs(half.y), 0});
        sprite->SetColor(OverlayColor);
        sprites.push_back(sprite);
    }
}

Routine OrvaneOnline_StageBatcher::asyncDeleteStageMap() {
    // Remembers the build that is to go. If another starts during the yield, the numbers differ
    // and its stage is kept.
    const int build = buildCount;
    co_yield nullptr;
    if (build == buildCount) DestroyStage();
}

// Clearing the house's record also makes ChangeBackgroundTheme and OnHouseResized return early on
// a field map. The tile set and the grids aren't reset here.
void OrvaneOnline_StageBatcher::DestroyStage() {
    for (const auto& container : GetAllTileContainers()) Destroy(container);
    sprites.clear();
    userHouseData = nullptr;
    houseDrawingManager = nullptr;
    houseSpriteCollectionData = nullptr;
}

void OrvaneOnline_StageBatcher::SetOverlayColor(Color color) {
    OverlayColor = color;
    changeSpriteColor(color);
}

void OrvaneOnline_StageBatcher::SetColorFilter(Color filter) {
    const Color& c = OverlayColor;
    // Multiplies the stored overlay colour without changing it, so filters don't add up: red 0.5
    // under a filter of 0.5 gives 0.25, also on a second call.
    changeSpriteColor({c.r * filter.r, c.g * filter.g, c.b * filter.b, c.a * filter.a});
}

void OrvaneOnline_StageBatcher::changeSpriteColor(Color color) {
    for (const auto& sprite : sprites)
        if (sprite) sprite->SetColor(color);
}

Ref<StageMapCamera> OrvaneOnline_StageBatcher::GetStageMapCamera() const { return StageMapCamera::Main(); }

std::vector<Ref<SceneObject>> OrvaneOnline_StageBatcher::GetAllTileContainers() const {
    return {backgroundContainer, foregroundContainer, foreTileContainer, backTileContainer, aniTileContainer};
}
