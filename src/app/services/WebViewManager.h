#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// A web page over the game.
class WebViewManager : public Component {
public:
    bool IsShow = false;
    void Init(const std::string& url, Ref<SceneObject> topLeft, Ref<SceneObject> bottomRight) { PENDING("web views"); }
    void ShowWebView(bool show, bool loadWeb) { PENDING("web views", static_cast<void>(IsShow = show)); }
};
