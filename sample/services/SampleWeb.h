#pragma once
#include "engine/SceneObject.h"
#include "sample/services/StandIn.h"
#include "user/services/ForumService.h"
#include "user/services/WebView.h"

class SampleWeb;

/// Shows a text from `sample/web/pages`, named by the last part of the address, within the margins.
class SampleWebView : public WebView {
public:
    SampleWebView(SampleWeb& log, Listener listener) : log(log), listener(std::move(listener)) {}
    ~SampleWebView() override;
    void Load(const std::string& url) override;
    void SetMargins(const Margins& newMargins) override;
    void SetVisible(bool on) override;
    void RunScript(const std::string& script) override;
    bool HearsOnlyFrames() override;
    bool CanGoBack() override { return place > 0; }
    bool CanGoForward() override { return place + 1 < std::ssize(history); }
    void GoBack() override {
        place--;
        Draw();
    }
    void GoForward() override {
        place++;
        Draw();
    }

private:
    void Draw();
    SampleWeb& log;
    Listener listener;
    Margins margins;
    std::vector<std::string> history;
    std::ptrdiff_t place = -1;
    bool visible = false;
    Ref<SceneObject> paper;
};

class SampleWeb : public WebViewService, public StandIn {
public:
    bool isApple = false;
    std::vector<std::string> scripts; // scripts that the game has run in pages since the last load
    std::shared_ptr<WebView> Create(WebView::Listener listener) override {
        return std::make_shared<SampleWebView>(*this, std::move(listener));
    }
};

/// Simulates the phone's browser, which shows the same pages.
void OpenInSampleBrowser(const std::string& url);

/// Shows the forum as a page on top of everything, with a button that closes it.
class SampleForum : public ForumService, public StandIn {
public:
    void SetButton(bool left, int percentDown) override;
    void OpenPage(const std::string& page) override;
    void OpenArticle(int id) override { OpenPage("article " + std::to_string(id)); }
};
