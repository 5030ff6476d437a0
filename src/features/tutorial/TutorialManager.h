#pragma once
#include "engine/Pending.h"
#include "engine/Signal.h"
#include "ground/core/Singleton.h"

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
    bool isPlayingGuideTutorial() const { return PENDING("tutorials", false); }
    void OnGuideTutorial() { PENDING("tutorials"); } // starts one that is due
    Signal<> OnNewGuideTutorial, OnStartGuideTutorial, OnFinishGuideTutorial; // new: one has become due
    /// Whether the character's level allows that content; if not, a popup may say so.
    bool GetOpenContents(eGuideTutorial key, bool showPopup) { return PENDING("tutorials", true); }
    int GetOpenContentsLevel(eGuideTutorial key) const { return PENDING("tutorials", 0); }
    int tutorialStep = 14; // of the main tutorial; 14 is past its end
    bool isPlayingTutorial() const { return PENDING("tutorials", false); }
    bool isPlayingMainTutorial() const { return PENDING("tutorials", false); }
    bool isResetZPosition() const { return PENDING("tutorials", false); } // talks stand at the tutorial's depth
    bool isPrologTutorial() const { return PENDING("tutorials", false); }
    float GetMonsterSpawnPos(int monsterKey) const { return PENDING("tutorials", 0.f); }
    bool isCanTalkNPCTuto() const { return PENDING("tutorials", true); }
    std::shared_ptr<class DCharQuest> FirstMainQuest; // held back until the main tutorial ends
    /// One of its quests is handed in; it answers with the one that follows.
    Signal<const std::shared_ptr<DCharQuest>&, std::function<void(const std::shared_ptr<DCharQuest>&)>>
        OnPressQuestComplete;
    /// True if the main tutorial refuses the event.
    bool BlockEvent(const struct MAPEVENT& mapEvent) { return PENDING("tutorials", false); }
    void InitInGameTutorial() { PENDING("tutorials"); }
    void GuideTutorialInit() { PENDING("tutorials"); }
    void OnResetAppTutoSetting() { PENDING("tutorials"); }
    void OnResetAppGuideSetting() { PENDING("tutorials"); }
};
