#pragma once
#include "engine/SceneObject.h"

class CustomTextMesh;
class Kit2dUIItem;

/// What the tests' player makes of the screen. Rectangles are in its pixels.
namespace Sight {

Rect WholeScreen();
float LayoutPixel(); // in pixels of the screen
/// Where a rectangle of the world shows, less what is clipped; without area if no camera shows the object.
Rect OnScreen(const SceneObject& object, const Rect& world);
bool InInterface(const SceneObject& object);
/// The object of the window that holds it; absent outside any.
Ref<SceneObject> WindowOf(const SceneObject& object);
std::string PathOf(const SceneObject& object);
bool ReadsBefore(const Rect& a, const Rect& b);

struct Text {
    Ref<CustomTextMesh> mesh;
    std::string shown; // on one line
    Rect rect;
};
/// All that is drawn, on the screen or beside it, in reading order.
std::vector<Text> DrawnTexts();
/// Of these, what is on the screen and not under another window.
std::vector<Text> SeenTexts();

/// A pixel at which a finger meets the item or one below it, or why there is none.
struct Reach {
    Vector2 pixel;
    std::string whyNot;
};
Reach ReachOf(const Kit2dUIItem& item);
Rect TouchArea(const Kit2dUIItem& item);

} // namespace Sight
