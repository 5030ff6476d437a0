#pragma once
#include "game/director/Overlays.h"

#include <set>

/// Darkens the screen, but draws the highlighted objects in front of the darkness, until Clear is called. Reset only
/// removes the darkness.
class BD_Highlight : public BD_Filters {
public:
    BD_Highlight(BattleDisplay& director, eBD_EffectType effectType)
        : BD_Filters(director, effectType, {0, 0, 0, 0.6f}) {}
    void Clear();

protected:
    /// True when an object is highlighted for the first time. Only then must its original state be stored for Clear.
    bool IsNew(const SceneObject& object) { return lifted.insert(object.InstanceId()).second; }
    std::vector<Action> undo; // one function for each change, in order

private:
    std::set<int> lifted; // instance ids of the highlighted objects
};

class BD_Highlight3D : public BD_Highlight {
public:
    using BD_Highlight::BD_Highlight;
    /// Use a render queue above 3000, so that the model is drawn over the darkness.
    void Play(eOrvaneCameraType targetCameraType, Ref<SceneObject> model, int queue, const Action& action = {});
};

class BD_Highlight2D : public BD_Highlight {
public:
    enum class UITYPE : int { BattleField, ui };
    using BD_Highlight::BD_Highlight;
    void Init() override;
    void Play(UITYPE uiType, Ref<SceneObject> ui, const Action& action = {});
    /// Leaves a hole in the darkness at the object, instead of moving the object to the front.
    void Play(UITYPE uiType, Ref<SceneObject> ui, float extraSpace, const Action& action = {});

private:
    Ref<ScreenFilter> bfSprite, edgeSprite;
};
