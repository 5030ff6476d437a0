#include "game/world/stage/StagePictures.h"

#include "engine/Numbers.h"
#include "engine/draw/Texture.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/world/stage/StageAnimations.h"
#include "ground/core/Debugs.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/HousingValues.h"
#include "ground/data/tables/housing/HouseBG.h"
#include "ground/data/tables/maps/StageTiles.h"
#include "ground/data/tables/maps/cMap.h"

namespace {

constexpr float Pixel = cMap::BaseTexelSize, DepthStep = 0.0001f;
constexpr Vector2 AuthoredView{12.8f, 8}; // pictures move as far as on a screen that shows this area
constexpr int MostCopies = 4096;          // a limit, in case a row is wrong

bool IsBehind(const StageBGI& row) { return row.iTempValue >= 10 && row.iTempValue <= 19; }
Vector2 Times(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
Vector2 SizeOf(const SpriteCollection& picture) { return picture.Find(0)->size; }

Ref<SceneObject> ChildOf(Ref<SceneObject> parent, const std::string& name) {
    const auto object = SceneObject::Create(name, parent);
    object->layer = parent->layer;
    return object;
}

/// The number of tiles of this length that cover a span, at least one.
int TilesFor(float span, float tile) { return std::clamp(RoundUpToInt(span / std::abs(tile)), 1, MostCopies); }

} // namespace

StagePictures::StagePictures(Layout given) : layout(given), travel(layout.mapSize - layout.view) {
    const auto ratio = [](float a, float b) { return std::isfinite(a / b) ? a / b : 0; };
    const Vector2 authored = layout.mapSize - AuthoredView;
    speedMultiplier = {ratio(authored.x, travel.x), ratio(authored.y, travel.y)};
}

Vector2 StagePictures::Parallax(const StageBGI& row) const { return Times(speedMultiplier, {row.fDX, row.fDY}); }
/// How far the picture moves against the camera's direction, when the camera crosses the whole map.
Vector2 StagePictures::Drift(const StageBGI& row) const { return Times(travel, Parallax(row)); }

Vector2 StagePictures::Resize(const Picture& picture, const StageBGI& row) const {
    const Vector2 size = SizeOf(*picture);
    return layout.resized ? Vector2{row.texSizeX / size.x, row.texSizeY / size.y} : Vector2{1, 1};
}

bool StagePictures::CanTile(const StageBGI& row) {
    const auto fits = [](float step, float size) { return step != 0 && std::abs(step - std::abs(ToInt(size))) <= 2; };
    return fits(row.fRotateStepX, row.texSizeX * row.fScaleX) || fits(row.fRotateStepY, row.texSizeY * row.fScaleY);
}

StagePictures::Picture StagePictures::Load(const StageBGI& row) {
    const size_t dot = row.BGFileName.rfind('.');
    if (dot == std::string::npos) {
        Debugs::LogWarning("the picture ", row.BGFileName, " has no ending");
        return nullptr;
    }
    return Load(row.BGFileName.substr(0, dot), row.GetBGSpriteType());
}

StagePictures::Picture StagePictures::Load(const std::string& name, eBGSpriteType kind) {
    Picture& picture = bgCollectionData[name];
    if (!picture) {
        const auto [texture, alpha] = BundlePatchManager::Instance()->ResourcesLoadETC1Texture(
            AssetBundleGroupName::PublicMapBG, name, kind == eBGSpriteType::Transparent);
        if (!texture) return nullptr;
        picture = SpriteCollection::FromTexture(texture, 1 / Pixel, SpriteAnchor::UpperLeft);
        picture->name = name;
        if (kind == eBGSpriteType::Opaque) picture->material->shader = Shader::Find("Solid");
        if (alpha) { // without a separate alpha texture, the picture's own transparency is used
            picture->material->shader = Shader::Find("Unlit/BlendVertexETC1");
            picture->material->SetTexture("_AlphaMap", alpha);
        }
    }
    if (kind == eBGSpriteType::LightMap) picture->material->shader = Shader::Find("Particles/Additive");
    return picture;
}

std::vector<Ref<Kit2dSprite>> StagePictures::Add(const StageBGI& row) {
    const Picture picture = row.texSizeX > 0 ? Load(row) : nullptr;
    if (!picture) return {};
    depth -= DepthStep;
    const auto container = IsBehind(row) ? layout.background : layout.foreground;
    if (CanTile(row)) return {CreateBGTiledObject(picture, row, container)};
    if (row.fRotateStepX != 0 || row.fRotateStepY != 0) return CreateCopies(picture, row, container);
    return {CreateBGObject(picture, row, container)};
}

Ref<SceneObject> StagePictures::Place(const std::string& name, const StageBGI& row, Ref<SceneObject> parent) const {
    const auto object = ChildOf(parent, name);
    object->SetLocalPosition(cMap::MapToWorldCoord({row.fX, row.fY}, IsBehind(row) ? depth : depth - 0.1f));
    const auto parallax = object->Add<BGAnimationPerspective>();
    parallax->moveDX = {Parallax(row).x, Parallax(row).y, 0};
    parallax->Init(layout.camera, {layout.basePosition.x, layout.basePosition.y, 0});
    return object;
}

Ref<Kit2dSprite> StagePictures::CreateBGObject(const Picture& picture, const StageBGI& row, Ref<SceneObject> parent) {
    const auto sprite = Place(picture->name, row, parent)->Add<Kit2dSprite>();
    sprite->SetSprite(picture, 0);
    // One extra pixel hides the seams between neighbouring pictures.
    const auto grown = [](float size, float scale) {
        return (scale < 0 ? -1 : 1) * (std::trunc(std::abs(size * scale)) + 1) / size;
    };
    const Vector2 size = SizeOf(*picture), resize = Resize(picture, row);
    sprite->SetScale({grown(size.x, row.fScaleX) * resize.x, grown(size.y, row.fScaleY) * resize.y, 1});
    return sprite;
}

Ref<Kit2dSprite> StagePictures::CreateBGTiledObject(const Picture& picture, const StageBGI& row,
                                                    Ref<SceneObject> parent) {
    const Vector2 scale = Times(Resize(picture, row), {row.fScaleX, row.fScaleY});
    const Vector2 tile = Times(SizeOf(*picture), scale) * Pixel;
    if (row.fFlowDX != 0 || row.fFlowDY != 0) {
        parent = ChildOf(parent, picture->name);
        parent->Add<BGMoveAnimation>()->SetConfig(row.fFlowDX, row.fFlowDY, {{}, {tile.x / 2, tile.y / 2, 0}});
    }
    const auto object = Place(picture->name, row, parent);
    Vector3 at = object->LocalPosition();

    int across = 1, down = 1;
    if (row.fRotateStepX != 0) {
        across = TilesFor(std::max(layout.view.x, layout.mapSize.x + Drift(row).x) - at.x, tile.x);
        if (row.fScaleX < 0) at.x -= across * tile.x; // a mirrored picture extends in the other direction
    }
    if (row.fRotateStepY != 0)
        down = TilesFor(layout.mapSize.y - (Drift(row).y + at.y + tile.y) + std::abs(tile.y), tile.y);
    object->SetLocalPosition(at);

    const auto sprite = object->Add<Kit2dTiledSprite>();
    sprite->SetSprite(picture, 0);
    sprite->SetAnchor(SpriteAnchor::UpperLeft);
    sprite->SetScale({scale.x, scale.y, 1});
    // A scrolling picture needs one extra tile that moves in.
    sprite->SetDimensions(Times(SizeOf(*picture), Vector2(across + (row.fFlowDX != 0), down + (row.fFlowDY != 0))));
    return sprite;
}

std::vector<Ref<Kit2dSprite>> StagePictures::CreateCopies(const Picture& picture, const StageBGI& row,
                                                          Ref<SceneObject> parent) {
    const auto count = [](float room, float step) {
        return step != 0 ? ToInt(room / std::abs(step * Pixel)) + 1 : room >= 0;
    };
    const Vector2 room = layout.mapSize - (Vector2{row.fX, row.fY} * Pixel - Drift(row));
    const int columns = count(room.x, row.fRotateStepX), rows = count(room.y, row.fRotateStepY);
    if (columns < 0 || rows < 0 || int64_t{columns} * rows > MostCopies) {
        Debugs::LogErrorFormat("Cannot create {0} horizontal tiles and {1} vertical tiles for bgi:\n{2}", columns, rows,
                               row.ToString());
        return {};
    }
    const auto holder = ChildOf(parent, picture->name);
    std::vector<Ref<Kit2dSprite>> copies;
    StageBGI copy = row;
    for (int i = 0; i < columns * rows; i++) {
        copy.fX = row.fX + i % columns * std::abs(row.fRotateStepX);
        copy.fY = row.fY + i / columns * std::abs(row.fRotateStepY);
        copies.push_back(CreateBGObject(picture, copy, holder));
        depth -= DepthStep;
    }
    return copies;
}

Ref<Kit2dSprite> StagePictures::Add(const HouseBGData& row) {
    Ref<SceneObject> parent = layout.background;
    const Picture picture =
        Load(row.fileName, row.iLightMap == 1 ? eBGSpriteType::LightMap : eBGSpriteType::Transparent);
    if (!picture) {
        ChildOf(parent, Format("오류 (Null BG : {0})", row.fileName));
        return nullptr;
    }
    const Vector2 tile = Times(SizeOf(*picture), {row.fScaleX, row.fScaleY}) * Pixel;
    if (row.fFlowDX != 0 || row.fFlowDY != 0) {
        parent = ChildOf(parent, row.fileName);
        parent->Add<BGMoveAnimation>()->SetConfig(row.fFlowDX, row.fFlowDY, {{}, {tile.x / 2, tile.y / 2, 0}});
    }
    Vector3 at = cMap::MapToWorldCoord({row.fX, row.fY}, depth);
    depth -= DepthStep;
    const float widest = cMap::GetWorldPosX(Constants::HousingValues::HouseMaxExpansionWidth);
    const int across = TilesFor(std::max(layout.view.x, widest + travel.x * row.fDX) - at.x, tile.x);
    if (row.fScaleX < 0) at.x -= across * tile.x;

    const auto object = ChildOf(parent, row.fileName);
    object->SetLocalPosition(at);
    const auto parallax = object->Add<BGAnimationPerspective>();
    parallax->moveDX = {row.fDX, row.fDY, 0};
    parallax->Init(layout.camera, {layout.basePosition.x, layout.basePosition.y, 0});
    const auto sprite = object->Add<Kit2dTiledSprite>();
    sprite->SetSprite(picture, 0);
    sprite->SetAnchor(SpriteAnchor::UpperLeft);
    sprite->SetScale({row.fScaleX, row.fScaleY, 1});
    sprite->SetDimensions(Times(SizeOf(*picture), Vector2(across + (row.fFlowDX != 0), 1 + (row.fFlowDY != 0))));
    return sprite;
}
