#pragma once
#include "engine/Signal.h"
#include "ground/core/PerHero.h"
#include "ground/core/config/ContentsInfo.h"
#include "user/character/Lessons.h"

class DCharQuest;
class GuideTutorialScript;
class TutorialManager;
struct GuideTutorialData;

/// Which guides each character has seen, and when one begins. The flags lie on the device; what a guide does stands in
/// scripts/guide. Use it through Tutorial().
class GuideTutorials : public Lessons {
public:
    Signal<> OnNewGuideTutorial; // one has become due

    Signal<const std::vector<ContentsInfo::Data>&> OnContentsOpen; // to the level that was just gained

    void OnGuideTutorial(eGuideTutorial key, bool isForce); // its window has opened
    void OnCloseLevelUpNotice();
    void LoadGuideTutorial(); // at each join, before anybody asks what this hero has seen
    void GuideTutorialInit(); // as its play begins
    void CheckGuideTutoSkip();
    void FinishGuideTutorial(bool normality, bool clear); // normality: it was played to its end
    void OnResetAppGuideSetting();
    void ClearEventButton(); // what a step has put on the overlay

    void SetDontDieTutorial(bool value);
    static bool IsIgnoreGuide(); // there are none in this edition

    bool IsDone(eGuideTutorial key) const { return (doneGuides >> static_cast<int>(key)) & 1; }
    bool GetGuideTutoStepProcess(int tuto) const; // the same, for any number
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

    TutorialManager& manager; // of which this is a part; it owns the handlers
    std::unique_ptr<GuideTutorialScript> guideScript;
    int waitsForSafety = 0;           // the number of the handler
    PerHero<unsigned> doneGuides = 0; // a bit for each guide
    PerHero<int> toldLevel;           // up to it the player has been told what opens
};
