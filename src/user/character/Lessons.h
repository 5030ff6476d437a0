#pragma once
#include "engine/Signal.h"
#include "ground/core/NamedEnum.h"
#include "ground/core/PerHero.h"

/// The guides, each of which introduces a feature once. The values are also their positions in the saved flags.
NAMED_ENUM(eGuideTutorial, int,
    Party, Friend, Achieve, PetBook, MonsterBook, ItemBook, Dungeon, PVP, Guild, DailyQuest, ItemUpgrade, ItemGrinding,
    PetUpgrade, PetEvolve, PetSuperLevelUp, BeautyShop, HotTime, Housing, HousingDetail, HousingDetailLayer,
    HousingDetailSkin, HousingUpgrade, FirstLevelLimitMainQuest, ItemInventory, Count,
)

/// What the tutorial is teaching the player at the moment. Many parts of the game behave differently during it. Only
/// the TutorialManager changes this.
class Lessons {
public:
    static bool isPlayingTutorial() { return isPlayingMainTutorial() || isPlayingGuideTutorial(); }

    // The main tutorial, in the first hour.

    static constexpr int Finished = 14; // the step after the last one
    static int tutorialStep() { return step; }
    static bool isPlayingMainTutorial() { return step < Finished; }
    static bool isFieldSceneTutorial(); // the main tutorial is running, in the field
    static bool isPrologTutorial();     // the main tutorial is running, in the prologue

    // The guides.

    static inline PerRun<Signal<>> OnStartGuideTutorial, OnFinishGuideTutorial;
    static bool isPlayingGuideTutorial() { return PlayingGuide() != eGuideTutorial::Count; }
    static eGuideTutorial PlayingGuide() { return playingGuide; }
    static bool DontDieTutorial() { return dontDie; } // the current guide doesn't end when all windows are closed
    static bool isCanTalkNPCTuto();                   // the player may talk to an NPC
    /// Whether conversations and cutscenes are in front of the tutorial's overlay.
    static bool isResetZPosition() { return isPlayingTutorial() && !DontDieTutorial(); }

protected:
    static inline PerAccount<int> step = Finished;
    static inline PerRun<eGuideTutorial> playingGuide{eGuideTutorial::Count};
    static inline PerHero<bool> dontDie = false;
};
