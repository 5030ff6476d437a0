/*
 * A singleton that other code asks whether a tutorial is running, and tells to start or reset one.
 * Guides are picked by an eGuideTutorial key, while the main tutorial is tracked by a step number.
 */
#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

// The values count up from 0 in this order, so Party is 0, ItemInventory is 23 and Count is 24,
// the number of guides. A new guide put before Count raises it by itself; one put in the middle
// shifts the values after it.
enum class eGuideTutorial : int {
    Party, Friend, Achieve, PetBook, MonsterBook, ItemBook, Dungeon, PVP, Guild, DailyQuest, ItemUpgrade, ItemGrinding,
    PetUpgrade, PetEvolve, PetSuperLevelUp, BeautyShop, HotTime, Housing, HousingDetail, HousingDetailLayer,
    HousingDetailSkin, HousingUpgrade, FirstLevelLimitMainQuest, ItemInventory, Count,
};

/// The guided first steps.
class TutorialManager : public SingletonGameObject<TutorialManager> {
public:
    void OnGuideTutorial(eGuideTutorial key, bool isForce) { PENDING("tutorials"); }
    bool isFieldSceneTutorial() const { return PENDING("tutorials", false); }
    int tutorialStep = 14; // of the main tutorial; 14 is past its end
    bool isPlayingTutorial() const { return PENDING("tutorials", false); }
    bool isPlayingMainTutorial() const { return PENDING("tutorials", false); }
    bool isPrologTutorial() const { return PENDING("tutorials", false); }
    void InitInGameTutorial() { PENDING("tutorials"); }
    void GuideTutorialInit() { PENDING("tutorials"); }
    void OnResetAppTutoSetting() { PENDING("tutorials"); }
    void OnResetAppGuideSetting() { PENDING("tutorials"); }
};
