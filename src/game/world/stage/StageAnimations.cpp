#include "game/world/stage/StageAnimations.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Numbers.h"
#include "engine/Tween.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(RotateAnimation);
COMPONENT(TiledSpriteMovingAnimation);

static void RepeatForEver(Tween tween) { tween.SetEase(Ease::Linear).SetLoops(Tween::Endless); }

void BGAnimationPerspective::Init(Ref<StageMapCamera> camera, Vector3 basePosition) {
    gameCamera = camera;
    preCameraPosition = basePosition;
}

void BGAnimationPerspective::OnFixedStep() {
    if (!gameCamera) return;
    const Vector3 camera = gameCamera->Object().LocalPosition(), moved = preCameraPosition - camera;
    if (moved.Length() < 0.00001f) return;
    const Vector3 to = Object().LocalPosition() + Scale(moved, moveDX);
    Object().SetLocalPosition(Vector3(Round(to.x, 4), Round(to.y, 4), Object().LocalPosition().z));
    preCameraPosition = camera;
}

void BGMoveAnimation::SetConfig(float flowDX, float flowDY, Bounds tile) {
    const auto sign = [](float flow) { return static_cast<float>((flow > 0) - (flow < 0)); };
    const Vector3 way{-sign(flowDX) * tile.Size().x, sign(flowDY) * tile.Size().y, 0};
    for (const float flow : {flowDX, flowDY})
        if (flow != 0) RepeatForEver(Tweens::MoveBy(&Object(), way, std::abs(flow)));
}

void BGSync::Init(float screenExtentY, Ref<StageMapCamera> camera) {
    baseScreenExtentY = screenExtentY;
    stageMapCam = camera;
}

void BGSync::OnLateFrame() {
    if (!stageMapCam) return;
    const bool upright = ScreenWrapper::CurScreenMode() == ScreenWrapper::ScreenMode::Portrait;
    const float scale = stageMapCam->tkCamera->ScreenExtents().height / (baseScreenExtentY * (upright ? 1.1f : 1));
    const Vector3 shift = stageMapCam->Object().Position() * (1 - scale);
    const Vector3 place{shift.x, shift.y, Object().LocalPosition().z}; // keeps z, so that a foreground stays in front
    if (place == Object().LocalPosition() && scale == Object().LocalScale().x) return;
    Object().SetLocalScale({scale, scale, 1});
    Object().SetLocalPosition(place);
}

void RotateAnimation::NameFields(Fields& f) {
    f("speedRotate", speedRotate);
    f("speedScale", speedScale);
}

void RotateAnimation::OnStart() { RepeatForEver(Tweens::RotateBy(&Object(), {0, 0, 720}, speedRotate * 100)); }

void TiledSpriteMovingAnimation::NameFields(Fields& f) {
    f("tiledSprite", tiledSprite);
    f("xVel", xVel);
}

void TiledSpriteMovingAnimation::OnStart() {
    spriteWidth = tiledSprite->GetBounds().Size().x;
    originX = xVel > 0 ? -spriteWidth : 0;
    SetX(originX);
}

void TiledSpriteMovingAnimation::OnFrame() {
    const float direction = xVel < 0 ? -1 : 1;
    float gone = direction * (xVel * Clock::DeltaTime() + Object().LocalPosition().x - originX);
    if (gone > spriteWidth) gone -= spriteWidth;
    SetX(originX + direction * gone);
}

void TiledSpriteMovingAnimation::SetX(float x) {
    const Vector3 at = Object().LocalPosition();
    Object().SetLocalPosition({x, at.y, at.z});
}
