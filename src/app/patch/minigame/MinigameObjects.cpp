#include "app/patch/minigame/MinigameObjects.h"

#include "app/patch/minigame/MinigameEvent.h"
#include "app/patch/minigame/NewCameraController.h"
#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Rects.h"
#include "engine/sprites/Kit2dSprite.h"

using namespace MinigameEvent;

COMPONENT(MinigameStar);
COMPONENT(MinigameObjectMover);
COMPONENT(MinigameBG);
COMPONENT(MinigamePuff);

void MinigameObject::OnEnable() { OnPlayerMove.AddListener(this, &MinigameObject::SavePlayerPos); }
void MinigameObject::OnDisable() { OnPlayerMove.RemoveListener(this, &MinigameObject::SavePlayerPos); }
void MinigameObject::OnFrame() {
    CheckCollision(playerPos);
    OnUpdate();
}

void MinigameObject::CheckCollision(Vector3 position) {
    constexpr Vector2 checkMin{-0.4f, -0.2f}, checkMax{0.4f, 1.35f};
    const bool was = isColliding;
    isColliding = RectBetween(position.XY() + checkMin, position.XY() + checkMax).Contains(Object().Position().XY());
    if (isColliding && !was) OnPlayerEnter();
}

void MinigameStar::NameFields(Fields& f) {
    f("idleEffect", idleEffect);
    f("eatenEffect", eatenEffect);
}

void MinigameStar::OnPlayerEnter() {
    if (isEaten) return;
    isEaten = true;
    idleEffect->SetActive(false);
    eatenEffect->SetActive(true);
    OnPlayerEatStar.Invoke(stage, childID, 1);
}

void MinigameStar::OnUpdate() {
    if (!isEaten) return;
    hideTimer -= Clock::DeltaTime();
    if (hideTimer < 0) Object().SetActive(false);
}

void MinigameObjectMover::NameFields(Fields& f) {
    f("objectToMove", objectToMove);
    f("pathObjects", pathObjects);
    f("speed", speed);
}

void MinigameObjectMover::OnFrame() {
    if (pathObjects.empty() || !objectToMove->ActiveSelf()) return;
    const auto segment = [this] { return (Corner(curIndex + 1) - Corner(curIndex)).XY(); };
    curMovementOnLine += speed * Clock::DeltaTime();
    if (curMovementOnLine > segment().Length()) {
        curIndex = (curIndex + 1) % pathObjects.size();
        curMovementOnLine = 0;
    }
    const Vector2 done = curMovementOnLine > 0 ? segment() * (curMovementOnLine / segment().Length()) : Vector2{};
    objectToMove->SetLocalPosition(Corner(curIndex) + Vector3{done.x, done.y, 0});
}

void MinigameBG::NameFields(Fields& f) {
    f("width", width);
    f("height", height);
}

void MinigameBG::OnLateFrame() {
    if (!camController) return;
    const Vector2 view = SizeOf(camController->Extent()), camera = camController->Object().Position().XY();
    const auto along = [](float inField, float field, float own, float seen) {
        const float part = field > seen ? std::clamp((inField - seen / 2) / (field - seen), 0.f, 1.f) : 0.5f;
        return seen / 2 + part * (own - seen);
    };
    const Vector3 under = Object().Matrix().Point(
        {along(camera.x - mapBoundary.x, mapBoundary.width, width, view.x),
         along(camera.y - mapBoundary.y, mapBoundary.height, height, view.y) - height, 0});
    Object().SetPosition(Object().Position() + Vector3{camera.x - under.x, camera.y - under.y, 0});
}

void MinigamePuff::NameFields(Fields& f) {
    f("seconds", seconds);
    f("trail", trail);
}

void MinigamePuff::OnEnable() {
    place = Object().Parent() ? Object().Parent()->Position() : Object().Position();
    age = trail ? seconds : 0;
}

void MinigamePuff::OnLateFrame() {
    age += Clock::DeltaTime();
    if (const auto parent = Object().Parent(); trail && parent && age >= seconds) {
        if (parent->Position() != place) age = 0;
        place = parent->Position();
    }
    const float part = std::min(age / seconds, 1.f), size = 0.5f + std::sqrt(part);
    Object().SetPosition(place);
    Object().SetLocalScale({size, size, 1});
    for (int i = 0; i < Object().ChildCount(); i++) Object().Child(i)->Get<Kit2dSprite>()->SetAlpha(1 - part);
}
