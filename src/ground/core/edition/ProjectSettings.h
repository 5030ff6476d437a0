#pragma once
#include "engine/DataAsset.h"
#include "ground/core/edition/ProjectType.h"

#include <memory>

class Texture;

/// What the app was built as.
class ProjectSettings : public DataAsset {
public:
    /// From any thread; absent if the app has none.
    static Ref<ProjectSettings> Get();

    ProjectType currentType() const { return projectIndex; }
    const std::shared_ptr<Texture>& LogoTexture() const { return logoTexture; }
    void NameFields(Fields& f) override;

private:
    ProjectType projectIndex{};
    std::shared_ptr<Texture> logoTexture;
};
