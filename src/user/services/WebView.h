#pragma once
#include "user/services/OutsideService.h"

#include <functional>
#include <string>

/// A web page in a rectangle over the game. The platform's layer makes them; this one stands where it can't, and shows
/// nothing.
class WebView {
public:
    /// Each may be called on any thread.
    struct Listener {
        std::function<void(const std::string&)> onMessage, onError, onStarted, onLoaded;
    };
    struct Margins {
        int left = 0, top = 0, right = 0, bottom = 0; // pixels from the screen's edges
        bool operator==(const Margins&) const = default;
    };
    virtual ~WebView() = default;
    virtual void Load(const std::string& /*url*/) {}
    virtual void SetMargins(const Margins&) {}
    virtual void SetVisible(bool) {}
    virtual void RunScript(const std::string&) {} // in the page that has loaded
    virtual bool HearsOnlyFrames() {
        return false;
    } // as on Apple's devices: no messenger, only the addresses of frames
    virtual bool CanGoBack() { return false; }
    virtual bool CanGoForward() { return false; }
    virtual void GoBack() {}
    virtual void GoForward() {}
};

class WebViewService : public OutsideService<WebViewService> {
public:
    virtual std::shared_ptr<WebView> Create(WebView::Listener) { return std::make_shared<WebView>(); }
};
