#pragma once
#include "engine/Ref.h"

#include <string_view>

class CustomArea;
class Kit2dUIItem;
class SceneObject;
enum class TutorialTag : int;

/// Finds the parts of a window that a guide points at, by their names in the template: "rcvBtn", or "Info/Buy" for a
/// "Buy" anywhere below an "Info". Returns the first visible part with that name, or null.
namespace WindowParts {

Ref<SceneObject> PartOf(const SceneObject& top, std::string_view path, bool hiddenToo = false);
/// The area that the part covers. Logs an error if the window has no such part at all.
Ref<CustomArea> AreaOf(const SceneObject& top, std::string_view path);
Ref<Kit2dUIItem> ButtonOf(const SceneObject& top, std::string_view path);
Ref<Kit2dUIItem> ButtonOf(TutorialTag tag); // on the HUD

} // namespace WindowParts
