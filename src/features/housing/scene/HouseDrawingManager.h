#pragma once
#include "engine/SceneObject.h"

class Kit2dSprite;
class SpriteCollection;
struct HouseThemeData;

/// Draws the floors of a house from the sprites of its skin. What the skin lacks is left out.
class HouseDrawingManager {
public:
    using Collection = std::shared_ptr<SpriteCollection>;
    explicit HouseDrawingManager(Ref<SceneObject> container) : floorContainer(container) {}

    void InitFloorList(std::vector<int> floorWidthList, Collection sprites, const HouseThemeData& theme);
    void ChangeTheme(Collection sprites, const HouseThemeData& theme);
    void ExpandFloor();
    void ExpandFloorWidth(int targetFloor) { Widen(targetFloor, 1); }
    void ContractFloorWidth(int targetFloor) { Widen(targetFloor, -1); }
    void SetDarkenEffectEnabled(bool value); // all but the side walls and the roof

private:
    void Widen(int floor, int steps);
    void Redraw();
    void DrawFloor(int number);
    void DrawLadder(SceneObject& floor);

    Ref<SceneObject> floorContainer;
    Collection collection;
    const HouseThemeData* themeData = nullptr;
    std::vector<int> widths; // in tiles, from the ground floor up
    std::vector<Ref<Kit2dSprite>> darkenable;
    bool isDark = false;
};
