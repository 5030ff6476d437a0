#pragma once
#include "engine/SceneObject.h"

struct Language;
struct Tool;

/// Tools with which developers try things out. The game itself doesn't use any of this.
namespace Workbench {

/// Prepares an empty stage, with the sample world's bundles and tables.
void SetStage(const Language& language);
/// Creates the tool's object from its template, and its panel if it has any settings.
Ref<SceneObject> Open(const Tool& tool);

} // namespace Workbench
