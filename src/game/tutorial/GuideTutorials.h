#pragma once
#include "engine/Signal.h"
#include "ground/core/PerHero.h"
#include "ground/core/config/ContentsInfo.h"
#include "user/character/Lessons.h"

class DCharQuest;
class GuideTutorialScript;
class TutorialManager;
struct GuideTutorialData;

/// Stores which guide tutorials each hero has finished (on the device), and decides when a new one starts. Their
/// scripts are in scripts/guide. Use this class through Tutorial().
class GuideTutorials : public Lessons {
public:
    Signal<> OnNewGuideTutorial; // a new guide is available

    // passes the features that the hero's new level has unlocked
    Signal<const std::vector<ContentsInfo::Data>&> OnContentsOpen;

    void OnGuideTutorial(eGuideTutorial key, bool isForce); // call when the feature's window has opened
    void OnCloseLevelUpNotice();
    void LoadGuideTutorial(); // call for each join, before IsDone() is used
    void GuideTutorialInit(); // call when play begins
    void CheckGuideTutoSkip();
    void FinishGuideTutorial(bool normality, bool clear); // normality: whether the guide was played to the end
    void OnResetAppGuideSetting();
    void ClearEventButton(); // removes everything that a step has shown in the tutorial's window

    void SetDontDieTutorial(bool value);
    static bool IsIgnoreGuide(); // whether this edition has no guides

    bool IsDone(eGuideTutorial key) const { return (doneGuides >> static_cast<int>(key)) & 1; }
    bool GetGuideTutoStepProcess(int tuto) const; // the same as IsDone, but accepts any number
    void ForceGuideTutoSetting(int tuto, bool active);
    GuideTutorialScript& GuideTutoStepContoller() const { return *guideScript; }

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

    TutorialManager& manager; // the object that this is a part of; owns the event handlers
    std::unique_ptr<GuideTutorialScript> guideScript;
    int waitsForSafety = 0;           // id of the event handler that waits until the hero is safe
    PerHero<unsigned> doneGuides = 0; // one bit for each guide
    PerHero<int> toldLevel;           // the player was told about features up to this level
};
