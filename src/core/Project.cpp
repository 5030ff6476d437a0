/*
 * Finds out once per run which release of the game this is and keeps its type and settings record.
 * Init has to come first: until then currentType gives the zero value and curProjectInfo holds
 * nothing.
 */
#include "core/Project.h"

#include "core/ProjectSettingInfoFactory.h"
#include "core/ProjectSettings.h"
#include "engine/PerRun.h"

namespace {

struct State {
    bool isInit = false;
    ProjectType currentType{};
    std::shared_ptr<const ProjectSettingInfo> curProjectInfo;
};
PerRun<State> state;

} // namespace

std::string_view EnumName(ProjectType type) {
    // The order must match ProjectType, as the value is the index.
    static constexpr std::string_view names[] = {
        "", "Tessary_KR", "Tessary_KR_OneStore", "Pollworth_TW", "Pollworth_TW_WebShop", "Pollworth_HK",
        "Pollworth_HK_WebShop", "Tessary_ENG", "Tessary_JPN", "Marlowe_TH", "Marlowe_SEA", "Castor_Global",
        "Halden_Japan"};
    const auto place = static_cast<size_t>(type);
    return place < std::size(names) ? names[place] : "";
}

void Project::Init() {
    // The flag is set before the settings are looked for, so later calls return here even if the
    // first found none.
    if (std::exchange(state->isInit, true)) return;
    const auto settings = ProjectSettings::Get();
    if (!settings) return;
    state->currentType = settings->currentType();
    state->curProjectInfo = std::make_shared<ProjectSettingInfo>(ProjectSettingInfoFactory::Create(state->currentType));
}

ProjectType Project::currentType() { return state->currentType; }
Ref<const ProjectSettingInfo> Project::curProjectInfo() { return state->curProjectInfo.get(); }
