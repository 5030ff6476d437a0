#pragma once
#include "engine/Component.h"
#include "ground/core/edition/ProjectType.h"

#include <vector>

/// Shows its object only in certain editions, or in all except some.
class SceneObjectActivatorByProjectType : public Component {
public:
    struct ActivationInfo {
        bool _toTurnOn = false;
        std::vector<ProjectType> _projectTypes;
        void Apply(SceneObject& target, ProjectType currentProjectType) const;
        void NameFields(Fields& f);
    };
    ActivationInfo _activationInfos;

    void NameFields(Fields& f) override;
    void OnWake() override;
};
