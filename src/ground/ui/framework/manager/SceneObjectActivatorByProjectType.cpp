#include "ground/ui/framework/manager/SceneObjectActivatorByProjectType.h"

#include "engine/Fields.h"
#include "ground/core/edition/Project.h"

COMPONENT(SceneObjectActivatorByProjectType);

void SceneObjectActivatorByProjectType::ActivationInfo::Apply(SceneObject& target,
                                                              ProjectType currentProjectType) const {
    target.SetActive((std::ranges::count(_projectTypes, currentProjectType) > 0) == _toTurnOn);
}

void SceneObjectActivatorByProjectType::ActivationInfo::NameFields(Fields& f) {
    f("_toTurnOn", _toTurnOn);
    f("_projectTypes", _projectTypes);
}

void SceneObjectActivatorByProjectType::NameFields(Fields& f) { f("_activationInfos", _activationInfos); }

void SceneObjectActivatorByProjectType::OnWake() { _activationInfos.Apply(Object(), Project::currentType()); }
