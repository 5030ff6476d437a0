#pragma once
#include <string_view>

/// The layers that scene objects are on (SceneObject::layer), by name. A camera shows those in its layerMask.
namespace Layers {

int ByName(std::string_view name);  // -1 if there is none, which is logged
std::string_view NameOf(int layer); // empty if there is none

} // namespace Layers
