#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

/// The guided first steps.
class TutorialManager : public SingletonGameObject<TutorialManager> {
public:
    bool isPlayingTutorial() const { return PENDING("tutorials", false); }
    bool isPlayingMainTutorial() const { return PENDING("tutorials", false); }
    bool isPrologTutorial() const { return PENDING("tutorials", false); }
};
