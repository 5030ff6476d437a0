#include "user/services/WebViewPopup.h"

#include "engine/Template.h"
#include "engine/net/Url.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "user/services/WebViewManager.h"

COMPONENT(WebViewPopup);

static constexpr const char *UrlKey = "WebViewURL", *TitleKey = "WebViewTitle";

void WebViewPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("Title", title);
    f("WebViewLeftTop", WebViewLeftTop);
    f("WebViewRightBottom", WebViewRightBottom);
}

void WebViewPopup::Open(const std::string& title, const std::string& url) {
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_WEBVIEW);
    request->Put(UrlKey, url);
    request->Put(TitleKey, title);
    OrvaneUIManager::OpenUIControl(request);
}

std::string WebViewPopup::AddParameterToUrl(std::string url, const Parameters& parameters) {
    if (parameters.empty()) return url;
    if (url.find('?') == url.npos) url += "?";
    if (!url.ends_with('?') && !url.ends_with('&')) url += "&";
    for (const auto& [key, value] : parameters) url += EscapeUrl(key) + "=" + EscapeUrl(value) + "&";
    return url;
}

void WebViewPopup::KeepAwake(bool on) {
    if (std::exchange(keepsAwake, on) == on) return;
    KeepScreenLit(on);
}

void WebViewPopup::Init(const OpenRequest& data, bool bInitLocalPos) {
    KeepAwake(true);
    OrvaneUIPopup::Init(data, bInitLocalPos);
}

void WebViewPopup::OnStart() {
    OrvaneUIPopup::OnStart();
    // Closes when the screen is rotated or resized, as the page would be in the wrong place.
    uiManager->uiCamera->OnScreenExtentsChange.Add(this, [this](auto&&...) { Close(); });
}

static std::string TextOfAny(const std::any& value) {
    if (const auto* text = std::any_cast<std::string>(&value)) return *text;
    if (const auto* number = std::any_cast<int>(&value)) return TextOf(*number);
    if (const auto* number = std::any_cast<int64_t>(&value)) return TextOf(*number);
    throw TypeError("a web page's parameter is neither a text nor a number");
}

void WebViewPopup::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<CreateData>(data);
    Parameters parameters;
    for (const auto& [key, value] : request.data)
        if (key != UrlKey && key != TitleKey) parameters.emplace_back(key, TextOfAny(value));
    title->SetText(request.Get<std::string>(TitleKey));
    webviewManager = Object().Get<WebViewManager>();
    if (!webviewManager) webviewManager = Object().Add<WebViewManager>();
    webviewManager->Init(AddParameterToUrl(request.Get<std::string>(UrlKey), parameters), WebViewLeftTop,
                         WebViewRightBottom);
    webviewManager->ShowWebView(true, true);
}

void WebViewPopup::ClearWebViewInstance() {
    if (const auto shown = std::exchange(webviewManager, nullptr)) shown->ShowWebView(false, false);
}

void WebViewPopup::Close() {
    ClearWebViewInstance();
    OrvaneUIPopup::Close();
    KeepAwake(false);
}

void WebViewPopup::OnDestroy() {
    ClearWebViewInstance();
    OrvaneUIPopup::OnDestroy();
    KeepAwake(false);
}
