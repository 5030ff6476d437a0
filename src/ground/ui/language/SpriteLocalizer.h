#pragma once
#include "engine/Component.h"
#include "ground/core/edition/ProjectType.h"

#include <vector>

/// Gives the sprite of its object another picture in some editions.
class SpriteLocalizer : public Component {
public:
    struct ProjectInfo {
        ProjectType projectType{};
        std::string newSpriteName;
        void NameFields(Fields& f);
    };
    struct TargetInfos {
        std::vector<ProjectInfo> projectInfos;
        void NameFields(Fields& f);
    } targetInfos;

    void NameFields(Fields& f) override;
    void OnWake() override;
};
