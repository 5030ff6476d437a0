/*
 * Finds a button by caption or name, then feeds a touch and key presses to the input, spread over
 * several frames. Step calls Aim in each frame until the button has kept its pixel long enough;
 * from then on the pixel stays fixed and only the frame count decides what happens.
 */
#include "ground/ui/widgets/toolkit/ScriptedTap.h"

#include "engine/BoxCollider.h"
#include "engine/Rects.h"
#include "engine/Scene.h"
#include "engine/device/OnScreenKeyboard.h"
#include "engine/draw/Camera.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"

// The frame in which each action happens.
static constexpr int Press = 10, Lift = 11, Type = 13, Confirm = 14, Done = 16;

// "Name=Bob" gives the button "Name" and the text "Bob". Only the first "=" separates, so the text
// may contain more of them.
ScriptedTap::ScriptedTap(const std::string& script) : button(script.substr(0, script.find('='))) {
    if (button != script) text = script.substr(button.size() + 1);
}

std::optional<Vector2> ScriptedTap::Aim() const {
    if (!Kit2dUIManager::Instance()->InputFinalEnabled()) return {};
    for (SceneObject* each : Scene::All(false)) {
        const auto caption = each->Get<CustomTextMesh>();
        if (each->name != button && !(caption && caption->Text() == button)) continue;
        // The touch item may sit below the object with the caption or above it; those below are
        // tried first.
        auto item = each->GetInChildren<Kit2dUIItem>();
        if (!item) item = each->GetInParents<Kit2dUIItem>();
        const auto box = item && item->Enabled() ? item->Object().Get<BoxCollider>() : nullptr;
        const auto camera = box ? Kit2dUIManager::GetUICameraForControl(*each) : nullptr;
        if (!camera) continue;
        const Vector2 middle = CenterOf(box->WorldRect()), at = camera->WorldToScreen({middle.x, middle.y});
        // Accepts the point only if the manager finds this very item there, so a button covered by
        // another item is not tapped.
        if (Kit2dUIManager::ItemAt(at) == item) return at;
    }
    return {};
}

bool ScriptedTap::Step() {
    // Ten calls in a row must find the same pixel. The first one always resets the count, since
    // there was no pixel before it; the tenth presses. A missing or moved button starts the count
    // again, so pixel is set whenever Press is reached.
    if (frames < Press) {
        const auto before = std::exchange(pixel, Aim());
        if (!pixel || pixel != before) frames = 0;
    }
    switch (++frames) {
    case Press: Input::Feed({0, Touch::Phase::Began, *pixel}); break;
    case Lift: Input::Feed({0, Touch::Phase::Ended, *pixel}); break;
    case Type: OnScreenKeyboard::Type(text); break;
    case Confirm: OnScreenKeyboard::Press(OnScreenKeyboard::Key::Enter); break;
    }
    return frames == Done;
}
