/*
 * Keeps the edition and its settings for the length of a run. Init reads the type from the build
 * settings and has the factory create the matching info; the accessors only read this state.
 */
#include "ground/core/edition/Project.h"

#include "engine/PerRun.h"
#include "ground/core/edition/ProjectSettingInfoFactory.h"
#include "ground/core/edition/ProjectSettings.h"

namespace {

struct State {
    bool isInit = false;
    ProjectType currentType{};
    std::shared_ptr<const ProjectSettingInfo> curProjectInfo;
};
PerRun<State> state;

} // namespace

void Project::Init() {
    // Later calls do nothing, even if the first one found no settings.
    if (std::exchange(state->isInit, true)) return;
    const auto settings = ProjectSettings::Get();
    if (!settings) return;
    state->currentType = settings->currentType();
    state->curProjectInfo = std::make_shared<ProjectSettingInfo>(ProjectSettingInfoFactory::Create(state->currentType));
}

ProjectType Project::currentType() { return state->currentType; }
Ref<const ProjectSettingInfo> Project::curProjectInfo() { return state->curProjectInfo.get(); }
