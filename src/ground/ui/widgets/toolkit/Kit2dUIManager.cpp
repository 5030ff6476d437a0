#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"

#include "engine/BoxCollider.h"
#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/PerRun.h"
#include "engine/Scene.h"
#include "engine/draw/Camera.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(Kit2dUIManager);

static constexpr size_t MaxTouches = 5;
static PerRun<Ref<Kit2dUIManager>> instance;
static PerRun<bool> quitting;

Ref<Kit2dUIManager> Kit2dUIManager::Instance__NoCreate() { return *instance; }

Ref<Kit2dUIManager> Kit2dUIManager::Instance() {
    if (!*instance && !*quitting) SceneObject::Create("Kit2dUIManager")->Add<Kit2dUIManager>();
    return *instance;
}

void Kit2dUIManager::OnWake() {
    if (*instance) {
        PlatformLog::Warning("Discarding unnecessary Kit2dUIManager instance.");
        return DestroyNow(Ref<Component>(this));
    }
    *instance = this;
    Object().KeepAcrossScenes();
}

void Kit2dUIManager::OnQuit() { *quitting = true; }

void Kit2dUIManager::SetInputEnabled(bool on) {
    inputEnabled = on;
    ApplyFlags();
}

void Kit2dUIManager::SetInputForcedUse(bool on) {
    inputForcedUse = on;
    ApplyFlags();
}

void Kit2dUIManager::ApplyFlags() {
    if (!inputForcedUse && !inputEnabled) Pass(); // input of this frame still counts
    inputFinalEnabled = inputForcedUse || inputEnabled;
}

void Kit2dUIManager::SetUseMultiTouch(bool on) {
    if (on != useMultiTouch && inputEnabled) Pass();
    useMultiTouch = on;
}

void Kit2dUIManager::OnFrame() {
    DoubleTap::LetTimePass(inputFinalEnabled);
    if (!inputFinalEnabled) return;
    Pass();
    OnInputUpdate();
    if (const float notches = Input::WheelTurn().notches; notches != 0) OnScrollWheelChange(notches);
}

void Kit2dUIManager::Pass() {
    if (!inputFinalEnabled || IsUpdating || lastPassFrame == Clock::FrameCount()) return;
    lastPassFrame = Clock::FrameCount();
    IsUpdating = true;
    DoubleTap::LetTimePass(true);
    const std::vector<Touch>& touches = Input::Touches();

    // Fingers lifted while input was blocked.
    for (size_t i = holds.size(); i-- > 0;) {
        Touch lost = holds[i].began;
        const auto now = std::ranges::find(touches, lost.id, &Touch::id);
        if (now != touches.end() && now->phase != Touch::Phase::Began) continue;
        lost.phase = Touch::Phase::Canceled;
        Continue(lost);
    }

    bool anyBegan = false;
    for (size_t i = 0; i < touches.size(); i++) {
        if (touches[i].phase != Touch::Phase::Began) Continue(touches[i]);
        else if (i < (useMultiTouch ? MaxTouches : 1)) {
            anyBegan = true;
            Begin(touches[i]);
        }
    }
    if (anyBegan) OnAnyPress();
    IsUpdating = false;
}

void Kit2dUIManager::Begin(const Touch& touch) {
    OnTouchBegan(touch.position.x, touch.position.y);
    const Ref<Kit2dUIItem> item = ItemAt(touch.position);
    if (!item || std::ranges::find(holds, item, &Hold::item) != holds.end()) return;
    if (DoubleTap::HasJustUncovered(touch.position)) return;
    holds.push_back({touch, item, {}});
    Kit2dUIItem& pressed = *item;
    DoubleTap::NotePress(touch.position, item);
    pressed.Press(touch, false);
    DoubleTap::OnAnswered();
    for (auto each = pressed.parentUIItem; each; each = each->parentUIItem) holds.back().above.push_back(each);
}

Ref<Kit2dUIItem> Kit2dUIManager::Hold::Lowest() const {
    if (item) return item;
    for (const auto& each : above)
        if (each) return each;
    return nullptr;
}

void Kit2dUIManager::Continue(const Touch& touch) {
    using enum Touch::Phase;
    const auto hold = std::ranges::find_if(holds, [&](const Hold& each) { return each.began.id == touch.id; });
    if (hold == holds.end()) return;
    const Ref<Kit2dUIItem> item = hold->Lowest();
    const Vector2 at = touch.position, way = at - hold->began.position;
    const bool over = touch.phase == Ended || touch.phase == Canceled;
    if (touch.phase == Ended && DoubleTap::IsSamePlace(at, hold->began.position))
        DoubleTap::Note(hold->began.position, hold->item);
    if (over) holds.erase(hold);

    if (touch.phase == Moved) OnTouchMove(at.x, at.y, way.x, way.y);
    if (touch.phase == Ended) OnTouchEnd(at.x, at.y);
    if (item) item->Follow(touch, touch.phase == Canceled ? nullptr : ItemAt(at));
    if (item && over) item->Release();
    DoubleTap::OnAnswered();
}

Ref<Kit2dUIItem> Kit2dUIManager::PressedUIItem() const { return holds.empty() ? nullptr : holds.back().item; }

void Kit2dUIManager::ClearPressesBelow(const Kit2dUIItem& item) {
    for (size_t i = 0; i < holds.size(); i++) {
        Ref<Kit2dUIItem> each = holds[i].Lowest();
        while (each && each != &item && each->Object().IsBelow(item.Object()))
            std::exchange(each, each->parentUIItem)->Exit();
    }
}

Ref<Camera> Kit2dUIManager::GetUICameraForControl(const SceneObject& control) {
    for (const auto& each : Kit2dCamera::FromTheFront())
        if (each->ScreenCamera()->layerMask >> control.layer & 1) return each->ScreenCamera();
    PlatformLog::Error("Unable to find UI camera for " + control.name);
    return nullptr;
}

Ref<BoxCollider> Kit2dUIManager::ColliderAt(Vector2 pixel) {
    for (const auto& each : Kit2dCamera::FromTheFront()) {
        const Camera& camera = *each->ScreenCamera();
        if (camera.target || !camera.PixelRect().Contains(pixel)) continue;
        const Vector2 point = camera.ScreenToWorld(pixel).XY();
        BoxCollider* front = nullptr;
        float frontDepth = 0;
        for (BoxCollider* box : BoxCollider::All()) {
            if (!(camera.layerMask >> box->Object().layer & 1)) continue;
            const auto depth = box->DepthAt(point);
            if (!depth || (each->isGameCamera && !box->Object().Get<Kit2dUIItem>())) continue;
            // At the same depth, newer objects are drawn in front of older ones, and children in front of their
            // parents.
            const auto younger = [&] {
                if (front->Object().IsBelow(box->Object())) return false;
                return box->Object().IsBelow(front->Object()) || box->InstanceId() > front->InstanceId();
            };
            if (front && (std::fabs(*depth - frontDepth) < 1e-4f ? !younger() : *depth > frontDepth)) continue;
            front = box;
            frontDepth = *depth;
        }
        if (front) return front;
    }
    return nullptr;
}

Ref<Kit2dUIItem> Kit2dUIManager::ItemAt(Vector2 pixel) {
    const Ref<BoxCollider> box = ColliderAt(pixel);
    if (!box) return nullptr;
    if (const auto own = box->Object().Get<Kit2dUIItem>()) return own;
    const auto around = box->Object().GetInParents<Kit2dUIItem>(); // for dragging a list at a row that can't be tapped
    return around && around->registerPressFromChildren ? around : nullptr;
}
