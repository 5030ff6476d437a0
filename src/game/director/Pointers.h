#pragma once
#include "engine/Component.h"
#include "game/director/BD_Effect.h"

#include <vector>

class FadeColor;
class Kit2dSprite;
class TweensScale;

/// A pool of pointers. Each follows its target until the target is gone or `destroyOn` returns true. Reset removes all
/// pointers.
class BD_Pointers : public BD_Effect {
public:
    using Condition = std::function<bool()>;
    struct PointerObjInstance {
        Ref<SceneObject> obj, target;
        Ref<Kit2dSprite> sprite;
        Ref<TweensScale> tweenScale;
        Ref<FadeColor> fadeColor;
        Vector3 offset;
        int InstanceID = -1; // each use of the pointer has a new id

        bool IsUsing() const { return InstanceID != -1; }
        void Dispose();
    };
    using Pointer = std::shared_ptr<PointerObjInstance>;

    using BD_Effect::BD_Effect;
    const std::vector<Pointer>& Pool() const { return pointerList; }

protected:
    Pointer GetPointerobj(eOrvaneCameraType cameraType, eScreenPointerType spriteType, Ref<SceneObject> target,
                          Vector3 offset);
    /// Calls `place` with the target's position in the field, now and in each frame.
    void StartToUse(const Pointer& pointer, Condition destroyOn, std::function<void(Vector3)> place);

private:
    Pointer CreatePointerObj(eOrvaneCameraType cameraType);
    static Routine DisposeRoutine(Pointer pointer, Condition destroyOn, std::function<void(Vector3)> place);
    void ResetValue() override;
    std::vector<Pointer> pointerList;
    int NextInstanceID = 0;
};

/// While this object is visible, pointers at the screen's edge move above or below it.
class ClearOfPointers : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
};

/// Shows a pointer at the screen's edge while its target is off screen.
class BD_OffScreenPointer : public BD_Pointers {
public:
    /// Removes the pointer, unless the pool has reused it for something else.
    struct PointerObjDisposer {
        Pointer instance;
        int instanceID = -1;
        void Dispose();
    };
    using BD_Pointers::BD_Pointers;
    /// posMargin: distance from the screen's edge; 1 is a hundred world units.
    PointerObjDisposer Play(eScreenPointerType spriteType, ePointerAnimation animType, Ref<SceneObject> targetTrans,
                            Vector3 offset, Condition destroyOn, bool putOnInputUI, bool updateRot, float posMargin);

private:
    void UpdatePointTrans(SceneObject& pointer, Vector3 target, bool updateRot, float posMargin) const;
};

/// Shows a pointer above an object in the field.
class BD_OnScreenPointer : public BD_Pointers {
public:
    using BD_Pointers::BD_Pointers;
    /// Returns null if the type or the target is missing. If `destroyOn` is null, the caller must show and place the
    /// pointer.
    Pointer Play(eScreenPointerType spriteType, ePointerDirection dir, Ref<SceneObject> targetTrans, Vector3 offset,
                 Condition destroyOn);
};
