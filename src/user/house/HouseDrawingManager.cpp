/*
 * Builds the scene objects of a house, one child of the container per floor, from a list of floor
 * widths and the sprite names of a theme. Changes to the widths or the skin only edit the stored
 * state and then call Redraw, which destroys the whole drawing and makes it again from the ground
 * floor up. Painter creates the single sprites and asks Looks which collection and sprite to use
 * for each. Most pieces are also collected in `darkenable`, so that they can be tinted later
 * without a redraw.
 */
#include "user/house/HouseDrawingManager.h"

#include "engine/Format.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/constants/HousingValues.h"
#include "ground/data/tables/constants/SortingLayers.h"
#include "ground/data/tables/housing/HouseThemeData.h"
#include "ground/data/tables/maps/cMap.h"
#include "user/house/HouseHole.h"

using namespace Constants::HousingValues;
using namespace Constants::SortingLayers;
using enum SpriteAnchor;

namespace {

// Heights above a floor's origin, in world units.
constexpr float BaseLine = 0.64f, WallTop = 6.4f, Storey = 5.12f;
// The first two are lengths in sprite pixels. Multiplying by Pixel turns such a length into world
// units, as DrawLadder does for its positions.
constexpr float SideWallPixels = 448, LadderPixels = 512, Pixel = cMap::BaseTexelSize;

// Moves the parts below the furniture of their own floor: the orders -1 to 13 become -65 to -51.
constexpr int UnderFurniture = -64; // the furniture of a floor starts at 1

/// The drawing order of a floor's parts. All except the side walls are behind the characters.
enum DrawOrder : int {
    // Comes before all the others, because a hole only affects what is drawn after it.
    LadderMask = -1,
    Foundation,
    VerandaFoundation,
    Floor,
    VerandaFloor,
    LadderFloor,
    LadderTop,
    LadderTiling,
    LadderBottom,
    BackWall,
    LeftWall,
    VerandaDoor,
    RightWall,
    MainDoor,
    TopFloor,
};

// Creates sprites as children of one object. The ladder uses a second Painter with its own object
// as the parent but the same band, so its parts still sort with those of the floor.
struct Painter {
    HouseDrawingManager::Looks& looks;
    SceneObject& floor;
    int band; // offset of this floor in the drawing order

    template <class Sprite = Kit2dSprite>
    Ref<Kit2dSprite> Piece(const char* objectName, const std::string& sprite, DrawOrder order, SpriteAnchor anchor,
                           Vector3 at, bool hasHoles = false) const {
        // The object's name is also the key of the remembered look. A part that no skin has
        // provided yet has no collection and gives null, which callers must expect.
        const auto& [collection, shown] = looks.Of(objectName, sprite);
        if (!collection) return nullptr;
        const auto object = SceneObject::Create(objectName, &floor);
        object->layer = floor.layer;
        object->SetLocalPosition(at);
        const auto made = object->Add<Sprite>();
        made->SetSprite(collection, shown);
        made->SetAnchor(anchor);
        // Only strips ask for this shader. Doors, side walls and the parts of the ladder stay
        // whole, so the hatch isn't cut by the hole made for it.
        if (hasHoles) made->SetSharedMaterial(collection->MaterialWith(HouseHole::HoledShader));
        const bool isInFront = order == LeftWall || order == RightWall;
        made->sortingOrder = (isInFront ? StageMapForeTile : StageMapBackTile) + band + UnderFurniture + order;
        return made;
    }
    Ref<Kit2dSprite> Strip(const char* objectName, const std::string& sprite, DrawOrder order, int tiles,
                           SpriteAnchor anchor, Vector3 at) const {
        // A count of zero or less gives no strip. This covers a veranda where the upper floor is
        // as wide as the one below or wider.
        const auto made = tiles > 0 ? Piece<Kit2dTiledSprite>(objectName, sprite, order, anchor, at, true) : nullptr;
        // The tiles repeat sideways only; the height stays that of the sprite.
        if (made) made->SetDimensions(Vector2(tiles * cMap::BaseTileWidth, made->Dimensions().y));
        return made;
    }
};

} // namespace

// Updates the remembered look only if the current skin has the sprite. Otherwise the last one is
// returned, or a new empty one. Each look shares ownership of its collection, so an older skin
// stays alive as long as a part still uses it.
const HouseDrawingManager::Looks::Look& HouseDrawingManager::Looks::Of(const std::string& element,
                                                                       const std::string& sprite) {
    if (skin && skin->Find(sprite)) last[element] = {skin, sprite};
    return last[element];
}

void HouseDrawingManager::InitFloorList(std::vector<int> floorWidthList, Collection sprites,
                                        const HouseThemeData& theme) {
    // Set before the theme, so that the house is drawn once with both.
    widths = std::move(floorWidthList);
    ChangeTheme(std::move(sprites), theme);
}

void HouseDrawingManager::ChangeTheme(Collection sprites, const HouseThemeData& theme) {
    looks.skin = std::move(sprites);
    // Only the address is kept, so the theme must outlive this manager or be replaced first.
    themeData = &theme;
    Redraw();
}

// The new floor goes on top. Everything is redrawn, since the roof has to move up from the floor
// that was the highest.
void HouseDrawingManager::ExpandFloor() {
    widths.push_back(HouseBaseWidth);
    Redraw();
}

// Negative steps make the floor narrower, and an unknown floor is ignored. The veranda of the
// floor above depends on this width too, so redrawing this floor alone wouldn't be enough.
void HouseDrawingManager::Widen(int floor, int steps) {
    if (floor < 0 || floor >= std::ssize(widths)) return;
    widths[floor] += steps * HouseExpansionWidth;
    Redraw();
}

// The state is kept for sprites that are drawn later. Entries can be null, because parts that were
// left out are stored as well.
void HouseDrawingManager::SetDarkenEffectEnabled(bool value) {
    isDark = value;
    for (const auto& sprite : darkenable)
        if (sprite) sprite->SetColor(isDark ? Color{0.5f, 0.5f, 0.5f, 1} : Color{1, 1, 1, 1});
}

void HouseDrawingManager::Redraw() {
    // Without a theme the widths are just stored until ChangeTheme draws them. The loop takes the
    // first child until none is left, so it needs a destruction that takes effect at once.
    if (!floorContainer || !themeData) return;
    while (floorContainer->ChildCount() > 0) DestroyNow(floorContainer->Child(0));
    darkenable.clear();
    for (int floor = 0; floor < std::ssize(widths); floor++) DrawFloor(floor);
    // New sprites don't have the tint yet.
    SetDarkenEffectEnabled(isDark);
}

void HouseDrawingManager::DrawFloor(int number) {
    const auto floor = SceneObject::Create(Format("Floor {0}", number + 1), floorContainer);
    floor->layer = floorContainer->layer;
    // Floor 0 is at -16, floor 1 at -10.88 and floor 2 at -5.76.
    floor->SetLocalPosition({0, -16 + Storey * number, 0});
    const Painter paint{looks, *floor, number * FloorSortingOrderOffset};
    const HouseThemeData& theme = *themeData;
    // The veranda is the part of the floor below that this floor leaves uncovered. With 48 tiles
    // below and 40 here it is 8 tiles long and begins at `end`. The ground floor has none.
    const int width = widths[number], veranda = number > 0 ? widths[number - 1] - width : 0;
    const float end = cMap::GetWorldPosX(width);

    // Foundations hang down from the base line and floor tiles stand on it, while the back wall
    // hangs down from its top edge.
    darkenable.insert(
        darkenable.end(),
        {
            paint.Strip("기반", theme.floorFoundationTextureName, Foundation, width, UpperLeft, {0, BaseLine}),
            paint.Strip("바닥", theme.floorTileTextureName, Floor, width, LowerLeft, {0, BaseLine}),
            paint.Strip("벽", theme.wallTileTextureName, BackWall, width, UpperLeft, {0, WallTop}),
            paint.Strip("베란다 기반", theme.floorFoundationSubTextureName, VerandaFoundation, veranda, UpperLeft,
                        {end, BaseLine}),
            paint.Strip("베란다 바닥", theme.floorSubTileTextureName, VerandaFloor, veranda, LowerLeft,
                        {end, BaseLine}),
        });
    // Both walls use one sprite, anchored at its lower right corner. The right one reaches inwards
    // from `end`; the left one is mirrored by a negative scale and reaches inwards from 0.
    for (const float side : {-1.f, 1.f})
        if (const auto wall =
                paint.Piece(side < 0 ? "왼쪽 벽" : "오른쪽 벽", theme.wallTextureName, side < 0 ? LeftWall : RightWall,
                            LowerRight, {side < 0 ? 0 : end, BaseLine})) {
            // Brings the wall to a height of 448 pixels and keeps its proportions: a sprite 224
            // pixels high is doubled.
            const float scale = SideWallPixels / wall->Dimensions().y;
            wall->SetScale({side * scale, scale, 1});
        }
    if (veranda > 0)
        darkenable.push_back(paint.Piece("베란다 문", theme.subDoorTextureName, VerandaDoor, LowerLeft,
                                         {end - 0.16f, BaseLine + 0.72f}));
    if (number > 0) DrawLadder(*floor, number);
    else
        darkenable.push_back(paint.Piece("집 문", theme.mainDoorTextureName, MainDoor, MiddleCenter,
                                         {mainDoorPos.x, Storey + mainDoorPos.y}));
    // Only the highest floor gets a roof. It has the band of the next floor, so it is drawn over
    // this one, and it isn't put into `darkenable`.
    if (number + 1 < std::ssize(widths)) return;
    const Painter above{looks, *floor, paint.band + FloorSortingOrderOffset};
    above.Strip("옥상 기반", theme.floorFoundationSubTextureName, TopFloor, width, UpperLeft, {0, Storey + BaseLine});
    above.Strip("옥상", theme.floorSubTileTextureName, TopFloor, width, LowerLeft, {0, Storey + BaseLine});
}

// The ladder leads down to the floor below, through a hatch if the skin has one. The tiled middle part fills the space
// between its ends.
void HouseDrawingManager::DrawLadder(SceneObject& floor, int number) {
    const auto ladder = SceneObject::Create("사다리", &floor);
    ladder->layer = floor.layer;
    ladder->SetLocalPosition({cMap::GetWorldPosX(LadderSnapPosX), BaseLine, 0});
    const Painter paint{looks, *ladder, number * FloorSortingOrderOffset};
    const HouseThemeData& theme = *themeData;
    const float x = theme.ladderOffset, start = 0.32f;
    // A missing part counts as 0 pixels high, so the middle part takes over its space.
    const auto heightOf = [](const Ref<Kit2dSprite>& piece) { return piece ? piece->Dimensions().y : 0; };

    // Without this, a skin that has no hatch would show the old one and cut a hole for it. The key
    // must equal the object name used below.
    if (!looks.skin || !looks.skin->Find(theme.ladderUpperFloorTextureName))
        looks.last.erase("Ladder Floor"); // this part doesn't keep the previous skin's look
    const auto hatch = paint.Piece("Ladder Floor", theme.ladderUpperFloorTextureName, LadderFloor, MiddleCenter, {});
    if (hatch) {
        const auto mask = SceneObject::Create("Ladder Mask", ladder);
        mask->layer = floor.layer;
        mask->SetLocalPosition({0, -0.16f, 0});
        const auto hole = mask->Add<HouseHole>();
        hole->Fit({2.56f, 2.24f});
        hole->sortingOrder = StageMapBackTile + paint.band + UnderFurniture + LadderMask;
    }
    const auto top = paint.Piece("Ladder Top", theme.ladderTopTextureName, LadderTop, MiddleCenter, {x, start});
    // The top part is centred on `start`, so its lower edge is half its height further down.
    const float below = start - heightOf(top) / 2 * Pixel;
    const auto middle = paint.Piece<Kit2dTiledSprite>("Ladder Middle", theme.ladderMiddleTextureName, LadderTiling,
                                                      UpperCenter, {x, below});
    // Puts the lower end 512 pixels below the upper edge of the top part, whatever the heights of
    // the sprites.
    const auto bottom = paint.Piece("Ladder Bottom", theme.ladderBottomTextureName, LadderBottom, LowerCenter,
                                    {x, below - (LadderPixels - heightOf(top)) * Pixel});
    // With a top of 64 and a bottom of 96 pixels, 352 are left for the middle.
    if (middle) middle->SetDimensions({middle->Dimensions().x, LadderPixels - heightOf(top) - heightOf(bottom)});
    darkenable.insert(darkenable.end(), {hatch, top, middle, bottom});
}
