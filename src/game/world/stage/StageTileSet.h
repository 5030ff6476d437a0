#pragma once
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "ground/data/tables/maps/StageTiles.h"

#include <unordered_map>

class Kit2dSprite;
class SpriteCollection;

/// What the tiles of a stage look like: its palettes and their sprites.
class StageTileSet {
public:
    /// What is missing is logged, and its tiles make nothing.
    explicit StageTileSet(int stageResourceID);

    /// The row's sprite in its size, under the parent for its kind; absent if there is none for it.
    Ref<Kit2dSprite> Make(const StageFOM& row, Ref<SceneObject> stillParent, Ref<SceneObject> movingParent) const;

private:
    std::unordered_map<int, StagePAL_Tile> stagePALTileDic;
    std::unordered_map<int, StagePAL_AniGroup> stagePALAniGroupDic;
    std::unordered_map<int, StagePAL_AniCircle> stagePALAniCircleDic;
    std::shared_ptr<SpriteCollection> opaque, transparent, gray, animations;
};

/// What `read` gives; nothing if its table can't be read, which is logged.
template <class Read>
auto ReadOrLog(Read read) -> decltype(read()) {
    try {
        return read();
    } catch (...) {
        PlatformLog::CurrentException("tile table");
        return {};
    }
}
