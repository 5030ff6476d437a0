#include "app/title/intro/TitleComponents.h"

#include "engine/Clock.h"
#include "engine/Pixels.h"
#include "game/character/effects/TouchEffect.h"
#include "ground/core/edition/ProjectSettings.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"

#include <numbers>

COMPONENT(LogoRepainter);
COMPONENT(LoginBackground);
COMPONENT(CoverScreen);
COMPONENT(Drift);
COMPONENT(ClientStarter);

void ClientStarter::OnWake() {
    NetworkManager::Instance();
    SoundManager::Instance(); // needs one frame before it can play the title music
    TouchEffect::Instance();
}

void LogoRepainter::NameFields(Fields& f) { f("anchor", anchor); }

void LogoRepainter::OnStart() {
    const auto sprite = Object().Get<Kit2dSpriteFromTexture>();
    const auto build = ProjectSettings::Get();
    if (sprite && build && build->LogoTexture())
        sprite->Create(sprite->spriteCollectionSize, build->LogoTexture(), anchor);
}

void LoginBackground::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f.Optional("fx_title", fx_title);
}

void LoginBackground::Init(const OpenRequest& data, bool) {
    OrvaneUIControl::Init(data, true);
    GameSceneManager::Instance()->OnEndSceneChange.RemoveOwner(this);
    GameSceneManager::Instance()->OnEndSceneChange.Add(this, &LoginBackground::Stop);
}

void LoginBackground::Stop(const GameScene* gameScene) {
    if (gameScene != GameScene::Lobby) return;
    if (fx_title) fx_title->SetActive(false);
    GameSceneManager::Instance()->OnEndSceneChange.RemoveOwner(this);
}

void CoverScreen::NameFields(Fields& f) { InPixels(f, "size", size); }

void CoverScreen::OnLateFrame() {
    const auto camera = Kit2dCamera::OfUI();
    if (!camera || size.x <= 0 || size.y <= 0) return;
    const Rect screen = camera->ScreenExtents();
    const float factor = std::max(screen.width / size.x, screen.height / size.y);
    if (factor != Object().LocalScale().x) Object().SetLocalScale({factor, factor, 1});
}

void Drift::NameFields(Fields& f) {
    InPixels(f, "speed", speed);
    InPixels(f, "range", range);
    InPixels(f, "sway", sway);
    f("rock", rock);
    f("squash", squash);
    f("period", period);
    f("spin", spin);
}

void Drift::OnStart() {
    place = Object().LocalPosition();
    scale = Object().LocalScale();
}

void Drift::OnFrame() {
    age += Clock::DeltaTime();
    // The phase depends on the position, so that neighbouring objects don't move in sync.
    const auto wave = static_cast<float>(std::sin(2 * std::numbers::pi * age / period + place.x));
    const auto along = [&](float start, float perSecond, float room) {
        const double at = start + perSecond * age;
        return static_cast<float>(room > 0 ? std::remainder(at, room) : at);
    };
    Object().SetLocalPosition(
        {along(place.x, speed.x, range.x) + sway.x * wave, along(place.y, speed.y, range.y) + sway.y * wave, place.z});
    if (rock != 0 || spin != 0) Object().SetLocalRotation(Quaternion::Euler(0, 0, along(rock * wave, spin, 360)));
    if (squash != 0) Object().SetLocalScale({scale.x * (1 + squash * wave), scale.y * (1 - squash * wave), 1});
}
