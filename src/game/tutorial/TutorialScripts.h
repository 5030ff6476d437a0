#pragma once
#include "game/tutorial/TutorialStepController.h"
#include "ground/core/Hook.h"

#include <memory>

enum class PrologStep : int;
enum class eGuideTutorial : int;
enum class eTutorialStep : int;

// The scripts themselves are in features/tutorial, because they use the windows that they explain.

/// The scripts of the main tutorial.
class MainTutorialScript : public TutorialStepController {
public:
    virtual void Play(eTutorialStep step) = 0;
    virtual void Play(PrologStep step, Action afterTalk) = 0; // plays this talk without the rest of the lesson
    bool canPortalMove = false;                               // whether the player can use portals and talk to anyone
};

/// The scripts of the guide tutorials.
class GuideTutorialScript : public TutorialStepController {
public:
    virtual void Play(eGuideTutorial step) = 0;
};

inline constinit Hook<std::unique_ptr<MainTutorialScript>()> MakeMainTutorialScript;
inline constinit Hook<std::unique_ptr<GuideTutorialScript>()> MakeGuideTutorialScript;
