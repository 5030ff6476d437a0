#pragma once
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "ground/data/tables/maps/StageTiles.h"

#include <unordered_map>

class Kit2dSprite;
class SpriteCollection;

/// The palettes and sprites for the tiles of a stage.
class StageTileSet {
public:
    /// Logs missing parts that every stage needs. Tiles of missing parts won't be created.
    explicit StageTileSet(int stageResourceID);

    /// Creates the row's sprite in the right size, under the parent for its kind. Null if it has no sprite.
    Ref<Kit2dSprite> Make(const StageFOM& row, Ref<SceneObject> stillParent, Ref<SceneObject> movingParent) const;

private:
    std::unordered_map<int, StagePAL_Tile> stagePALTileDic;
    std::unordered_map<int, StagePAL_AniGroup> stagePALAniGroupDic;
    std::unordered_map<int, StagePAL_AniCircle> stagePALAniCircleDic;
    std::shared_ptr<SpriteCollection> opaque, transparent, gray, animations;
};

/// Returns the result of `read`. If the table can't be read, logs that and returns an empty result.
template <class Read>
auto ReadOrLog(Read read) -> decltype(read()) {
    try {
        return read();
    } catch (...) {
        PlatformLog::CurrentException("tile table");
        return {};
    }
}
