#pragma once
#include "engine/models/ModelMesh.h"

namespace Figures {

/// Leaves out what nobody misses, and puts the rest into the order that is drawn fastest. The plain mesh, which has the
/// same sub-meshes, becomes the fewer triangles.
void Trim(ModelMesh& mesh, const ModelMesh& plain);

} // namespace Figures
