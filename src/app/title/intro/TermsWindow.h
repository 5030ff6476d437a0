#pragma once
#include "ground/core/Singleton.h"

class WebViewManager;

/// The developer's page on personal data, in a web view over everything.
class TermsWindow : public SingletonGameObject<TermsWindow> {
public:
    static constexpr const char* termurl = "https://terms.tessary.example/personal_html2.php";
    Ref<SceneObject> leftTop, rightBot; // the view's corners; without them it takes the screen

    static void ShowTerms(); // the page is loaded the first time only
    static void HideTerms();
    static bool GetState(); // whether it shows

    void OnWake() override;

private:
    ::WebViewManager& WebViewManager();
    void MakeRoom(bool isQuestionOpen);

    Ref<::WebViewManager> webviewManager;
    bool download = true, reopenTerms = false;
};
