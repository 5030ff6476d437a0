#pragma once
#include "engine/SceneObject.h"
#include "engine/Signal.h"
#include "world/grid/ATRGrid.h"

#include <span>

class Kit2dSprite;
class StageMapCamera;
class StageTileSet;
struct HouseDecoration;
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

    // The house.
    Signal<const UserHouseData&> OnHouseSizeChanged;
    ATRGrid finalizedATR;
    Routine CreateHouseMap(std::shared_ptr<UserHouseData> house, std::shared_ptr<HouseDecoration> deco,
                           Progress progress);

private:
    void CreateBGSprites(const MAPDATA& mapData, std::span<const StageBGI> rows, Vector2 basePosition);
    void CreateTileSprites(const StageTileSet& tileSet, std::span<const StageFOM> rows, int layer, Vector2 origin);
    Ref<SceneObject> MakeContainer(const char* name, const char* layer);
    void DestroyStage();
    void changeSpriteColor(Color color);

    Ref<SceneObject> backgroundContainer, foregroundContainer, foreTileContainer, backTileContainer, aniTileContainer;
    std::vector<Ref<Kit2dSprite>> sprites;
    int buildCount = 0;
};
