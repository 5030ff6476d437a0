#pragma once
#include "engine/models/ModelMesh.h"

namespace Figures {

/// Leaves out what nobody misses, and puts the rest into the order that is drawn fastest. Adds the fewer triangles.
void Trim(ModelMesh& mesh);

} // namespace Figures
