#include "ground/core/edition/ProjectSettings.h"

#include "engine/Fields.h"
#include "engine/draw/Texture.h"

void ProjectSettings::NameFields(Fields& f) {
    f("projectIndex", projectIndex);
    f("logoTexture", logoTexture);
}

Ref<ProjectSettings> ProjectSettings::Get() { return Resources::Load<ProjectSettings>("ProjectSettings"); }
