#pragma once
#include "engine/SceneObject.h"

class NewCameraController;

/// An object of a stage that the character can touch.
class MinigameObject : public Component {
public:
    void SavePlayerPos(Vector3 position) { playerPos = position; }
    void CheckCollision(Vector3 position);

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

protected:
    virtual void OnUpdate() {}
    virtual void OnPlayerEnter() {}
    Vector3 playerPos;

private:
    bool isColliding = false;
};

class MinigameStar : public MinigameObject {
public:
    int stage = 0, childID = 0;
    void NameFields(Fields& f) override;

private:
    void OnUpdate() override;
    void OnPlayerEnter() override;
    Ref<SceneObject> idleEffect, eatenEffect;
    bool isEaten = false;
    float hideTimer = 2;
};

/// Moves an object along a closed path. Its corners are the object's siblings.
class MinigameObjectMover : public Component {
public:
    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    Vector3 Corner(size_t index) const { return pathObjects[index % pathObjects.size()]->LocalPosition(); }
    Ref<SceneObject> objectToMove;
    std::vector<Ref<SceneObject>> pathObjects;
    float speed = 0, curMovementOnLine = 0;
    size_t curIndex = 0;
};

/// A background that extends right and down from its origin. It scrolls exactly from one end to the other while the
/// camera crosses the field.
class MinigameBG : public Component {
public:
    void Init(Ref<NewCameraController> camera, Rect map) {
        camController = camera;
        mapBoundary = map;
    }
    void NameFields(Fields& f) override;
    void OnLateFrame() override;

private:
    float width = 0, height = 0;
    Ref<NewCameraController> camController;
    Rect mapBoundary;
};

/// Sprites that spread and fade out at the position where they were enabled. With `trail`, they start again whenever
/// their parent has moved.
class MinigamePuff : public Component {
public:
    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnLateFrame() override;

private:
    float seconds = 0.4f, age = 0;
    bool trail = false;
    Vector3 place;
};
