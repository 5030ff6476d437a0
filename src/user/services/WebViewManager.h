#pragma once
#include "engine/SceneObject.h"
#include "user/services/WebView.h"

/// Shows a web page between two points of a window. It hides with its object's end.
class WebViewManager : public Component {
public:
    bool IsShow = false; // it is meant to show

    void Init(const std::string& url, Ref<SceneObject> topLeft, Ref<SceneObject> bottomRight);
    void SetURL(std::string url); // without a scheme it is a plain web address
    const std::string& URL() const { return url; }
    void SetMargin(Ref<SceneObject> topLeft, Ref<SceneObject> bottomRight);
    void LoadWeb();
    /// With `loadWeb` it loads the page, unless that is the one that shows.
    void ShowWebView(bool show, bool loadWeb);
    void ControlBack();
    void ControlForward();
    static std::string GetObjectPath(const SceneObject& object); // "Managers/SDKManager"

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
