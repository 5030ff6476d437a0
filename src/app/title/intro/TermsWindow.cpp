#include "app/title/intro/TermsWindow.h"

#include "ground/ui/framework/windows/AndroidBackButtonManager.h"
#include "user/services/WebViewManager.h"

WebViewManager& TermsWindow::WebViewManager() {
    if (!webviewManager) webviewManager = Object().Add<::WebViewManager>();
    return *webviewManager;
}

void TermsWindow::OnWake() { AndroidBackButtonManager::Instance()->OnQuitQuestion.Add(this, &TermsWindow::MakeRoom); }

/// Hides the terms while the app asks whether to quit, as they would cover that popup.
void TermsWindow::MakeRoom(bool isQuestionOpen) {
    if (!isQuestionOpen) return reopenTerms ? ShowTerms() : void();
    reopenTerms = GetState();
    HideTerms();
}

void TermsWindow::ShowTerms() {
    const auto window = Instance();
    window->WebViewManager().Init(termurl, window->leftTop, window->rightBot);
    window->WebViewManager().ShowWebView(true, std::exchange(window->download, false));
}

void TermsWindow::HideTerms() { Instance()->WebViewManager().ShowWebView(false, false); }

bool TermsWindow::GetState() { return Instance()->WebViewManager().IsShow; }
