#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// A web page over the game, between two points of a window.
class WebViewManager : public Component {
public:
    bool IsShow = false;
    void Init(const std::string& url, Ref<SceneObject> topLeft, Ref<SceneObject> bottomRight) { PENDING("web views"); }
    void SetURL(const std::string& url) { PENDING("web views"); }
    void SetMargin(Ref<SceneObject> topLeft, Ref<SceneObject> bottomRight) { PENDING("web views"); }
    void ShowWebView(bool show, bool loadWeb) { PENDING("web views", static_cast<void>(IsShow = show)); }
};
