#include "app/title/intro/IntroUIStateData.h"

#include "app/title/intro/states/ConnectingStates.h"
#include "app/title/intro/states/MainScreenState.h"
#include "app/title/intro/states/OpeningStates.h"
#include "app/title/intro/states/SelectLoginTypeState.h"
#include "app/title/intro/states/SelectServerTypeState.h"
#include "app/title/intro/states/TermsOfServiceState.h"
#include "user/services/AppsFlyerPlugin.h"

using List = IntroUIStateData;

PerRun<std::vector<IntroUIStateData>> IntroUIStateData::introUIStateList;

static std::shared_ptr<IntroUIBaseState> MakeState(IntroStateType type, Ref<IntroUI> window) {
    using enum IntroStateType;
    switch (type) {
    case NONE: break;
    case TESSARY_LOGO: return std::make_shared<TessaryLogoState>(window);
    case SPLASH_LOGO: return std::make_shared<SplashState>(window);
    case SDK_INIT: return SDKInitState::Create(window);
    case TERMS_OF_SERVICE: return std::make_shared<TermsOfServiceState>(window);
    case MAIN_SCREEN: return std::make_shared<MainScreenState>(window);
    case SELECT_LOGIN_TYPE: return std::make_shared<SelectLoginTypeState>(window);
    case SELECT_SERVER_TYPE: return std::make_shared<SelectServerTypeState>(window);
    case WAIT_SERVER_CONNECT: return std::make_shared<WaitServerConnectState>(window);
    case DOWNLOAD_PROGRESS: return std::make_shared<DownloadProgressState>(window);
    }
    return std::make_shared<NoneState>(window);
}

static void ShowCurrent() {
    const auto [type, state] = List::introUIStateList->at(*List::curIndex);
    state->Show(Bound(state.get(), [type] {
        *List::curUIStateType = type;
        *List::isChanging = false;
        if (type == IntroStateType::DOWNLOAD_PROGRESS) AppsFlyerPlugin::Intro("DOWNLOAD_PROGRESS");
    }));
}

/// Hides the current state, calls `step` to choose the next one, and shows the new state.
static void Move(void (*step)()) {
    if (List::introUIStateList->empty() || std::exchange(*List::isChanging, true)) return;
    const auto leaving = List::introUIStateList->at(*List::curIndex).func;
    leaving->Hide(Bound(leaving.get(), [step] {
        step();
        ShowCurrent();
    }));
}

void IntroUIStateData::AddState(IntroStateType type) { introUIStateList->push_back({type, MakeState(type, *introUI)}); }

void IntroUIStateData::NextState() {
    Move([] {
        if (++*curIndex == introUIStateList->size()) AddState(IntroStateType::MAIN_SCREEN);
    });
}

void IntroUIStateData::PrevState() {
    if (*isBackBtnBlock || *curIndex == 0) return;
    Move([] { introUIStateList->resize((*curIndex)--); });
}

bool IntroUIStateData::GoBackWithin() {
    return !introUIStateList->empty() && introUIStateList->at(*curIndex).func->GoBack();
}

void IntroUIStateData::Clear() {
    *curUIStateType = IntroStateType::NONE;
    *introUI = nullptr;
    *isBackBtnBlock = *isChanging = false;
    *curIndex = 0;
    introUIStateList->clear();
}
