#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

class Material;

/// Cycles the colour of its first child through twelve tints. At first, two routines run and the colours change twice
/// as fast, until the object is disabled for the first time.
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
