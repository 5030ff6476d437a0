#pragma once
#include <string_view>

/// The names of the layers that scene objects are on (SceneObject::layer). A camera draws the layers in its layerMask.
namespace Layers {

int ByName(std::string_view name);  // -1 and a logged error if there is none
std::string_view NameOf(int layer); // empty if there is none

} // namespace Layers
