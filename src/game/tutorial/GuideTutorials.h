#pragma once
#include "engine/Signal.h"
#include "ground/core/PerHero.h"

class DCharQuest;
class GuideTutorialScript;
class TutorialManager;
struct GuideTutorialData;

/// The guides, each of which shows a feature once; also their places among the saved flags.
enum class eGuideTutorial : int {
    Party, Friend, Achieve, PetBook, MonsterBook, ItemBook, Dungeon, PVP, Guild, DailyQuest, ItemUpgrade, ItemGrinding,
    PetUpgrade, PetEvolve, PetSuperLevelUp, BeautyShop, HotTime, Housing, HousingDetail, HousingDetailLayer,
    HousingDetailSkin, HousingUpgrade, FirstLevelLimitMainQuest, ItemInventory, Count,
};

/// Which guides each character has seen, and when one begins. The flags lie on the device; what a guide does stands in
/// scripts/guide. Use it through Tutorial().
class GuideTutorials {
public:
    Signal<> OnNewGuideTutorial, OnStartGuideTutorial, OnFinishGuideTutorial; // new: one has become due

    void OnGuideTutorial(eGuideTutorial key, bool isForce); // its window has opened
    void OnCloseLevelUpNotice();
    void LoadGuideTutorial(); // at each join, before anybody asks what this hero has seen
    void GuideTutorialInit(); // as its play begins
    void CheckGuideTutoSkip();
    void FinishGuideTutorial(bool normality, bool clear); // normality: it was played to its end
    void OnResetAppGuideSetting();
    void ClearEventButton(); // what a step has put on the overlay

    bool isPlayingGuideTutorial() const { return typeOfPlayingGuideTuto != eGuideTutorial::Count; }
    eGuideTutorial PlayingGuide() const { return typeOfPlayingGuideTuto; }
    bool isCanTalkNPCTuto() const;                            // an NPC may open its talk
    bool DontDieTutorial() const { return _dontDieTutorial; } // closing all windows doesn't end the guide
    void SetDontDieTutorial(bool value);
    static bool IsIgnoreGuide(); // there are none in this edition

    bool IsDone(eGuideTutorial key) const { return (doneGuides >> static_cast<int>(key)) & 1; }
    bool GetGuideTutoStepProcess(int tuto) const; // the same, for any number
    void ForceGuideTutoSetting(int tuto, bool active);

protected:
    explicit GuideTutorials(TutorialManager& manager);
    ~GuideTutorials();

private:
    static bool IsSafeHere();
    void PlayGuideTutorial(const GuideTutorialData* guide, bool isForce);
    void SetGuideTutoFlag(eGuideTutorial type);
    void ResetGuideTutorial();
    void SaveGuideTutorial() const;
    void OpenNewContents(eGuideTutorial key);
    void OnAcceptQuest(const std::shared_ptr<DCharQuest>& accepted);
    void OnLevelUp();
    void CheckForceGuideTutorial();

    TutorialManager& manager; // of which this is a part; it owns the handlers
    std::unique_ptr<GuideTutorialScript> guideScript;
    int waitsForSafety = 0; // the number of the handler
    eGuideTutorial typeOfPlayingGuideTuto = eGuideTutorial::Count;
    PerHero<unsigned> doneGuides = 0; // a bit for each guide
    PerHero<int> toldLevel;           // up to it the player has been told what opens
    PerHero<bool> _dontDieTutorial = false;
};
