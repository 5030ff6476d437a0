#pragma once
#include "engine/models/ModelMesh.h"

namespace Figures {

/// Removes details too small to see, and sorts the rest for fast drawing. `plain`, which has the same sub-meshes,
/// becomes the mesh's `fewerTriangles`.
void Trim(ModelMesh& mesh, const ModelMesh& plain);

} // namespace Figures
