#pragma once
#include "ground/core/FromAbove.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomTextMesh;
class WebViewManager;

/// While somebody keeps the screen lit, no time counts towards the power-saving mode.
inline constinit FromAbove<void(bool on)> KeepScreenLit;

/// A page of the web under a title, which is read without touching.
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
