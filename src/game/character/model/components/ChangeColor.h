#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

class Material;

/// Cycles the colour of its first child through twelve tints. Until it is first disabled two routines run, so it goes
/// twice as fast.
class ChangeColor : public Component {
public:
    Routine ChangeColorRoutine();

    void OnStart() override { StartRoutine(ChangeColorRoutine()); }
    void OnEnable() override { StartRoutine(ChangeColorRoutine()); }
    void OnDisable() override { StopAllRoutines(); }

private:
    std::shared_ptr<Material> changeTargetMaterial;
    Color currentColor;
    int counter = 0;
};
