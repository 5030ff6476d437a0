#pragma once
#include "engine/SceneObject.h"
#include "engine/Signal.h"
#include "game/world/grid/XYATR.h"
#include "ground/data/grid/ATRGrid.h"

#include <span>

class HouseDrawingManager;
class Kit2dSprite;
class SpriteCollection;
class StageMapCamera;
class StageTileSet;
struct HouseDecoration;
struct HouseThemeData;
struct MAPDATA;
struct MapInfoData;
struct StageBGI;
struct StageFOM;
struct UserHouseData;

/// Builds the visible map from pictures and tiles. The only instance is GameSettingsManager's `mapGen`.
class OrvaneOnline_StageBatcher : public Component {
public:
    using Progress = std::function<void(float)>;
    static constexpr int FieldSteps = 5, HouseSteps = 3; // how often each build calls its progress callback

    Color OverlayColor; // applied to new sprites
    bool isIOS = true;  // if true, a texture's size may differ from the size in its row
    Signal<> onCreateStageMapDataLoadComplete, onCreateStageMapLoadComplete;

    /// Builds the stage over several frames, replacing the previous one. Missing parts are logged and left out.
    Routine asyncCreateStageMap(MAPDATA mapData, Progress progress = {});
    void CreateStageMap(const MAPDATA& mapData); // starts asyncCreateStageMap
    void CreateStageMap(const MapInfoData& mapInfoData);
    /// Removes the stage in the next frame, unless a new one has been started by then.
    Routine asyncDeleteStageMap();

    void SetOverlayColor(Color color);
    void SetColorFilter(Color filter); // applied in addition to the overlay colour
    void RestoreColorFilterToOverlayColor() { changeSpriteColor(OverlayColor); }

    Ref<StageMapCamera> GetStageMapCamera() const;
    /// Background, foreground, fore tiles, back tiles, animated tiles. Null for those that haven't been created.
    std::vector<Ref<SceneObject>> GetAllTileContainers() const;

    // Houses (HouseStage.cpp).
    Routine CreateHouseMap(std::shared_ptr<UserHouseData> house, std::shared_ptr<HouseDecoration> deco,
                           Progress progress);
    ATRGrid houseATR, furnitureATR, finalizedATR; // finalizedATR: furnitureATR on top of houseATR
    void ApplyMovementATR(const MovementATRInfo& movementATRInfo);
    // These do nothing if there is no record with that id.
    void ChangeHouseSkin(int houseSkinID);
    void ChangeBackgroundTheme(int bgID);
    // Call these after the size in the house's record has changed. They create new grids.
    void ExpandFloor(const MovementATRInfo& movementATRInfo);
    void ExpandFloorWidth(int targetFloor, const MovementATRInfo& movementATRInfo);
    void ContractFloorWidth(int targetFloor, const MovementATRInfo& movementATRInfo);
    Signal<const UserHouseData&> OnHouseSizeChanged;
    void SetDarkenEffectEnabled(bool value);

private:
    void CreateBGSprites(const MAPDATA& mapData, std::span<const StageBGI> rows, Vector2 basePosition);
    void CreateTileSprites(const StageTileSet& tileSet, std::span<const StageFOM> rows, int layer, Vector2 origin);
    Ref<SceneObject> MakeContainer(const char* name, const char* layer);
    void DestroyStage();
    void changeSpriteColor(Color color);
    const HouseThemeData* LoadHouseTheme(int houseSkinID);
    void RefreshHouseATR(const MovementATRInfo& movementATRInfo);
    void OnHouseResized(const MovementATRInfo& movementATRInfo);

    Ref<SceneObject> backgroundContainer, foregroundContainer, foreTileContainer, backTileContainer, aniTileContainer;
    std::vector<Ref<Kit2dSprite>> sprites;
    std::shared_ptr<const StageTileSet> tileSet; // kept because the next map often has the same one
    int buildCount = 0;
    std::shared_ptr<UserHouseData> userHouseData;
    std::shared_ptr<HouseDrawingManager> houseDrawingManager;
    std::shared_ptr<SpriteCollection> houseSpriteCollectionData;
};
