#include "features/housing/scene/HouseDrawingManager.h"

#include "engine/Format.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/constants/HousingValues.h"
#include "ground/data/tables/housing/HouseThemeData.h"
#include "ground/data/tables/maps/cMap.h"

using namespace Constants::HousingValues;
using enum SpriteAnchor;

namespace {

// Above a floor's origin, in world units.
constexpr float BaseLine = 0.64f, WallTop = 6.4f, Storey = 5.12f;
constexpr float SideWallPixels = 448, LadderPixels = 512, Pixel = cMap::BaseTexelSize;
// Depths; the side walls hide the characters.
constexpr float WallDepth = -1, FloorDepth = -1.1f, DoorDepth = -1.2f, LadderDepth = -1.3f, SideDepth = -7;

struct Painter {
    const std::shared_ptr<SpriteCollection>& collection;
    SceneObject& floor;

    template <class Sprite = Kit2dSprite>
    Ref<Kit2dSprite> Piece(const char* objectName, const std::string& sprite, SpriteAnchor anchor, Vector3 at) const {
        if (!collection || !collection->Find(sprite)) return nullptr;
        const auto object = SceneObject::Create(objectName, &floor);
        object->layer = floor.layer;
        object->SetLocalPosition(at);
        const auto made = object->Add<Sprite>();
        made->SetSprite(collection, sprite);
        made->SetAnchor(anchor);
        return made;
    }
    Ref<Kit2dSprite> Strip(const char* objectName, const std::string& sprite, int tiles, SpriteAnchor anchor,
                           Vector3 at) const {
        const auto made = tiles > 0 ? Piece<Kit2dTiledSprite>(objectName, sprite, anchor, at) : nullptr;
        if (made) made->SetDimensions(Vector2(tiles * cMap::BaseTileWidth, made->Dimensions().y));
        return made;
    }
};

} // namespace

void HouseDrawingManager::InitFloorList(std::vector<int> floorWidthList, Collection sprites,
                                        const HouseThemeData& theme) {
    widths = std::move(floorWidthList);
    ChangeTheme(std::move(sprites), theme);
}

void HouseDrawingManager::ChangeTheme(Collection sprites, const HouseThemeData& theme) {
    collection = std::move(sprites);
    themeData = &theme;
    Redraw();
}

void HouseDrawingManager::ExpandFloor() {
    widths.push_back(HouseBaseWidth);
    Redraw();
}

void HouseDrawingManager::Widen(int floor, int steps) {
    if (floor < 0 || floor >= std::ssize(widths)) return;
    widths[floor] += steps * HouseExpansionWidth;
    Redraw();
}

void HouseDrawingManager::SetDarkenEffectEnabled(bool value) {
    isDark = value;
    for (const auto& sprite : darkenable)
        if (sprite) sprite->SetColor(isDark ? Color{0.5f, 0.5f, 0.5f, 1} : Color{1, 1, 1, 1});
}

void HouseDrawingManager::Redraw() {
    if (!floorContainer || !themeData) return;
    while (floorContainer->ChildCount() > 0) DestroyNow(floorContainer->Child(0));
    darkenable.clear();
    for (int floor = 0; floor < std::ssize(widths); floor++) DrawFloor(floor);
    SetDarkenEffectEnabled(isDark);
}

void HouseDrawingManager::DrawFloor(int number) {
    const auto floor = SceneObject::Create(Format("Floor {0}", number + 1), floorContainer);
    floor->layer = floorContainer->layer;
    floor->SetLocalPosition({0, -16 + Storey * number, -0.001f * number});
    const Painter paint{collection, *floor};
    const HouseThemeData& theme = *themeData;
    const int width = widths[number], veranda = number > 0 ? widths[number - 1] - width : 0;
    const float end = cMap::GetWorldPosX(width);

    darkenable.insert(darkenable.end(), {
        paint.Strip("기반", theme.floorFoundationTextureName, width, UpperLeft, {0, BaseLine, FloorDepth}),
        paint.Strip("바닥", theme.floorTileTextureName, width, LowerLeft, {0, BaseLine, FloorDepth}),
        paint.Strip("벽", theme.wallTileTextureName, width, UpperLeft, {0, WallTop, WallDepth}),
        paint.Strip("베란다 기반", theme.floorFoundationSubTextureName, veranda, UpperLeft, {end, BaseLine, FloorDepth}),
        paint.Strip("베란다 바닥", theme.floorSubTileTextureName, veranda, LowerLeft, {end, BaseLine, FloorDepth}),
    });
    for (const float side : {-1.f, 1.f})
        if (const auto wall = paint.Piece(side < 0 ? "왼쪽 벽" : "오른쪽 벽", theme.wallTextureName, LowerRight,
                                          {side < 0 ? 0 : end, BaseLine, SideDepth})) {
            const float scale = SideWallPixels / wall->Dimensions().y;
            wall->SetScale({side * scale, scale, 1});
        }
    if (veranda > 0)
        darkenable.push_back(
            paint.Piece("베란다 문", theme.subDoorTextureName, LowerLeft, {end - 0.16f, BaseLine + 0.72f, DoorDepth}));
    if (number > 0) DrawLadder(*floor);
    else
        darkenable.push_back(paint.Piece("집 문", theme.mainDoorTextureName, MiddleCenter,
                                         {mainDoorPos.x, Storey + mainDoorPos.y, DoorDepth}));
    if (number + 1 < std::ssize(widths)) return;
    paint.Strip("옥상 기반", theme.floorFoundationSubTextureName, width, UpperLeft, {0, Storey + BaseLine, FloorDepth});
    paint.Strip("옥상", theme.floorSubTileTextureName, width, LowerLeft, {0, Storey + BaseLine, FloorDepth});
}

// It hangs down to the floor below; the middle fills what its ends leave.
void HouseDrawingManager::DrawLadder(SceneObject& floor) {
    const Painter paint{collection, floor};
    const HouseThemeData& theme = *themeData;
    const float column = cMap::GetWorldPosX(LadderSnapPosX), x = column + theme.ladderOffset, start = BaseLine + 0.32f;
    const auto heightOf = [](const Ref<Kit2dSprite>& piece) { return piece ? piece->Dimensions().y : 0; };

    const auto hatch = paint.Piece("Ladder Floor", theme.ladderUpperFloorTextureName, MiddleCenter,
                                   {column, BaseLine, DoorDepth});
    const auto top = paint.Piece("Ladder Top", theme.ladderTopTextureName, MiddleCenter, {x, start, LadderDepth});
    const float below = start - heightOf(top) / 2 * Pixel;
    const auto middle = paint.Piece<Kit2dTiledSprite>("Ladder Middle", theme.ladderMiddleTextureName, UpperCenter,
                                                      {x, below, LadderDepth});
    const auto bottom = paint.Piece("Ladder Bottom", theme.ladderBottomTextureName, LowerCenter,
                                    {x, below - (LadderPixels - heightOf(top)) * Pixel, LadderDepth});
    if (middle) middle->SetDimensions({middle->Dimensions().x, LadderPixels - heightOf(top) - heightOf(bottom)});
    darkenable.insert(darkenable.end(), {hatch, top, middle, bottom});
}
