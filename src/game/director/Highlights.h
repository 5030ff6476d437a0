#pragma once
#include "game/director/Overlays.h"

#include <set>

/// Darkens the picture and lifts some things above the darkness, until Clear. Reset only takes the darkness away.
class BD_Highlight : public BD_Filters {
public:
    BD_Highlight(BattleDisplay& director, eBD_EffectType effectType)
        : BD_Filters(director, effectType, {0, 0, 0, 0.6f}) {}
    void Clear();

protected:
    /// The first time; only then is there something to remember for Clear.
    bool IsNew(const SceneObject& object) { return lifted.insert(object.InstanceId()).second; }
    std::vector<Action> undo; // of each change, in their order

private:
    std::set<int> lifted; // the objects' ids
};

class BD_Highlight3D : public BD_Highlight {
public:
    using BD_Highlight::BD_Highlight;
    /// The model draws over the darkness in a render queue above 3000.
    void Play(eOrvaneCameraType targetCameraType, Ref<SceneObject> model, int queue, const Action& action = {});
};

class BD_Highlight2D : public BD_Highlight {
public:
    enum class UITYPE : int { BattleField, ui };
    using BD_Highlight::BD_Highlight;
    void Init() override;
    void Play(UITYPE uiType, Ref<SceneObject> ui, const Action& action = {});
    /// Lifts nothing, but leaves a hole where the object is.
    void Play(UITYPE uiType, Ref<SceneObject> ui, float extraSpace, const Action& action = {});

private:
    Ref<ScreenFilter> bfSprite, edgeSprite;
};
