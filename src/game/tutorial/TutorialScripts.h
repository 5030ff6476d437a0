#pragma once
#include "game/tutorial/TutorialStepController.h"
#include "ground/core/FromAbove.h"

#include <memory>

enum class PrologStep : int;
enum class eGuideTutorial : int;
enum class eTutorialStep : int;

// The scripts stand in features/tutorial, as they know each window that they lead through.

/// The lessons of the first hour.
class MainTutorialScript : public TutorialStepController {
public:
    virtual void Play(eTutorialStep step) = 0;
    virtual void Play(PrologStep step, Action afterTalk) = 0; // that talk alone
    bool canPortalMove = false;                               // the player may use portals and talk to anyone
};

/// Those that show a feature once.
class GuideTutorialScript : public TutorialStepController {
public:
    virtual void Play(eGuideTutorial step) = 0;
};

inline constinit FromAbove<std::unique_ptr<MainTutorialScript>()> MakeMainTutorialScript;
inline constinit FromAbove<std::unique_ptr<GuideTutorialScript>()> MakeGuideTutorialScript;
