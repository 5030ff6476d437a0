#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <functional>
#include <vector>

class BoxCollider;
class Material;
class Kit2dSprite;
class Texture;

// Small components that templates put on scene objects.

class TransMonoBehaviour : public Component {
public:
    SceneObject& myTransform() const { return Object(); }
};

/// Keeps its object at the position of another one, plus an offset.
class FollowObject : public Component {
public:
    Ref<SceneObject> followTarget;
    Vector3 offset;
    void Init(Ref<SceneObject> target, Vector3 distance) {
        followTarget = target;
        offset = distance;
    }
    void NameFields(Fields& f) override;
    void OnFixedStep() override;
};

class RectArea : public Component {
public:
    Rect area;
    bool OverlapsThis(Rect rect) const; // with a negative width or height, a rectangle extends to the other side
    void NameFields(Fields& f) override;
};

/// Moves its object's mesh by this number of positions in the render queue.
class RenderQueue : public Component {
public:
    int renderQueue = 0;
    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFrame() override;

private:
    int defaultRenderQueue = 0;
};

/// Assigns render queues from a list to the materials of its object, and optionally of all objects below, one after the
/// other as far as the list goes. Can restore the old queues.
class SetRenderQueue : public Component {
public:
    std::vector<int> m_queues;
    bool setRenderQueue = false, setForChildren = false, resetToOriginal = false;
    void NameFields(Fields& f) override;
    void OnFixedStep() override;

private:
    void Apply();
    void Reset();
    std::vector<std::pair<int, std::weak_ptr<Material>>> list; // the materials with their original queues
};

/// For a sprite whose touch area was created from textures: destroys these textures together with it.
class CreateColliderFromTexture : public Component {
public:
    bool trimAlpha = false, flipped = false;
    Ref<Kit2dSprite> spriteComponent;
    Ref<BoxCollider> boxCollider;
    std::shared_ptr<Texture> CurrentTexture, CutTexture, TrimmedTexture;
    void NameFields(Fields& f) override;
    void OnDisable() override;
    void OnDestroy() override;
};

/// Calls a function when its object is destroyed.
class DestoryEventDispatcher : public Component {
public:
    std::function<void()> onDestory;
    void OnDestroy() override;
};

/// Destroys its object after a number of seconds.
class destroySelf : public Component {
public:
    float deadTime = 0;
    void NameFields(Fields& f) override;
    void OnWake() override;
};

// Markers without behaviour.
class BaseTimeStamp : public Component {};
class ClipObject : public Component {};
class CloseModel : public Component {};
