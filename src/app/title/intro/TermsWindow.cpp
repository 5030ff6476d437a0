#include "app/title/intro/TermsWindow.h"

#include "app/services/device/WebViewManager.h"

WebViewManager& TermsWindow::WebViewManager() {
    if (!webviewManager) webviewManager = Object().Add<::WebViewManager>();
    return *webviewManager;
}

void TermsWindow::ShowTerms() {
    const auto window = Instance();
    window->WebViewManager().Init(termurl, window->leftTop, window->rightBot);
    window->WebViewManager().ShowWebView(true, std::exchange(window->download, false));
}

void TermsWindow::HideTerms() { Instance()->WebViewManager().ShowWebView(false, false); }

bool TermsWindow::GetState() { return Instance()->WebViewManager().IsShow; }
