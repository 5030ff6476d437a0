#include "devtools/Workbench.h"

#include "app/title/intro/IntroUI.h"
#include "devtools/Tools.h"
#include "devtools/bench/FieldsPanel.h"
#include "devtools/bench/Overlay.h"
#include "engine/Template.h"
#include "engine/bundles/AssetBundle.h"
#include "engine/device/AppFolders.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/edition/Language.h"
#include "ground/core/settings/UserGameSettings.h"
#include "sample/files/SampleBundles.h"
#include "sample/files/SampleData.h"

#include <filesystem>

/// Mounts the tools' own files, which the client never loads. Each folder is a bundle.
static void MountFiles() {
    static PerRun<bool> mounted;
    if (std::exchange(*mounted, true)) return;
    const std::filesystem::path folder = AppFolders::Packaged() + "/../devtools/assets";
    for (const auto& each : std::filesystem::directory_iterator(folder))
        AssetBundle::Mount(each.path().filename(), FileSet::OfFolder(each.path(), FileSet::By::Name));
}

void Workbench::SetStage(const Language& language) {
    *IntroUI::staysBlank = true;
    UserGameSettings::SetLanguageSetting(language.Key);
    CustomConfig::LoadDefault();
    SampleBundles::Mount();
    SampleData::Load(language.Code);
}

Ref<SceneObject> Workbench::Open(const Tool& tool) {
    MountFiles();
    Overlay::Instance();
    const auto object = Instantiate(Resources::Load<SceneObject>("Workbench/" + std::string(tool.name)));
    const auto panel = FieldsPanel::Instance();
    panel->title = tool.name;
    panel->inField = tool.place == Tool::InField;
    for (const auto& each : object->GetAll<Component>()) panel->Show(each);
    return object;
}
