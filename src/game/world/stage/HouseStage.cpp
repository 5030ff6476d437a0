// The part of the stage batcher that builds houses.
#include "engine/Resources.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/hub/GameScene_Base.h"
#include "game/world/grid/HouseGrid.h"
#include "game/world/stage/OrvaneOnline_StageBatcher.h"
#include "game/world/stage/StageMapCamera.h"
#include "game/world/stage/StagePictures.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/GameLayers.h"
#include "ground/data/tables/constants/SortingLayers.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/maps/cMap.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "user/house/HouseDrawingManager.h"
#include "user/house/UserHouseData.h"

// Runs over several frames, and each co_yield hands control back. The record must be set before
// the grids and the background are made, since both read its size.
Routine OrvaneOnline_StageBatcher::CreateHouseMap(std::shared_ptr<UserHouseData> house,
                                                  std::shared_ptr<HouseDecoration>, Progress progress) {
    // The value passed is 0 each time, so progress lies in the number of calls. The three reports
    // below must match HouseSteps.
    const auto report = [&] {
        if (progress) progress(0);
        return nullptr;
    };
    // Tells a waiting asyncDeleteStageMap that a new build has begun, so that it leaves this stage
    // alone.
    buildCount++;
    DestroyStage();
    co_yield report();

    userHouseData = house;
    const auto camera = GetStageMapCamera();
    const Rect view = camera->tkCamera->ScreenExtents();
    // A view 20 wide with its Top at 5 shifts the object's position by (10, -5).
    const Vector2 base = Object().LocalPosition().XY() + Vector2{view.width / 2, -view.Top()};
    camera->SetHouseMapBatcher(this, *house, {base.x, base.y, camera->Object().Position().z});
    co_yield report();

    // Starts with no furniture; ApplyMovementATR can add it later without rebuilding the
    // building's grid.
    RefreshHouseATR({});
    backTileContainer = MakeContainer("MAP_BACKTILE", "MAP_BACK_TILE_0");
    // Without a theme or its sprites the house is still built, but has no drawing manager, so the
    // other methods test for one.
    if (const HouseThemeData* theme = LoadHouseTheme(house->skin); theme && houseSpriteCollectionData) {
        std::vector<int> widths = house->floorWidth;
        // Cuts the list to the number of floors and never lengthens it: of four widths, 2 floors
        // keep two and 6 floors keep four. The max matters because a negative count turned into
        // size_t would be huge and keep them all.
        widths.resize(std::min<size_t>(widths.size(), std::max(house->floors, 0)));
        houseDrawingManager = std::make_shared<HouseDrawingManager>(backTileContainer);
        houseDrawingManager->InitFloorList(widths, houseSpriteCollectionData, *theme);
    }
    ChangeBackgroundTheme(house->bg);
    co_yield report();

    camera->tkCamera->SetZoomFactor(1);
    if (const auto scene = GameScene_Base::Current()) scene->OnHouseBuilt(this);
}

// If the sprites can't be loaded, the field keeps its previous value and the theme is still
// returned. A caller that needs sprites must therefore test the field as well.
const HouseThemeData* OrvaneOnline_StageBatcher::LoadHouseTheme(int houseSkinID) {
    const HouseThemeData* theme = HousingDataManager::Instance()->GetHouseThemeDataByID(houseSkinID);
    if (!theme) return nullptr;
    if (const auto sprites = BundlePatchManager::Instance()->TryLoadResources<SpriteCollection>(
            AssetBundleGroupName::PublicHouseSprites, theme->resource))
        houseSpriteCollectionData = sprites;
    return theme;
}

void OrvaneOnline_StageBatcher::ChangeHouseSkin(int houseSkinID) {
    const HouseThemeData* theme = LoadHouseTheme(houseSkinID);
    if (theme && houseDrawingManager) houseDrawingManager->ChangeTheme(houseSpriteCollectionData, *theme);
    Resources::ReleaseUnused();
}

void OrvaneOnline_StageBatcher::ChangeBackgroundTheme(int bgID) {
    const auto housing = HousingDataManager::Instance();
    const HouseBG* background = housing->GetHouseBGDataByID(bgID);
    if (!background || !userHouseData) return;
    // Must come before the erase: the old background's sprites then count as null and drop out of
    // the shared list.
    DestroyNow(backgroundContainer);
    std::erase(sprites, nullptr);
    backgroundContainer = MakeContainer("MAP_BACKGROUND", "MAP_BACKGROUND_0");
    backgroundContainer->SetLocalPosition({0, 0, Constants::GameLayers::MAP_BACKGROUND_0->Zoffset});

    const auto camera = GetStageMapCamera();
    const Vector2 view = camera->tkCamera->GetLandscapeExtents();
    const Vector2 size = Vector2(userHouseData->HousePixelWidth(), userHouseData->HousePixelHeight());
    // Converts the house's size from pixels to world units. The null stands where a field map
    // passes its foreground container, as a house has none.
    StagePictures pictures(
        {backgroundContainer, nullptr, camera, size * cMap::BaseTexelSize, view, {view.x / 2, -view.y / 2}});
    for (const HouseBGData& row : housing->GetHouseBGResourceDataListByGroupID(background->resource_groupID))
        if (const auto sprite = pictures.Add(row)) {
            // New sprites take the current tint here, and their place in the list lets later
            // colour changes reach them.
            sprite->SetColor(OverlayColor);
            sprite->sortingOrder = Constants::SortingLayers::StageMapBackground;
            sprites.push_back(sprite);
        }
    Resources::ReleaseUnused();
}

// Rebuilds all three grids from the house's record, which must be set. The order is fixed: the
// furniture grid is derived from the building's, and the final grid takes its dimensions from it
// before both are laid over it.
void OrvaneOnline_StageBatcher::RefreshHouseATR(const MovementATRInfo& movementATRInfo) {
    houseATR = HouseGrid::OfBuilding(*userHouseData);
    furnitureATR = HouseGrid::OfFurniture(houseATR, movementATRInfo);
    finalizedATR = ATRGrid(houseATR.Columns(), houseATR.Rows());
    HouseGrid::Overlay(finalizedATR, houseATR, furnitureATR);
}

// Changes the grid in place, because the current map uses the same object.
void OrvaneOnline_StageBatcher::ApplyMovementATR(const MovementATRInfo& movementATRInfo) {
    // The building's grid is reused, because moving furniture doesn't change the house's size.
    furnitureATR = HouseGrid::OfFurniture(houseATR, movementATRInfo);
    HouseGrid::Overlay(finalizedATR, houseATR, furnitureATR);
}

void OrvaneOnline_StageBatcher::ExpandFloor(const MovementATRInfo& movementATRInfo) {
    if (houseDrawingManager) houseDrawingManager->ExpandFloor();
    OnHouseResized(movementATRInfo);
}

void OrvaneOnline_StageBatcher::ExpandFloorWidth(int targetFloor, const MovementATRInfo& movementATRInfo) {
    if (houseDrawingManager) houseDrawingManager->ExpandFloorWidth(targetFloor);
    OnHouseResized(movementATRInfo);
}

void OrvaneOnline_StageBatcher::ContractFloorWidth(int targetFloor, const MovementATRInfo& movementATRInfo) {
    if (houseDrawingManager) houseDrawingManager->ContractFloorWidth(targetFloor);
    OnHouseResized(movementATRInfo);
}

// The signal comes last, so that its listeners find the camera's bounds and the grids already at
// the new size.
void OrvaneOnline_StageBatcher::OnHouseResized(const MovementATRInfo& movementATRInfo) {
    if (!userHouseData) return;
    GetStageMapCamera()->ApplyUserHouseBound(*userHouseData);
    RefreshHouseATR(movementATRInfo);
    OnHouseSizeChanged(*userHouseData);
}

void OrvaneOnline_StageBatcher::SetDarkenEffectEnabled(bool value) {
    // A field map has no drawing manager, so there the call does nothing.
    if (houseDrawingManager) houseDrawingManager->SetDarkenEffectEnabled(value);
}
