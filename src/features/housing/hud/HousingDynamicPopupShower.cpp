#include "features/housing/hud/HousingDynamicPopupShower.h"

#include "engine/BoxCollider.h"
#include "engine/Pixels.h"
#include "engine/draw/Camera.h"
#include "features/housing/placement/IFurnitureShower.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/stage/OrvaneOnline_StageBatcher.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(HousingDynamicPopupShower);

void HousingDynamicPopupShower::NameFields(Fields& f) {
    f("showTime", showTime);
    f("hideTime", hideTime);
    f("reach", reach);
}

Vector3 HousingDynamicPopupShower::GameWorldToUIWorld(Vector3 point) {
    const auto game = GameSettingsManager::Instance()->mapGen->GetStageMapCamera()->tkCamera->ScreenCamera();
    const auto ui = OrvaneUIManager::Instance()->uiCamera->ScreenCamera();
    return game && ui ? ui->ScreenToWorld(game->WorldToScreen(point)) : point;
}

void HousingDynamicPopupShower::ShowAt(const FObject& node, float distance) {
    constexpr float cellWidth = 0.32f, cellHeight = 0.16f;
    const Vector3 top = node.shower->visualPosTrans()->Position() +
                        Vector3{cellWidth / 2 * static_cast<float>(node.physicsComp->Width()), 0, 0};
    const Vector3 above = top + Vector3{0, distance, 0};
    const Vector3 bottom = top - Vector3{0, cellHeight * static_cast<float>(node.physicsComp->Height()), 0};
    if (GameWorldToUIWorld(above).y < reach.y / PixelsPerUnit) Show(top, above);
    else Show(bottom, bottom - Vector3{0, distance, 0});
}

void HousingDynamicPopupShower::Show(Vector3 from, Vector3 to) {
    constexpr float gap = 34 / PixelsPerUnit; // for the close button at the corner
    if (isToggling || isOn) {
        if (isOn && !isRegistered) Blend(false);
        isRegistered = true;
        registeredFrom = from;
        registeredTo = to;
        return;
    }
    const auto inside = [this](Vector3 point) {
        const Vector2 most = reach / PixelsPerUnit;
        float right = most.x;
        if (neighbour && neighbour->ActiveInScene())
            right = std::clamp(neighbour->Position().x - Object().Get<BoxCollider>()->size.x / 2 - gap, -right, right);
        return Vector3{std::clamp(point.x, -most.x, right), std::clamp(point.y, -most.y, most.y),
                       Object().Position().z};
    };
    start = inside(GameWorldToUIWorld(from));
    end = inside(GameWorldToUIWorld(to));
    Object().SetActive(true);
    if (beforeStartToShow) beforeStartToShow();
    Blend(true);
}

void HousingDynamicPopupShower::Blend(bool on) {
    isOn = on;
    isToggling = true;
    tween.Kill();
    const float begin = shown, goal = on ? 1 : 0;
    tween = Tweens::Progress(this, on ? showTime : hideTime, [=, this](float part) {
        shown = begin + (goal - begin) * part;
        Object().SetPosition(start + (end - start) * shown);
        Object().SetLocalScale({std::max(shown, 0.01f), std::max(shown, 0.01f), 1});
    });
    tween.OnComplete(Bound(this, [this] { OnTogglingFinished(); }));
}

void HousingDynamicPopupShower::OnTogglingFinished() {
    isToggling = false;
    if (isOn) return;
    Object().SetActive(false);
    if (std::exchange(isRegistered, false)) Show(registeredFrom, registeredTo);
}

void HousingDynamicPopupShower::Hide() {
    isRegistered = false;
    if (isOn) Blend(false);
}

void HousingDynamicPopupShower::HideImmediately() {
    tween.Kill();
    isOn = isToggling = isRegistered = false;
    shown = 0;
    Object().SetActive(false);
}
