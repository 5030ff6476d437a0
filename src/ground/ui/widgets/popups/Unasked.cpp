#include "ground/ui/widgets/popups/Unasked.h"

#include "engine/BoxCollider.h"
#include "engine/Layers.h"
#include "engine/PerRun.h"
#include "engine/SeenTime.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/AndroidBackButtonManager.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

namespace {

PerRun<int> pushes; // number of pushes being handled

/// Blocks the window: its collider covers the whole window, and its entry is on top of the back key's stack.
struct Shield : Component {
    float left = Unasked::FirstMoment;
    int backKey = -1;
    void OnFrame() override {
        if ((left -= SeenSeconds()) <= 0) Destroy(Ref(&Object()));
    }
    void OnDisable() override { // also when the window closes, as it is destroyed much later
        if (const auto keys = AndroidBackButtonManager::Instance()) keys->TryRemove(backKey);
    }
};

Shield& AddShield(SceneObject& view) {
    const auto cover = SceneObject::Create("Shield", &view);
    cover->SetLocalPosition({0, 0, -90}); // the next window is 100 in front of this one
    cover->SetLayerOfTree(Layers::ByName("UI"));
    cover->Add<BoxCollider>()->size = {1000, 1000, 1};
    return *cover->Add<Shield>();
}

/// Whether a tap on a window of this type confirms something.
bool IsQuestion(const UIControlType* type) {
    using T = UIControlType;
    return type == T::GAME_POPUP_TUTORIAL_COMPLETION_POPUP || type == T::COMMON_POPUP_YESorNO_NORMAL ||
           type == T::COMMON_POPUP_YESorNO_SHOW_PRICE || type == T::GAME_POPUP_PROPOSE_REQUEST ||
           type == T::GAME_POPUP_WEDDING_INVITATION || type == T::GAME_POPUP_REBIRTH;
}

} // namespace

Unasked::Unasked() { ++*pushes; }
Unasked::~Unasked() { --*pushes; }

void Unasked::OnOpened(OrvaneUIControl& window) {
    if (*pushes == 0 || !IsQuestion(window.UIType)) return;
    AddShield(window.Object()).backKey = AndroidBackButtonManager::Instance()->Add(
        window.UIType->Key, [] { return false; }, &window.Object());
}

void Unasked::Cover(SceneObject& view) { AddShield(view); }
