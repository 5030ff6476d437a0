#pragma once
#include "engine/SceneObject.h"
#include "user/services/WebView.h"

/// Shows a web page in the rectangle between two points of a window, as long as this component exists.
class WebViewManager : public Component {
public:
    bool IsShow = false; // ShowWebView was called with true

    void Init(const std::string& url, Ref<SceneObject> topLeft, Ref<SceneObject> bottomRight);
    void SetURL(std::string url); // "http://" is added if the address has no scheme
    const std::string& URL() const { return url; }
    void SetMargin(Ref<SceneObject> topLeft, Ref<SceneObject> bottomRight);
    void LoadWeb();
    /// `loadWeb` loads the page, unless it is already shown.
    void ShowWebView(bool show, bool loadWeb);
    void ControlBack();
    void ControlForward();
    static std::string GetObjectPath(const SceneObject& object); // for example "Managers/SDKManager"

    void OnWake() override;
    void OnDestroy() override { webView = nullptr; }

private:
    Routine Place();
    void SetMargins();

    std::shared_ptr<WebView> webView;
    Ref<SceneObject> topLeftTF, bottomRightTF;
    std::string url = "http://www.orvane.example", loadedUrl;
    Routine placing;
};
