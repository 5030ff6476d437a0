#pragma once
#include "engine/Component.h"
#include "ground/core/edition/ProjectType.h"

#include <vector>

/// Changes the picture of its object's sprite in certain editions.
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
