#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// A popup of steps that follow each other.
class StepPopup : public OrvaneUIPopup {
public:
    void NameFields(Fields& f) override;

protected:
    void GoToStep(int step); // the first is 0; beyond the last it closes
    void MoveNextStep() { GoToStep(curIdx + 1); }
    int curIdx = 0;

private:
    std::vector<Ref<SceneObject>> steps;
};
