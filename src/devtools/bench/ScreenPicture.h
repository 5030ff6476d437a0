#pragma once
#include "engine/draw/MeshRenderer.h"

/// Shows a material's texture in a part of the screen, in front of the HUD. `part` is in pixels from the screen's lower
/// left corner.
Ref<MeshRenderer> ShowOnScreen(const std::string& name, Rect part, std::shared_ptr<Material> material);
