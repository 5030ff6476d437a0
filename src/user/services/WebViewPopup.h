#pragma once
#include "ground/core/Hook.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomTextMesh;
class WebViewManager;

/// Keeps the screen on: while this is on, the power-saving mode doesn't start.
inline constinit Hook<void(bool on)> KeepScreenLit;

/// A web page with a title. The screen stays on, as players read it without touching the screen.
class WebViewPopup : public OrvaneUIPopup {
public:
    using Parameters = std::vector<std::pair<std::string, std::string>>;

    static void Open(const std::string& title, const std::string& url);
    static std::string AddParameterToUrl(std::string sourceUrl, const Parameters& parameters);

    void NameFields(Fields& f) override;
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void SetScreen(const OpenRequest& data) override;
    void OnStart() override;
    void OnDestroy() override;
    void Close() override;

private:
    void ClearWebViewInstance();
    void KeepAwake(bool on);

    Ref<CustomTextMesh> title;
    Ref<SceneObject> WebViewLeftTop, WebViewRightBottom;
    Ref<WebViewManager> webviewManager;
    bool keepsAwake = false;
};
