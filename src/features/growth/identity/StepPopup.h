#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// A popup with several steps, one after another.
class StepPopup : public OrvaneUIPopup {
public:
    void NameFields(Fields& f) override;

protected:
    void GoToStep(int step); // steps count from 0; closes after the last one
    void MoveNextStep() { GoToStep(curIdx + 1); }
    int curIdx = 0;

private:
    std::vector<Ref<SceneObject>> steps;
};
