#pragma once
#include "engine/Pending.h"
#include "features/tutorial/TutorialManager.h"
#include "features/tutorial/engine/TutorialStepController.h"

/// The scripts of the guides.
class GuideTutorialStepController : public TutorialStepController {
public:
    void Play(eGuideTutorial step) { PENDING("the guides"); }
    void AddEndStep(bool clear) override { PENDING("the guides"); }
    std::string ToString() const override { return "Guide"; }
};
