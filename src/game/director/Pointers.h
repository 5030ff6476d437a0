#pragma once
#include "engine/Component.h"
#include "game/director/BD_Effect.h"

#include <vector>

class FadeColor;
class Kit2dSprite;
class TweensScale;

/// A pool of pointers. Each follows its target until that is gone or `destroyOn` holds; Reset destroys them all.
class BD_Pointers : public BD_Effect {
public:
    using Condition = std::function<bool()>;
    struct PointerObjInstance {
        Ref<SceneObject> obj, target;
        Ref<Kit2dSprite> sprite;
        Ref<TweensScale> tweenScale;
        Ref<FadeColor> fadeColor;
        Vector3 offset;
        int InstanceID = -1; // each use has its own

        bool IsUsing() const { return InstanceID != -1; }
        void Dispose();
    };
    using Pointer = std::shared_ptr<PointerObjInstance>;

    using BD_Effect::BD_Effect;
    const std::vector<Pointer>& Pool() const { return pointerList; }

protected:
    Pointer GetPointerobj(eOrvaneCameraType cameraType, eScreenPointerType spriteType, Ref<SceneObject> target,
                          Vector3 offset);
    /// `place` is given the point in the field, at once and then in each frame.
    void StartToUse(const Pointer& pointer, Condition destroyOn, std::function<void(Vector3)> place);

private:
    Pointer CreatePointerObj(eOrvaneCameraType cameraType);
    static Routine DisposeRoutine(Pointer pointer, Condition destroyOn, std::function<void(Vector3)> place);
    void ResetValue() override;
    std::vector<Pointer> pointerList;
    int NextInstanceID = 0;
};

/// Pointers at the screen's edge slide past it, above or below, while it shows.
class ClearOfPointers : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
};

/// Keeps a pointer at the screen's edge while its target is out of sight.
class BD_OffScreenPointer : public BD_Pointers {
public:
    /// Ends the pointer that it was made for, and no later use of it.
    struct PointerObjDisposer {
        Pointer instance;
        int instanceID = -1;
        void Dispose();
    };
    using BD_Pointers::BD_Pointers;
    /// posMargin is the distance from the edge, in hundreds of world units.
    PointerObjDisposer Play(eScreenPointerType spriteType, ePointerAnimation animType, Ref<SceneObject> targetTrans,
                            Vector3 offset, Condition destroyOn, bool putOnInputUI, bool updateRot, float posMargin);

private:
    void UpdatePointTrans(SceneObject& pointer, Vector3 target, bool updateRot, float posMargin) const;
};

/// Hangs a pointer over something in the field.
class BD_OnScreenPointer : public BD_Pointers {
public:
    using BD_Pointers::BD_Pointers;
    /// Nothing without a type or a target; without a condition it is only prepared.
    Pointer Play(eScreenPointerType spriteType, ePointerDirection dir, Ref<SceneObject> targetTrans, Vector3 offset,
                 Condition destroyOn);
};
