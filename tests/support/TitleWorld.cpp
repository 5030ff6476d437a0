#include "tests/support/TitleWorld.h"

#include "app/title/intro/IntroUI.h"
#include "engine/Json.h"
#include "engine/device/Preferences.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/ui/sound/SoundManager.h"

TitleWorld::TitleWorld(std::optional<ProjectType> edition, bool installed)
    : Playing(Start{edition, installed}), files({0, identity.certificate, identity.key, "sample/web"}) {
    TitleWorld::OpenWorld();
}

void TitleWorld::OpenWorld() {
    UserGameSettings::SetLanguageSetting(2);
    SoundManager::Instance();
    Net().orvaneServerInfo.Configure(Json::Map{{"WebPORT", files.Port()}, {"ResDownPORT", files.Port()}});
}

void TitleWorld::Open() {
    *IntroUI::staysBlank = false;
    const auto before = *IntroUIStateData::introUI;
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    EXPECT_TRUE(Until([&] {
        return *IntroUIStateData::introUI && *IntroUIStateData::introUI != before && *IntroUIStateData::curIndex > 0;
    }));
}

void TitleWorld::OpenMainScreen() {
    Preferences::SetInt("tos", 1);
    Open();
    EXPECT_TRUE(UntilShown(IntroStateType::MAIN_SCREEN));
}

bool TitleWorld::UntilShown(IntroStateType state) {
    const auto step = [this] { // on a slow machine, waiting for the servers would otherwise cause a timeout
        Frame(AuthServerList::isDone->Value() && AuthServerList::isServerStateDownloadDone->Value() ? 0.05 : 0);
    };
    return Await(step, [=] { return *IntroUIStateData::curUIStateType == state && !*IntroUIStateData::isChanging; });
}
