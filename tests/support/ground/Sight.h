#pragma once
#include "engine/SceneObject.h"

class CustomTextMesh;
class Kit2dUIItem;

/// What the tests' player sees. Rectangles are in screen pixels.
namespace Sight {

Rect WholeScreen();
float LayoutPixel(); // the size of a layout pixel in screen pixels
/// The visible part of a rectangle in world coordinates; empty if no camera shows the object.
Rect OnScreen(const SceneObject& object, const Rect& world);
bool InInterface(const SceneObject& object);
/// The window that contains the object; null if there is none.
Ref<SceneObject> WindowOf(const SceneObject& object);
std::string PathOf(const SceneObject& object);
bool ReadsBefore(const Rect& a, const Rect& b);

struct Text {
    Ref<CustomTextMesh> mesh;
    std::string shown; // without line breaks
    Rect rect;
};
/// All texts that are drawn, including those off the screen, in reading order.
std::vector<Text> DrawnTexts();
/// Only texts on the screen that aren't behind another window.
std::vector<Text> SeenTexts();

/// A pixel where a tap reaches the item or one of its children, or the reason why there is none.
struct Reach {
    Vector2 pixel;
    std::string whyNot;
};
Reach ReachOf(const Kit2dUIItem& item);
Rect TouchArea(const Kit2dUIItem& item);

} // namespace Sight
