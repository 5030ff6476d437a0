#include "game/world/stage/StageTileSet.h"

#include "engine/sprites/Kit2dSprite.h"
#include "engine/sprites/Kit2dSpriteAnimator.h"
#include "game/world/stage/StageAnimations.h"
#include "ground/core/Debugs.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/maps/StageTileDataManager.h"
#include "ground/data/tables/maps/cMap.h"

namespace {

// A row's Type is the sum of one value of Kind and one of Set.
enum Kind : int { Still = 1, Animated = 2, Rotating = 4 };
enum Set : int { Opaque = 0x10, Transparent = 0x20, Gray = 0x40 };

std::shared_ptr<SpriteCollection> LoadSet(int stage, std::string_view kind, bool required) {
    const AssetBundleGroupName* group = AssetBundleGroupName::PublicMapStage;
    const std::string name = cMap::GetMapTilePathName(stage, kind);
    const auto sprites = BundlePatchManager::Instance()->ResourcesLoad<SpriteCollection>(group, name);
    if (!sprites && required) Debugs::LogErrorFormat("PublicMapStage has no tile set {0}", name);
    return sprites;
}

template <class Row>
const Row* Find(const std::unordered_map<int, Row>& palette, int tileID) {
    const auto found = palette.find(tileID);
    return found == palette.end() ? nullptr : &found->second;
}

} // namespace

StageTileSet::StageTileSet(int stage) {
    const auto tables = StageTileDataManager::Instance();
    stagePALTileDic = ReadOrLog([&] { return tables->GetStagePAL_TileDic(stage); });
    stagePALAniGroupDic = ReadOrLog([&] { return tables->GetStagePAL_AniGroupDic(stage); });
    stagePALAniCircleDic = ReadOrLog([&] { return tables->GetStagePAL_AniCircleDic(stage); });
    opaque = LoadSet(stage, "Opaque", true);
    transparent = LoadSet(stage, "Transparent", true);
    gray = LoadSet(stage, "Gray", false);
    animations = LoadSet(stage, "Ani", false);
}

Ref<Kit2dSprite> StageTileSet::Make(const StageFOM& row, Ref<SceneObject> stillParent,
                                    Ref<SceneObject> movingParent) const {
    const auto show = [&](const std::shared_ptr<SpriteCollection>& from, int id, Ref<SceneObject> parent) {
        if (!from || !from->IsValidSpriteId(id)) return Ref<Kit2dSprite>();
        const auto object = SceneObject::Create(TextOf(row.TileID), parent);
        object->layer = parent->layer;
        const auto sprite = object->Add<Kit2dSprite>();
        sprite->SetSprite(from, id);
        sprite->SetScale({row.XScale, row.YScale, 1});
        return sprite;
    };
    const int kind = row.Type & 0x0f, set = row.Type & 0xf0;
    const auto sprites = set == Opaque ? opaque : set == Transparent ? transparent : set == Gray ? gray : nullptr;

    if (const auto* tile = Find(stagePALTileDic, row.TileID); tile && kind == Still)
        return show(sprites, tile->SpriteID, stillParent);

    if (const auto* tile = Find(stagePALAniCircleDic, row.TileID); tile && kind == Rotating) {
        const auto sprite = show(sprites, tile->SpriteID, movingParent);
        if (sprite) sprite->Object().Add<RotateAnimation>()->SetConfig(tile->aniTemp1, tile->aniTemp2);
        return sprite;
    }

    const auto* tile = kind == Animated && animations ? Find(stagePALAniGroupDic, row.TileID) : nullptr;
    const SpriteClip* clip = tile ? animations->FindClip(tile->SpriteID) : nullptr;
    if (!clip || clip->frames.empty()) return nullptr;
    const auto sprite = show(animations, clip->frames.front(), movingParent);
    if (sprite) sprite->Object().Add<Kit2dSpriteAnimator>()->defaultClip = clip->name;
    return sprite;
}
