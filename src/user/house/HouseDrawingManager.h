#pragma once
#include "engine/SceneObject.h"

#include <map>

class Kit2dSprite;
class SpriteCollection;
struct HouseThemeData;

/// Draws the floors of a house with the sprites of its skin. Parts that the skin doesn't have keep the previous skin's
/// look, or are left out.
class HouseDrawingManager {
public:
    using Collection = std::shared_ptr<SpriteCollection>;
    explicit HouseDrawingManager(Ref<SceneObject> container) : floorContainer(container) {}

    void InitFloorList(std::vector<int> floorWidthList, Collection sprites, const HouseThemeData& theme);
    void ChangeTheme(Collection sprites, const HouseThemeData& theme);
    void ExpandFloor();
    void ExpandFloorWidth(int targetFloor) { Widen(targetFloor, 1); }
    void ContractFloorWidth(int targetFloor) { Widen(targetFloor, -1); }
    void SetDarkenEffectEnabled(bool value); // darkens everything except the side walls and the roof

    /// The look with which each part was last drawn.
    struct Looks {
        struct Look {
            Collection collection;
            std::string sprite;
        };
        Collection skin;
        std::map<std::string, Look> last;
        const Look& Of(const std::string& element, const std::string& sprite);
    };

private:
    void Widen(int floor, int steps);
    void Redraw();
    void DrawFloor(int number);
    void DrawLadder(SceneObject& floor, int number);

    Ref<SceneObject> floorContainer;
    Looks looks;
    const HouseThemeData* themeData = nullptr;
    std::vector<int> widths; // in tiles, from the ground floor up
    std::vector<Ref<Kit2dSprite>> darkenable;
    bool isDark = false;
};
