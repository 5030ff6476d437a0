/*
 * Lays a platform web view over a rectangle of the game's UI and gives its pages a way to call the
 * app. OnWake creates the view, so it has to run before the methods that use it. SetURL and
 * SetMargin only store values: the address takes effect with LoadWeb or ShowWebView, the corners
 * when Place measures them.
 */
#include "user/services/WebViewManager.h"

#include "engine/Text.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "ground/core/Debugs.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(WebViewManager);

// Lets pages call the app with `App.call('text')`. The view passes the text on to the object with this path. On
// platforms where pages can't send messages, the text is part of an address that is opened in a hidden frame.
static constexpr const char* MessengerBridge =
    "window.App = { call: function(msg) { window.AppMessenger.send('{path}', msg); } };";
// The text is encoded to fit into an address: "a b" is sent as "orvane:a%20b". The timeout removes
// the frame only after the calling script has finished.
static constexpr const char* FrameBridge = R"(window.App = { call: function(msg) {
    var frame = document.createElement('iframe');
    frame.style.display = 'none';
    frame.src = 'orvane:' + encodeURIComponent(msg);
    document.documentElement.appendChild(frame);
    setTimeout(function() { frame.remove(); }, 0);
} };)";
// Uses App, so a bridge must have run in the page first.
static constexpr const char* ReportUserAgent = "App.call('ua=' + navigator.userAgent);";

void WebViewManager::OnWake() {
    const auto log = [this](const char* name) {
        return OnMain(this, [name](const std::string& text) { Debugs::LogFormat("{0}[{1}]", name, text); });
    };
    // Runs for each loaded page, as a new page doesn't keep the App object of the previous one.
    const auto loaded = [this](const std::string& page) {
        Debugs::LogFormat("CallOnLoaded[{0}]", page);
        webView->RunScript(webView->HearsOnlyFrames()
                               ? FrameBridge
                               : Text::Replace(MessengerBridge, "{path}", GetObjectPath(Object())));
        webView->RunScript(ReportUserAgent);
    };
    webView = WebViewService::Instance().Create({.onMessage = log("CallFromJS"),
                                                 .onError = log("CallOnError"),
                                                 .onStarted = log("CallOnStarted"),
                                                 .onLoaded = OnMain(this, loaded)});
}

void WebViewManager::Init(const std::string& page, Ref<SceneObject> topLeft, Ref<SceneObject> bottomRight) {
    SetURL(page);
    SetMargin(topLeft, bottomRight);
}

void WebViewManager::SetURL(std::string page) {
    if (page.find("http://") == page.npos && page.find("https://") == page.npos) page = "http://" + page;
    url = Text::Replace(page, " ", "%20");
}

void WebViewManager::SetMargin(Ref<SceneObject> topLeft, Ref<SceneObject> bottomRight) {
    topLeftTF = topLeft;
    bottomRightTF = bottomRight;
}

void WebViewManager::LoadWeb() {
    loadedUrl = url;
    webView->Load(url);
}

void WebViewManager::ShowWebView(bool show, bool loadWeb) {
    // A hidden view loads even an unchanged address again, while a visible one loads only if the
    // address differs from the last one loaded. This comes before the next check so that a visible
    // view can change pages.
    if (show && loadWeb && !url.empty() && (!IsShow || loadedUrl != url)) LoadWeb();
    if (std::exchange(IsShow, show) == show) return;
    // Otherwise a Place that is still waiting would make the view visible after it was hidden.
    StopRoutine(placing);
    if (!show) return webView->SetVisible(false);
    if (Object().ActiveInScene()) {
        placing = Place();
        StartRoutine(placing);
    }
}

/// The positions aren't final before the window has been laid out.
Routine WebViewManager::Place() {
    SetMargins();
    co_yield Yield{Yield::Until::EndOfFrame};
    co_yield Yield{Yield::Until::EndOfFrame};
    // Measures again after the layout and before the view becomes visible, so the first,
    // provisional position isn't seen.
    SetMargins();
    webView->SetVisible(true);
}

void WebViewManager::SetMargins() {
    const auto uiCamera = OrvaneUIManager::Instance()->uiCamera;
    if (!topLeftTF || !bottomRightTF || !uiCamera) return;
    const Vector2 from = uiCamera->ScreenCamera()->WorldToScreen(topLeftTF->Position());
    const Vector2 to = uiCamera->ScreenCamera()->WorldToScreen(bottomRightTF->Position());
    const auto width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
    const auto round = [](float pixels) { return static_cast<int>(std::nearbyint(pixels)); };
    // Screen positions count y from the bottom, margins from each edge. On a screen of 800 by
    // 1000, corners at (50, 900) and (750, 200) give left 50, top 100, right 50 and bottom 200.
    const WebView::Margins margins{round(from.x), round(height - from.y), round(width - to.x), round(to.y)};
    // If the margins use up the width or height, such as 500 + 400 of 800, the view fills the
    // whole screen instead.
    const bool hasRoom =
        margins.left + margins.right < Screen::Width() && margins.top + margins.bottom < Screen::Height();
    webView->SetMargins(hasRoom ? margins : WebView::Margins{});
}

void WebViewManager::ControlBack() {
    if (webView->CanGoBack()) webView->GoBack();
}
void WebViewManager::ControlForward() {
    if (webView->CanGoForward()) webView->GoForward();
}

// Goes up to the root first, so the outermost name leads the path.
std::string WebViewManager::GetObjectPath(const SceneObject& object) {
    return object.Parent() ? GetObjectPath(*object.Parent()) + "/" + object.name : object.name;
}
