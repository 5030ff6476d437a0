/*
 * Runs the loading screen from activation to removal. Show picks a tip and an illustration while
 * the object is still inactive and then activates it; OnEnable fits the picture to the screen,
 * follows size changes and tells the listeners. The illustration's name stays in
 * curShowingDataName, so a turned screen gets the other variant of the same picture. The progress
 * methods all go through SetProgress(float), which leaves the bar's text as it was.
 */
#include "ground/ui/scenes/MapLoadingScreen.h"

#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/Numbers.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/edition/Project.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(MapLoadingScreen);

/// Only this edition also has illustrations for portrait.
static bool TurnsWithScreen() { return Project::ContainProjectType(ProjectType::Halden_Japan); }

template <class T>
static const T& AnyOf(const std::vector<T>& list) {
    return list[Random::Range(0, static_cast<int>(list.size()))];
}

// The wrapper needs its own number to remove itself, but gets it only after it has been added.
// Both sides therefore share an int that is filled in at the end.
int MapLoadingScreen::Listeners::Add(Life owner, std::function<void(bool)> listener) {
    const auto number = std::make_shared<int>();
    const auto dropIfItFails = [this, number, listener = std::move(listener)](bool shows) {
        try {
            listener(shows);
        } catch (...) {
            Remove(*number);
            throw; // to be logged
        }
    };
    return *number = listeners.Add(owner, dropIfItFails);
}

MapLoadingScreen::Listeners& MapLoadingScreen::OnLoadingScreenChanged() {
    static PerRun<Listeners> listeners;
    return *listeners;
}

// Optional fields are tested before use everywhere in this class. The progress bar, the background
// and the version text are used untested, so a template must provide them.
void MapLoadingScreen::NameFields(Fields& f) {
    f("m_Progress", m_Progress);
    f("m_spriteBackGround", m_spriteBackGround);
    f("verTxt", verTxt);
    f.Optional("loadingText", loadingText);
    f.Optional("percent", percent);
    f.Optional("backMask", backMask);
    f.Optional("blind", blind);
    f.Optional("blindPicture", blindPicture);
    f("loadingTextIds", loadingTextIds);
    f("loadingSpriteDataNames", loadingSpriteDataNames);
}

void MapLoadingScreen::Init() { verTxt->SetText(GameVersion()); }

void MapLoadingScreen::Show(bool isShow) {
    // Has to come first: UpdateDisplay may switch the tip on, and a reconnect switches it off
    // again below.
    TurnOnMapLoadingUI(isShow);
    if (!isShow) return;
    const bool reconnects = IsReconnecting();
    m_Progress->Object().SetActive(!reconnects);
    m_spriteBackGround->Object().SetActive(!reconnects);
    if (blind) blind->SetActive(reconnects);
    if (loadingText && reconnects) loadingText->Object().SetActive(false);
}

/// An opaque screen prevents everything behind it from being drawn, so make it slightly transparent.
void MapLoadingScreen::LetThrough(bool isOn) {
    constexpr float almostAll = 254 / 255.f;
    for (const auto& sprite : Object().GetAllInChildren<Kit2dSprite>(true)) {
        const Color color = sprite->Color();
        sprite->SetColor({color.r, color.g, color.b, isOn ? almostAll : 1});
    }
}

void MapLoadingScreen::TurnOnMapLoadingUI(bool on) {
    // Only a hidden screen starts afresh. Another call while it is visible keeps progress, tip and
    // illustration.
    if (on && !Object().ActiveSelf()) {
        SetProgress(0);
        // SetProgress puts the old text back, so it has to be cleared separately.
        m_Progress->tMesh->SetText("");
        curShowingDataName.clear();
        // Must precede the activation, because OnEnable calls Place, which can't scale anything
        // without a sprite.
        UpdateDisplay();
    }
    Object().SetActive(on);
    if (!on && !loadingSpriteDataNames.empty()) SetIllustration(SpriteCollection::Common(), "");
}

// Picks a tip anew on each call, whereas the illustration stays the same until the next show.
void MapLoadingScreen::UpdateDisplay() {
    if (loadingText) {
        loadingText->Object().SetActive(!loadingTextIds.empty());
        if (!loadingTextIds.empty()) loadingText->SetText(cText::GetText(AnyOf(loadingTextIds)));
    }
    if (!loadingSpriteDataNames.empty()) ShowIllustration();
}

void MapLoadingScreen::ShowIllustration() {
    if (curShowingDataName.empty()) curShowingDataName = AnyOf(loadingSpriteDataNames);
    const auto collection = BundlePatchManager::Instance()->ResourcesLoad<SpriteCollection>(
        AssetBundleGroupName::PublicLoadingTips, curShowingDataName);
    // If the collection can't be loaded, the sprites keep what they had.
    if (!collection) return;
    const bool upright = TurnsWithScreen() && !ScreenWrapper::UseLandscapeView();
    // Both variants are in one collection: for the name Sea, the upright one is P_Sea.
    SetIllustration(collection, upright ? Format("P_{0}", curShowingDataName) : curShowingDataName);
}

void MapLoadingScreen::SetIllustration(const std::shared_ptr<SpriteCollection>& collection, const std::string& sprite) {
    m_spriteBackGround->SetSprite(collection, sprite);
    if (blindPicture) blindPicture->SetSprite(collection, sprite);
}

void MapLoadingScreen::Place() {
    const auto windows = OrvaneUIManager::Instance();
    const Vector3 root = windows->uiRoot->Position();
    Object().SetPosition({root.x, root.y, Object().Position().z});
    if (!m_spriteBackGround->CurrentSprite()) return;
    // Scale the illustration so that it covers the screen, whatever its shape.
    const Rect screen = windows->uiCamera->GameScreenExtents();
    const Vector3 size = m_spriteBackGround->GetBounds().Size();
    // The larger ratio wins, so the picture is cropped instead of leaving bars. A picture of 1000
    // x 750 on a screen of 1600 x 900 gets max(1.6, 1.2) = 1.6 and becomes 1600 x 1200.
    const float scale = std::max(screen.width / size.x, screen.height / size.y);
    m_spriteBackGround->Object().SetLocalScale({scale, scale, 1});
    if (blindPicture) blindPicture->Object().SetLocalScale({scale, scale, 1});
}

void MapLoadingScreen::OnEnable() {
    const auto windows = OrvaneUIManager::Instance();
    windows->uiCamera->OnScreenExtentsChange.Add(this, [this](Rect, Rect, Rect, Rect) {
        // The sprite may change here, so this has to run before Place measures it.
        if (TurnsWithScreen()) UpdateDisplay();
        Place();
    });
    Object().SetLayerOfTree(windows->uiRoot->layer);
    Place();
    if (backMask && !TurnsWithScreen()) {
        backMask->SetActive(ScreenWrapper::CurScreenMode() != ScreenWrapper::ScreenMode::Landscape);
        backMask->SetPosition(windows->uiRoot->Position() + Vector3{0, 0, -960});
    }
    OnLoadingScreenChanged()(true);
}

void MapLoadingScreen::OnDisable() {
    // OnEnable adds a handler each time; without this they would pile up and also run while the
    // screen is hidden.
    if (const auto camera = Kit2dCamera::OfUI()) camera->OnScreenExtentsChange.RemoveOwner(this);
    OnLoadingScreenChanged()(false);
}

void MapLoadingScreen::SetProgress(float per) {
    CustomTextMesh& text = *m_Progress->tMesh;
    const std::string kept = text.Text(); // the bar would overwrite the text with its percentage
    m_Progress->SetValue(per);
    text.SetText(kept);
    if (percent) percent->SetText(Format("{0}%", ToInt(per * 100)));
}

// Because the text is kept, repeated calls make it longer: from an empty text, "a" with 1 of 4 and
// then 2 of 4 gives "a [1/4]a [2/4]". The total must not be 0.
void MapLoadingScreen::SetProgress(const std::string& desc, float cur, float tot) {
    SetProgress(cur / tot);
    m_Progress->tMesh->SetText(Format("{0}{1} [{2}/{3}]", m_Progress->tMesh->Text(), desc, ToInt(cur), ToInt(tot)));
}

// For " maps" with 3 of 4, the text becomes "75% maps [3/4]".
void MapLoadingScreen::SetProgressText(const std::string& desc, float cur, float tot) {
    SetProgress(cur / tot); // so that the bar matches the percentage in the text
    m_Progress->tMesh->SetText(Format("{0}%{1} [{2}/{3}]", ToInt(cur / tot * 100), desc, ToInt(cur), ToInt(tot)));
}
