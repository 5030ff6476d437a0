#include "app/settings/ui/SettingPopupWebView.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "ground/core/Debugs.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/services/WebViewManager.h"

static PerRun<Ref<SceneObject>> shownCloseButton;
static PerRun<Ref<WebViewManager>> webviewManager;

void SettingPopupWebView::Show(const std::string& url, SceneObject& target, Ref<SceneObject> topLeft,
                               Ref<SceneObject> bottomRight, Ref<SceneObject> closeButton) {
    static const struct : Mortal {} listener;
    *shownCloseButton = closeButton;
    closeButton->SetActive(true);
    const auto item = closeButton->Get<Kit2dUIItem>();
    item->OnClick.RemoveOwner(&listener);
    item->OnClick.Add(&listener, Hide);
    *webviewManager = target.Get<WebViewManager>();
    if (!*webviewManager) *webviewManager = target.Add<WebViewManager>();
    (*webviewManager)->Init(url, topLeft, bottomRight);
    (*webviewManager)->ShowWebView(true, true);
}

void SettingPopupWebView::Hide() {
    if (const auto button = std::exchange(*shownCloseButton, nullptr)) button->SetActive(false);
    if (const auto page = std::exchange(*webviewManager, nullptr)) page->ShowWebView(false, false);
}

Rect SettingPopupWebView::CalculateWebViewFrame(Ref<SceneObject> topLeft, Ref<SceneObject> bottomRight) {
    const auto width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
    const auto windows = OrvaneUIManager::Instance();
    const auto camera = windows ? windows->uiCamera : nullptr;
    if (!topLeft || !bottomRight || !camera) {
        Debugs::LogErrorFormat("CalculateWebViewFrame: ({0},{1},{2})", bool(topLeft), bool(bottomRight), bool(camera));
        return {0, 0, width, height};
    }
    const Vector2 from = camera->ScreenCamera()->WorldToScreen(topLeft->Position());
    const Vector2 to = camera->ScreenCamera()->WorldToScreen(bottomRight->Position());
    Rect frame{std::nearbyint(from.x), std::nearbyint(height - from.y), std::nearbyint(to.x - from.x),
               std::nearbyint(from.y - to.y)};
    if (frame.x + frame.width >= width) frame.width = width - 2 * frame.x;
    if (frame.y + frame.height >= height) frame.height = height - 2 * frame.y;
    return frame;
}
