#include "game/director/Pointers.h"

#include "engine/PerRun.h"
#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/Resources.h"
#include "engine/Template.h"
#include "engine/draw/Camera.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/director/BattleDisplay.h"
#include "game/hub/Channel.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/widgets/effects/LoopingEffects.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(ClearOfPointers);

void BD_Pointers::PointerObjInstance::Dispose() {
    InstanceID = -1;
    target = nullptr;
    if (obj) obj->SetActive(false);
}

BD_Pointers::Pointer BD_Pointers::CreatePointerObj(eOrvaneCameraType cameraType) {
    auto original = BundleTemplate("PointerFX");
    if (!original) original = Resources::Load<SceneObject>(Constants::fx_pointer_string);
    const auto made = std::make_shared<PointerObjInstance>();
    made->obj = Instantiate(original, &director.CameraOf(cameraType).camera->Object());
    made->obj->SetLayerOfTree(BattleDisplay::LayerOf(cameraType));
    const auto picture = made->obj->Child(0);
    made->sprite = picture->Get<Kit2dSprite>();

    made->tweenScale = picture->Add<TweensScale>();
    TweensScale& pulse = *made->tweenScale;
    pulse.targetMaxScale = {1.1f, 1.1f, 1.1f};
    pulse.waitTimeAfterScaleUp = pulse.waitTimeAfterScaleDown = 0.05f;
    pulse.tweenScaleDurationTime = INFINITY;
    const bool inField = cameraType == eOrvaneCameraType::MAIN;
    pulse.scaleUpAnimCurve = inField ? director.logarithmicCurve : director.linearCurve;
    pulse.scaleDownAnimCurve = inField ? director.exponentialCurve : director.linearCurve;

    made->fadeColor = picture->Add<FadeColor>();
    FadeColor& blink = *made->fadeColor;
    blink.SetEnabled(false);
    blink.strobeDuration = 0.5f;
    blink.fadeColor.keys = {{0, {1, 1, 1, 1}}, {1, {1, 1, 1, 0}}};
    made->obj->SetActive(false);
    return made;
}

BD_Pointers::Pointer BD_Pointers::GetPointerobj(eOrvaneCameraType cameraType, eScreenPointerType spriteType,
                                                Ref<SceneObject> target, Vector3 offset) {
    const auto free = std::ranges::find_if(pointerList, [](const Pointer& each) { return !each->IsUsing(); });
    const Pointer pointer = free != pointerList.end() ? *free : pointerList.emplace_back(CreatePointerObj(cameraType));
    pointer->target = target;
    pointer->offset = offset;
    pointer->sprite->SetSprite(static_cast<int>(spriteType));
    return pointer;
}

void BD_Pointers::StartToUse(const Pointer& pointer, Condition destroyOn, std::function<void(Vector3)> place) {
    pointer->InstanceID = NextInstanceID++;
    pointer->obj->SetActive(true);
    director.StartRoutine(DisposeRoutine(pointer, std::move(destroyOn), std::move(place)));
}

Routine BD_Pointers::DisposeRoutine(Pointer pointer, Condition destroyOn, std::function<void(Vector3)> place) {
    for (const int use = pointer->InstanceID; pointer->InstanceID == use;) {
        if (!pointer->obj || !pointer->target || (destroyOn && destroyOn())) co_return pointer->Dispose();
        place(pointer->target->Position() + pointer->offset);
        co_yield nullptr;
    }
}

void BD_Pointers::ResetValue() {
    for (const Pointer& each : std::exchange(pointerList, {})) DestroyNow(each->obj);
}

// At the screen's edge.

void BD_OffScreenPointer::PointerObjDisposer::Dispose() {
    if (const Pointer held = std::exchange(instance, nullptr); held && held->InstanceID == instanceID) held->Dispose();
}

BD_OffScreenPointer::PointerObjDisposer
BD_OffScreenPointer::Play(eScreenPointerType spriteType, ePointerAnimation animType, Ref<SceneObject> targetTrans,
                          Vector3 offset, Condition destroyOn, bool putOnInputUI, bool updateRot, float posMargin) {
    const Pointer pointer = GetPointerobj(eOrvaneCameraType::UI, spriteType, targetTrans, offset);
    pointer->sprite->Object().SetLocalPosition({0, 0, putOnInputUI ? 0.f : 100.f});
    pointer->tweenScale->SetEnabled(animType == ePointerAnimation::TWEEN_SCALE);
    pointer->fadeColor->SetEnabled(animType == ePointerAnimation::BLINK);
    StartToUse(pointer, std::move(destroyOn),
               [=, this, obj = pointer->obj](Vector3 target) { UpdatePointTrans(*obj, target, updateRot, posMargin); });
    return {pointer->IsUsing() ? pointer : nullptr, pointer->InstanceID};
}

static PerRun<std::vector<const ClearOfPointers*>> keptFree;

void ClearOfPointers::OnEnable() { keptFree->push_back(this); }
void ClearOfPointers::OnDisable() { std::erase(*keptFree, this); }

/// Returns a height at which the pointer covers none of the protected objects: below them, or above if the target is
/// higher.
static float PastWhatIsKept(Vector2 at) {
    constexpr float reach = 28 / PixelsPerUnit;
    for (const ClearOfPointers* each : *keptFree) {
        const Rect kept = Placed(RoomOf(each->Object()), each->Object().Matrix());
        if (at.x + reach < kept.x || at.x - reach > kept.Right()) continue;
        const float above = kept.Top() + reach, below = kept.y - reach;
        if (at.y < above && at.y > below) at.y = at.y > kept.Top() ? above : below;
    }
    return at.y;
}

/// Whether a pointer would be among the buttons. In portrait, these are in the upper and lower part of the right edge.
static bool IsAmongButtons(const Rect& screen, float y, float scale) {
    constexpr float above = 570 / PixelsPerUnit, below = 380 / PixelsPerUnit;
    return y > screen.Top() - above * scale || y < screen.y + below * scale;
}

static Vector2 FractionOf(const Rect& r, Vector2 at) { return {(at.x - r.x) / r.width, (at.y - r.y) / r.height}; }
static Vector2 PointOf(const Rect& r, Vector2 part) { return {r.x + part.x * r.width, r.y + part.y * r.height}; }

void BD_OffScreenPointer::UpdatePointTrans(SceneObject& pointer, Vector3 target, bool updateRot,
                                           float posMargin) const {
    const Camera& field = *director.mainCam.camera->ScreenCamera();
    const Vector2 seenAt = FractionOf(field.PixelRect(), field.WorldToScreen(target));
    const bool loading = OwnChannel().isWaitingMapLoad;
    const auto hud = BattleFieldUI::Instance();
    // the HUD is hidden by a talk or window
    const bool isCovered = hud && hud->containerInst && !hud->containerInst->ActiveSelf();
    const bool shows = !loading && !isCovered && !Rect{0, 0, 1, 1}.Contains(seenAt);
    pointer.SetActive(shows);
    if (!shows) return;

    const Kit2dCamera& ui = *director.mainUICamera();
    const Rect game = ui.GameScreenExtents();
    const Vector2 wanted = PointOf(game, seenAt);
    Rect room = Overlap(game, ui.UISafeAreaExtents());
    constexpr float buttons = 120 / PixelsPerUnit, controls = 110 / PixelsPerUnit;
    if (!ui.ShowsPortrait()) {
        room.y += controls; // the lower edge is full of controls
        room.height -= controls;
    } else if (const float scale = ui.TabletShare(); IsAmongButtons(room, wanted.y, scale)) {
        room.width -= buttons * scale;
    }
    const float margin = posMargin * 100;
    const Vector2 at{std::min(std::max(wanted.x, room.x + margin), room.Right() - margin),
                     std::min(std::max(wanted.y, room.y + margin), room.Top() - margin)};
    const Vector2 world = at + ui.Object().Position().XY();
    pointer.SetPosition({world.x, PastWhatIsKept(world), 0});

    const Vector3 way = target - field.ScreenToWorld(PointOf(field.PixelRect(), FractionOf(game, at)));
    pointer.SetLocalRotation(Quaternion::Euler(0, 0, updateRot ? std::atan2(way.y, way.x) * 57.29578f + 90 : 0));
}

// In the field.

BD_Pointers::Pointer BD_OnScreenPointer::Play(eScreenPointerType spriteType, ePointerDirection dir,
                                              Ref<SceneObject> targetTrans, Vector3 offset, Condition destroyOn) {
    if (spriteType == eScreenPointerType::NONE || !targetTrans) return nullptr;
    const Pointer pointer = GetPointerobj(eOrvaneCameraType::MAIN, spriteType, targetTrans, offset);
    pointer->obj->SetRotation(Quaternion::Euler(0, 0, static_cast<float>(dir)));
    pointer->sprite->SetScale({0.08f, 0.08f, 0.08f});
    pointer->tweenScale->SetEnabled(true);
    if (destroyOn)
        StartToUse(pointer, std::move(destroyOn), [obj = pointer->obj](Vector3 at) { obj->SetPosition(at); });
    return pointer;
}
