/*
 * Shows local text files in place of web pages. An address is reduced to a page name, the name to
 * a file in the player's language, and its text goes on a sheet of paper. The web view keeps a
 * history with a current place in it; loading, moving through the history, new margins and
 * visibility all end in Draw, which throws the old paper away and builds a new one. The browser
 * and the forum find their texts in the same way, but show them on a sheet with a button.
 */
#include "sample/services/SampleWeb.h"

#include "engine/Json.h"
#include "engine/Pixels.h"
#include "engine/Text.h"
#include "engine/device/Files.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "ground/core/edition/Language.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "sample/files/Translations.h"
#include "sample/services/SampleSheet.h"

/// The publishers have the same pages under different names.
static std::string OwnName(const std::string& name) {
    // The keys are names as PageOf leaves them, without folder, query or extension. An address
    // that ends with its host gives the host's first part, hence entries such as "www" and "kr".
    static const std::map<std::string_view, const char*> names{
        {"service_us", "terms"},
        {"serviceterms", "terms"},
        {"term", "terms"},
        {"privacy_us", "privacy"},
        {"faq", "help"},
        // their community pages
        {"community", "forum_home"},
        {"www", "forum_home"},
        {"kr", "forum_home"},
        {"tw", "forum_home"},
        {"th", "forum_home"},
    };
    const auto found = names.find(name);
    return found == names.end() ? name : found->second;
}

// Cuts the query, one closing slash, the folders and everything from the first dot, in this order:
// "site/faq.html?a=1" becomes "faq", which OwnName turns into "help". Without the first cut, a
// slash inside the query would be taken for a folder.
static std::string PageOf(const std::string& url) {
    std::string name = url.substr(0, url.find('?'));
    if (name.ends_with('/')) name.pop_back();
    name = name.substr(name.find_last_of('/') + 1);
    name = name.substr(0, name.find('.')); // without its extension
    // Just letters, digits and underscores may become part of a file name. For other names no file
    // is read, and the player sees the address instead.
    const bool isPlain = std::ranges::all_of(
        name, [](char each) { return std::isalnum(static_cast<unsigned char>(each)) || each == '_'; });
    const Language* own = Language::GetByKey(UserGameSettings::LanguageSetting());
    const std::string file =
        InLanguage("sample/web/pages/" + OwnName(name) + ".txt", own ? std::string(own->SystemName()) : "");
    const std::string text = isPlain ? ReadFile(file) : "";
    return text.empty() ? "Nothing is here:\n" + url : text;
}

static Ref<SceneObject> Paper(float width, float height, const std::string& text) {
    Json layout = Json::Parse(R"({"like": "Kit/List", "BoxCollider": {"size": ["$width", "$height", 0]},
        "change": {"contentContainer": {"Column": {"align": "Start"}}}, "children": {
        "Width": {"Cell": {"size": ["$width-50", 0]}},
        "Page": {"like": "Kit/Text", "$size": "$letters", "$width": "$width-50", "$anchor": "UpperLeft",
            "Label": {"text": "-"}}}})");
    layout.Set("$width", width).Set("$height", height).Set("$letters", IsUpright() ? 22 : 16);
    const auto paper = SampleSheet::OpenInFront(layout);
    // The text is written after the layout is built, so its quotes and line breaks never have to
    // pass through the JSON above.
    SampleSheet::Write(*paper, "Page", text);
    return paper;
}

SampleWebView::~SampleWebView() { Destroy(paper); }

void SampleWebView::Load(const std::string& url) {
    log.calls.push_back("load " + url);
    // RunScript takes the first script in this list for the bridge, so each load has to start with
    // an empty one.
    log.scripts.clear();
    if (listener.onStarted) listener.onStarted(url);
    if (log.mood == StandIn::Mood::Fails) {
        if (listener.onError) listener.onError("no connection");
        return;
    }
    // A new page drops the pages ahead of the current one. With three pages and place 0, place
    // becomes 1, one page is kept and the new one is added behind it. The first load goes from -1
    // to 0. A failed load returns before this, and leaves history and paper as they were.
    history.resize(static_cast<size_t>(++place));
    history.push_back(url);
    if (listener.onLoaded) listener.onLoaded(url);
    Draw();
}

void SampleWebView::SetMargins(const Margins& newMargins) {
    // Draw rebuilds the whole paper, which is wasted work when nothing has moved.
    if (margins == newMargins) return;
    margins = newMargins;
    Draw();
}

void SampleWebView::SetVisible(bool on) {
    log.calls.push_back(on ? "show" : "hide");
    visible = on;
    Draw();
}

/// Understands only one script: the page reports its user agent, if a bridge was set up before.
void SampleWebView::RunScript(const std::string& script) {
    log.scripts.push_back(script);
    const bool hasBridge = log.scripts.front().starts_with("window.App = ");
    if (hasBridge && script.starts_with("App.call") && listener.onMessage) listener.onMessage("ua=sample");
}

bool SampleWebView::HearsOnlyFrames() { return log.isApple; }

void SampleWebView::Draw() {
    // The member is emptied before the checks below, so a hidden or empty view has no paper left.
    Destroy(std::exchange(paper, nullptr));
    const auto windows = OrvaneUIManager::Instance();
    if (!visible || place < 0 || !windows || !windows->uiCamera) return;
    const auto camera = windows->uiCamera->ScreenCamera();
    // Margins count inwards from each edge, while screen coordinates count from the lower left, so
    // right and top are subtracted from the screen's size.
    const auto left = static_cast<float>(margins.left), bottom = static_cast<float>(margins.bottom);
    const auto right = static_cast<float>(Screen::Width() - margins.right),
               top = static_cast<float>(Screen::Height() - margins.top);
    const Vector3 from = camera->ScreenToWorld({left, bottom}), to = camera->ScreenToWorld({right, top});
    paper = Paper((to.x - from.x) * PixelsPerUnit, (to.y - from.y) * PixelsPerUnit,
                  PageOf(history[static_cast<size_t>(place)]));
    // The paper is centred between both corners, and keeps the depth that it was opened with.
    paper->SetPosition({(from.x + to.x) / 2, (from.y + to.y) / 2, paper->Position().z});
}

void OpenInSampleBrowser(const std::string& url) { SampleSheet::Open("Sample browser", PageOf(url), {{"Close", {}}}); }

void SampleForum::SetButton(bool left, int percentDown) {
    calls.push_back((left ? "left " : "right ") + std::to_string(percentDown));
}

void SampleForum::OpenPage(const std::string& page) {
    calls.push_back(page);
    SampleSheet::Open("Sample forum", PageOf("forum_" + page), {{"Close", {}}});
}
