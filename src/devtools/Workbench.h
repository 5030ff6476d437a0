#pragma once
#include "engine/SceneObject.h"

struct Language;
struct Tool;

/// Where developers try things by hand. No part of the game knows it.
namespace Workbench {

/// For a tool on an empty stage: the sample world's bundles and tables, and the main camera.
void SetStage(const Language& language);
/// Makes the tool's template and, if that has something to set, its panel.
Ref<SceneObject> Open(const Tool& tool);

} // namespace Workbench
