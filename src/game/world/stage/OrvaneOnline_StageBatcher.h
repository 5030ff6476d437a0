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

/// Makes a map visible: its pictures and tiles. There is one, GameSettingsManager's `mapGen`.
class OrvaneOnline_StageBatcher : public Component {
public:
    using Progress = std::function<void(float)>;
    static constexpr int FieldSteps = 5, HouseSteps = 3; // how often a build calls its progress

    Color OverlayColor; // new sprites take it
    bool isIOS = true;  // a picture's texture may have another size than its row says
    Signal<> onCreateStageMapDataLoadComplete, onCreateStageMapLoadComplete;

    /// Builds the stage in place of the last one, over several frames. What is missing is logged and left out.
    Routine asyncCreateStageMap(MAPDATA mapData, Progress progress = {});
    void CreateStageMap(const MAPDATA& mapData); // starts that
    void CreateStageMap(const MapInfoData& mapInfoData);
    /// Removes the stage in the next frame, unless a new one has been begun by then.
    Routine asyncDeleteStageMap();

    void SetOverlayColor(Color color);
    void SetColorFilter(Color filter); // on top of the overlay colour
    void RestoreColorFilterToOverlayColor() { changeSpriteColor(OverlayColor); }

    Ref<StageMapCamera> GetStageMapCamera() const;
    /// Background, foreground, fore tiles, back tiles, animated tiles; absent while they aren't made.
    std::vector<Ref<SceneObject>> GetAllTileContainers() const;

    // The house (HouseStage.cpp).
    Routine CreateHouseMap(std::shared_ptr<UserHouseData> house, std::shared_ptr<HouseDecoration> deco,
                           Progress progress);
    ATRGrid houseATR, furnitureATR, finalizedATR; // the last is the second laid over the first
    void ApplyMovementATR(const MovementATRInfo& movementATRInfo);
    // An id without a record changes nothing.
    void ChangeHouseSkin(int houseSkinID);
    void ChangeBackgroundTheme(int bgID);
    // Once the house's record has its new size. They make new grids.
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
    std::shared_ptr<const StageTileSet> tileSet; // of the last map: the next one often has the same
    int buildCount = 0;
    std::shared_ptr<UserHouseData> userHouseData;
    std::shared_ptr<HouseDrawingManager> houseDrawingManager;
    std::shared_ptr<SpriteCollection> houseSpriteCollectionData;
};
