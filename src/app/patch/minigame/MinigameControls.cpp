#include "app/patch/minigame/MinigameControls.h"

#include "engine/Pixels.h"
#include "engine/device/KeyFinger.h"
#include "engine/draw/Camera.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

#include <algorithm>

using namespace MinigameEvent;

COMPONENT(MinigameButtons);
COMPONENT(MinigameLever);

static void LetKeysPress(const Kit2dUIItem& item) {
    if (const auto keys = item.Object().Get<KeyFinger>()) keys->camera = Kit2dCamera::OfUI()->ScreenCamera();
}

void MinigameButtons::NameFields(Fields& f) { f("jumpButton", jumpButton); }

void MinigameButtons::OnStart() {
    jumpButton->OnClick.Add(this, [] { OnPlayerInput.Invoke(ActionType::Jump, InputType::Click); });
    LetKeysPress(*jumpButton);
}

void MinigameButtons::OnFrame() {
    if (jumpButton->IsPressed()) OnPlayerInput.Invoke(ActionType::Jump, InputType::Press);
}

void MinigameLever::NameFields(Fields& f) {
    f("touch", touch);
    InPixels(f, "radius", radius);
    InPixels(f, "checkRadius", checkRadius);
    f("leverIcon", leverIcon);
    InPixels(f, "offset", offset);
}

void MinigameLever::OnStart() { LetKeysPress(*touch); }

InputData MinigameLever::DirectionOf(Vector2 displacement) {
    constexpr float dig22_5 = 0.39269909f, dig67_5 = 1.1780972f, dig112_5 = 1.9634955f, dig157_5 = 2.7488937f;
    const float angle = std::acos(std::clamp(displacement.x / displacement.Length(), -1.f, 1.f));
    return {angle < dig67_5 ? 1 : angle > dig112_5 ? -1 : 0,
            angle <= dig22_5 || angle >= dig157_5 ? 0 : displacement.y > 0 ? 1 : -1};
}

void MinigameLever::OnFrame() {
    Vector2 pull = touch->IsPressed() ? (touch->TouchPos() - Object().Position()).XY() : Vector2{};
    const float length = std::min(pull.Length(), radius);
    pull = length < 0.01f ? Vector2{} : pull * (length / pull.Length());
    const Vector3 knob{pull.x, pull.y, leverIcon->LocalPosition().z};
    leverIcon->SetLocalPosition(touch->IsPressed() ? knob + offset : knob);
    OnPlayerLeverInput.Invoke(length > checkRadius ? DirectionOf(pull) : InputData{});
}
