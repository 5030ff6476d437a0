#pragma once
#include "engine/Ref.h"

#include <string_view>

class CustomArea;
class Kit2dUIItem;
class SceneObject;
enum class TutorialTag : int;

/// What a guide points at, by the names of the templates: "rcvBtn", or "Info/Buy" for a "Buy" anywhere below an "Info".
/// Only what shows counts, and the first of that name; else it is absent.
namespace WindowParts {

Ref<SceneObject> PartOf(const SceneObject& top, std::string_view path, bool hiddenToo = false);
/// The room that it takes. It is an error if the window has no such part at all.
Ref<CustomArea> AreaOf(const SceneObject& top, std::string_view path);
Ref<Kit2dUIItem> ButtonOf(const SceneObject& top, std::string_view path);
Ref<Kit2dUIItem> ButtonOf(TutorialTag tag); // of the field's display

} // namespace WindowParts
