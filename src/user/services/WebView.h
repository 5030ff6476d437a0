#pragma once
#include "user/services/OutsideService.h"

#include <functional>
#include <string>

/// A web page in a rectangle over the game, implemented by the platform code. This base class is used where there is
/// none, and shows nothing.
class WebView {
public:
    /// These may be called on any thread.
    struct Listener {
        std::function<void(const std::string&)> onMessage, onError, onStarted, onLoaded;
    };
    struct Margins {
        int left = 0, top = 0, right = 0, bottom = 0; // distance to the screen's edges in pixels
        bool operator==(const Margins&) const = default;
    };
    virtual ~WebView() = default;
    virtual void Load(const std::string& /*url*/) {}
    virtual void SetMargins(const Margins&) {}
    virtual void SetVisible(bool) {}
    virtual void RunScript(const std::string&) {} // runs the script in the current page
    virtual bool HearsOnlyFrames() {
        return false;
    } // on iOS, pages can't send messages, so the app reads the addresses of frames
    virtual bool CanGoBack() { return false; }
    virtual bool CanGoForward() { return false; }
    virtual void GoBack() {}
    virtual void GoForward() {}
};

class WebViewService : public OutsideService<WebViewService> {
public:
    virtual std::shared_ptr<WebView> Create(WebView::Listener) { return std::make_shared<WebView>(); }
};
