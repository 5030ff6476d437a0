#pragma once
#include "ground/core/Singleton.h"

class WebViewManager;

/// Shows the developer's privacy page in a web view, in front of everything.
class TermsWindow : public SingletonGameObject<TermsWindow> {
public:
    static constexpr const char* termurl = "https://terms.tessary.example/personal_html2.php";
    Ref<SceneObject> leftTop, rightBot; // corners of the web view; without them it fills the screen

    static void ShowTerms(); // only loads the page the first time
    static void HideTerms();
    static bool GetState(); // whether the terms are visible

    void OnWake() override;

private:
    ::WebViewManager& WebViewManager();
    void MakeRoom(bool isQuestionOpen);

    Ref<::WebViewManager> webviewManager;
    bool download = true, reopenTerms = false;
};
