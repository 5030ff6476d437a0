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

/// Stays at another object's place, moved by an offset.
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
    bool OverlapsThis(Rect rect) const; // negative widths and heights extend to the other side
    void NameFields(Fields& f) override;
};

/// Moves what its object draws that many places in the render queue.
class RenderQueue : public Component {
public:
    int renderQueue = 0;
    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFrame() override;

private:
    int defaultRenderQueue = 0;
};

/// Gives the materials of its object, and of all below if asked, queues of their own, one after the other while there
/// are any; takes them back on request.
class SetRenderQueue : public Component {
public:
    std::vector<int> m_queues;
    bool setRenderQueue = false, setForChildren = false, resetToOriginal = false;
    void NameFields(Fields& f) override;
    void OnFixedStep() override;

private:
    void Apply();
    void Reset();
    std::vector<std::pair<int, std::weak_ptr<Material>>> list; // with the queues they had
};

/// The textures that a sprite's touch area was made from; they go with it.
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

/// Tells when its object is destroyed.
class DestoryEventDispatcher : public Component {
public:
    std::function<void()> onDestory;
    void OnDestroy() override;
};

/// Destroys its object after some seconds.
class destroySelf : public Component {
public:
    float deadTime = 0;
    void NameFields(Fields& f) override;
    void OnWake() override;
};

// Marks without a behaviour.
class BaseTimeStamp : public Component {};
class ClipObject : public Component {};
class CloseModel : public Component {};
