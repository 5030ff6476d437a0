#include "ground/ui/widgets/popups/Loading.h"

#include "engine/Fields.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/framework/manager/UIScreen.h"

COMPONENT(Loading);
COMPONENT(LoadingBubble);

void Loading::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("GameLoadingGO", GameLoadingGO);
    f("NetworkLoadingGO", NetworkLoadingGO);
}

void Loading::SetScreen(const OpenRequest& data) {
    SetScreen(data && data->screen != UIScreen::COMMON_POPUP_LOADING_GAME ? eLoadingType::NETWORK : eLoadingType::GAME);
}

void Loading::SetScreen(eLoadingType type) {
    GameLoadingGO->SetActive(type == eLoadingType::GAME);
    NetworkLoadingGO->SetActive(type == eLoadingType::NETWORK);
}

void LoadingBubble::NameFields(Fields& f) {
    f("loadingIconMasks", loadingIconMasks);
    f("loadingRotationPeriod", loadingRotationPeriod);
}

void LoadingBubble::OnEnable() {
    coroutineManager = CoroutineManager::Instance();
    myCoroutine = coroutineManager->AddCoroutine(this, LoadingAnimation());
}

void LoadingBubble::OnDisable() {
    if (coroutineManager) coroutineManager->RemoveCoroutine(this, std::exchange(myCoroutine, {}));
}

Routine LoadingBubble::LoadingAnimation() {
    while (true) {
        for (size_t i = 0; i < loadingIconMasks.size(); i++) {
            co_yield CoroutineManager::Wait(loadingRotationPeriod / 8);
            loadingIconMasks[i]->SetActive(false);
        }
        co_yield CoroutineManager::Wait(loadingRotationPeriod / 8);
        for (const auto& mask : loadingIconMasks) mask->SetActive(true);
    }
}
