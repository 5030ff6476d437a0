/*
 * Shows things over or behind the game: tinted filters in front of either camera, a black
 * background, a colour on the map and a picture. Init creates the needed objects once and leaves
 * them hidden, Play hands Start the steps that show and change them, and ResetValue hides them
 * again. The map's colour needs no object of its own, as it is set on the current stage. The
 * filters and the picture are used without a null check, so Init must come before Play.
 */
#include "game/director/Overlays.h"

#include "engine/Layers.h"
#include "engine/Lerp.h"
#include "engine/Pixels.h"
#include "engine/Resources.h"
#include "engine/Template.h"
#include "game/director/BattleDisplay.h"
#include "game/director/ScreenFilter.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/stage/OrvaneOnline_StageBatcher.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"

using enum DirectorTypes::eOrvaneCameraType;

// Filters.

void BD_Filters::Init() {
    Make(mainSprite, MAIN, mainDefaultZAxis);
    Make(uiSprite, UI, uiDefaultZAxis);
}

void BD_Filters::Make(Ref<ScreenFilter>& filter, eOrvaneCameraType type, float zAxis) {
    if (!filter) {
        filter = director.GetCommonFilter(type, zAxis, tint, changeBundle);
        // The list also holds the filters that derived classes make, so ResetValue and
        // ChangeBundle reach them too.
        filters.push_back(filter);
    }
    filter->Object().SetActive(false);
}

void BD_Filters::ChangeBundle() {
    // The list is emptied first, because Make adds the new filters to it and ResetValue uses each
    // entry without a check.
    for (const auto& each : std::exchange(filters, {}))
        if (each) DestroyNow(&each->Object());
    // This must be set before Init, since Make passes it on to GetCommonFilter. Init is virtual,
    // so BD_Highlight2D makes its own three filters again. Make only creates a filter where the
    // old reference has become null.
    changeBundle = true;
    Init();
    Reset();
}

Ref<ScreenFilter> BD_Filters::FilterOf(eOrvaneCameraType type) const { return type == MAIN ? mainSprite : uiSprite; }

void BD_Filters::ResetValue() {
    for (const auto& each : filters) {
        each->Object().SetActive(false);
        // Also restores the alpha, which Play changes: a fade or flash goes back to 0, a highlight
        // to 0.6.
        each->SetColor(tint);
    }
}

void BD_Tint::Play(eOrvaneCameraType type, AnimCurveType curve, float duration, Action action) {
    Play(type, curve, duration, 0, 1, std::move(action));
}

// A single number after the duration is the depth. Two numbers are the lowest and highest alpha.
void BD_Tint::Play(eOrvaneCameraType type, AnimCurveType curve, float duration, float zAxis, Action action) {
    Play(type, curve, duration, 0, 1, zAxis, std::move(action));
}

void BD_Tint::Play(eOrvaneCameraType type, AnimCurveType curve, float duration, float minAlpha, float maxAlpha,
                   Action action) {
    const float zAxis = type == MAIN ? mainDefaultZAxis : uiDefaultZAxis;
    Play(type, curve, duration, minAlpha, maxAlpha, zAxis, std::move(action));
}

void BD_Tint::Play(eOrvaneCameraType type, AnimCurveType curve, float duration, float minAlpha, float maxAlpha,
                   float zAxis, Action action) {
    // With alphas 0.2 and 0.8, nt 0.5 paints 0.5. The first may be the larger one: 1 and 0 make
    // the filter disappear as nt rises. Values outside 0 to 1 are clamped.
    const float low = Clamp01(minAlpha), high = Clamp01(maxAlpha);
    const auto paint = [=, this](float nt) { FilterOf(type)->SetAlpha(Lerp(low, high, nt)); };
    const auto show = [=, this] {
        FilterOf(type)->Object().SetLocalPosition({0, 0, zAxis});
        FilterOf(type)->Object().SetActive(true);
        // A fade without a delay gets its starting alpha as soon as it is shown, without waiting
        // for the first apply.
        if (effectType == eBD_EffectType::FADE && delayTime <= 0) paint(0);
    };
    Start({.curve = curve, .duration = duration, .begin = show, .apply = paint, .putBack = PutBack::Yes},
          std::move(action));
}

// The black background.

void BD_BlackBG::Init() {
    if (!blackBG) {
        // The background is a child of the main camera, so it moves with it, and the position and
        // scale below are relative to the camera.
        blackBG =
            Instantiate(Resources::Load<SceneObject>(Constants::fx_blackBG_string), &director.mainCam.camera->Object());
        blackBG->SetLocalPosition({0, 0, 19});
        blackBG->SetLocalScale({100, 100, 100});
    }
    ResetValue();
}

void BD_BlackBG::Play(float duration, Action action) {
    // Init runs again for each play, so a background that no longer exists is created anew before
    // begin uses it.
    Start({.duration = duration,
           .prepare = [this] { Init(); },
           .begin = [this] { blackBG->SetActive(true); },
           .end = [this] { ResetValue(); }},
          std::move(action));
}

void BD_BlackBG::ResetValue() { blackBG->SetActive(false); }

// The map's colour.

void BD_ChangeMapColor::Play(float duration, Color targetColor, Action action) {
    const auto tint = [=] {
        // The stage is looked up when the step runs, not when Play is called, so the map of that
        // moment is tinted. Without a map nothing is coloured.
        if (const auto stage = GameSettingsManager::Instance()->mapGen) stage->SetColorFilter(targetColor);
    };
    Start({.duration = duration, .begin = tint, .end = [this] { ResetValue(); }}, std::move(action));
}

void BD_ChangeMapColor::ResetValue() {
    // The effect stores no old colour. The stage goes back to its own overlay colour.
    if (const auto stage = GameSettingsManager::Instance()->mapGen) stage->RestoreColorFilterToOverlayColor();
}

// A picture over the screen.

void BD_ImagePopUp::Init() {
    if (!bd_texture) {
        const auto holder = SceneObject::Create("ImagePopupFX", &director.uiCam.camera->Object());
        holder->layer = Layers::ByName("UI");
        holder->SetLocalPosition({0, 15, -290});
        holder->Add<Kit2dSprite>();
        bd_texture = holder->Add<Kit2dSpriteFromTexture>();
    }
    ResetValue();
}

void BD_ImagePopUp::Play(std::string textureName, AnimCurveType curve, float duration, Action action) {
    // The value of the curve is used directly as the alpha, so a curve that rises and falls makes
    // the picture appear and vanish.
    Start({.curve = curve,
           .duration = duration,
           .begin = [=, this] { Show(textureName); },
           .apply = [this](float nt) { bd_texture->Sprite()->SetAlpha(nt); },
           .putBack = PutBack::Yes},
          std::move(action));
}

void BD_ImagePopUp::Show(const std::string& textureName) const {
    const auto load = [](const std::string& name) {
        return BundlePatchManager::Instance()->ResourcesLoad<Texture>(AssetBundleGroupName::PublicCutIn, name);
    };
    bd_texture->Object().SetActive(true);
    // ETC1 has no alpha channel, so the transparency comes from a second texture: for "Boss" the
    // two names are "Boss" and "Boss_A". Both must be in the bundle group.
    bd_texture->CreateETC1({PixelsPerUnit}, load(textureName), load(textureName + "_A"), SpriteAnchor::MiddleCenter);
    // Keeps the picture invisible until apply sets the first alpha.
    bd_texture->Sprite()->SetAlpha(0);
}

void BD_ImagePopUp::ResetValue() {
    // The texture is dropped after each use, and Show loads it again for the next play.
    bd_texture->Clear();
    bd_texture->Object().SetActive(false);
}
