#pragma once
#include "engine/DataAsset.h"
#include "ground/core/edition/ProjectType.h"

#include <memory>

class Texture;

/// The settings that the app was built with.
class ProjectSettings : public DataAsset {
public:
    /// Can be called from any thread. Null if the app has no settings.
    static Ref<ProjectSettings> Get();

    ProjectType currentType() const { return projectIndex; }
    const std::shared_ptr<Texture>& LogoTexture() const { return logoTexture; }
    void NameFields(Fields& f) override;

private:
    ProjectType projectIndex{};
    std::shared_ptr<Texture> logoTexture;
};
