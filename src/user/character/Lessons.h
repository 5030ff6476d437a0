#pragma once
#include "engine/Signal.h"
#include "ground/core/NamedEnum.h"
#include "ground/core/PerHero.h"

/// The guides, each of which shows a feature once; also their places among the saved flags.
NAMED_ENUM(eGuideTutorial, int,
    Party, Friend, Achieve, PetBook, MonsterBook, ItemBook, Dungeon, PVP, Guild, DailyQuest, ItemUpgrade, ItemGrinding,
    PetUpgrade, PetEvolve, PetSuperLevelUp, BeautyShop, HotTime, Housing, HousingDetail, HousingDetailLayer,
    HousingDetailSkin, HousingUpgrade, FirstLevelLimitMainQuest, ItemInventory, Count,
)

/// What the player is being taught right now: much of the game gives way to it. The TutorialManager teaches him, and
/// alone changes it.
class Lessons {
public:
    static bool isPlayingTutorial() { return isPlayingMainTutorial() || isPlayingGuideTutorial(); }

    // The lessons of the first hour.

    static constexpr int Finished = 14; // the step past the end
    static int tutorialStep() { return step; }
    static bool isPlayingMainTutorial() { return step < Finished; }
    static bool isFieldSceneTutorial(); // it plays, in the field
    static bool isPrologTutorial();     // it plays, in the prologue's scene

    // The guides.

    static inline PerRun<Signal<>> OnStartGuideTutorial, OnFinishGuideTutorial;
    static bool isPlayingGuideTutorial() { return PlayingGuide() != eGuideTutorial::Count; }
    static eGuideTutorial PlayingGuide() { return playingGuide; }
    static bool DontDieTutorial() { return dontDie; } // closing all windows doesn't end the guide
    static bool isCanTalkNPCTuto();                   // an NPC may open its talk
    /// Talks and shows stand in front of the overlay.
    static bool isResetZPosition() { return isPlayingTutorial() && !DontDieTutorial(); }

protected:
    static inline PerAccount<int> step = Finished;
    static inline PerRun<eGuideTutorial> playingGuide{eGuideTutorial::Count};
    static inline PerHero<bool> dontDie = false;
};
