#pragma once
#include "engine/Routine.h"
#include "ground/core/PerHero.h"
#include "user/character/Lessons.h"

#include <functional>
#include <memory>

class DCharQuest;
class GSObject;
class MainTutorialScript;
class RequestGuard;
class TutorialManager;
enum class eTutorialStep : int;
enum class PrologStep : int;
struct MAPEVENT;
struct QuestData;
struct TutorialReward;

/// The main tutorial: its current step, which the server stores, and its quests. The scripts of its steps are in
/// scripts/main. Use this class through Tutorial().
class MainTutorial : public Lessons {
public:
    using Quest = std::shared_ptr<DCharQuest>;
    using Action = std::function<void()>;

    void SetTutorialStep(int value); // also updates the tutorial's progress bar
    eTutorialStep etutorialStep() const { return eTutorialStep{*step}; }
    bool IsPlayingStepController() const;
    MainTutorialScript& MainTutoStepController() const { return *mainScript; }

    void InitInGameTutorial(); // starts the saved step, unless it is already running
    void OnResetAppTutoSetting();
    void ReleaseTutorial(); // clears the tutorial's window
    /// Tells the server that a step is finished. The reply contains the next step and a reward. If the request fails,
    /// the script stops, and the saved step restarts after a moment.
    void RequestTutorialStep(int finished, Action AfterWork, Action onFailed = {});
    PerAccount<int> tutoPetID = 0; // the pet drawn in the tutorial
    void Tracking();
    void ShowNPCTalk(PrologStep talk, Action afterTalk);
    void StopAuto();
    void OnTutorialCompleteReward(); // CompletionReward.cpp

    // Quests (LessonQuests.cpp).

    Quest CurrQuest();      // the current step's quest, accepted if necessary; null after the last step
    Quest FirstMainQuest(); // the story's first quest after the tutorial
    /// Completes one of the tutorial's quests. `startNextQuest` receives the next quest.
    void CompleteTutorialQuest(const Quest& completeQuest, std::function<void(const Quest&)> startNextQuest,
                               Action onFailed);
    void SetCurrQuestComplete();
    void InitTutorialQuest(bool isForce);
    bool IsPersonOfQuest(const MAPEVENT& mapEvent); // whether the event belongs to the NPC of the current step's quest
    bool BlockEvent(const MAPEVENT& mapEvent); // if the tutorial forbids the event, tells the player and returns true

protected:
    explicit MainTutorial(TutorialManager& manager);
    ~MainTutorial();

private:
    void OnResetTuto();
    Routine starting;
    static void GetDropItem(const GSObject& drop); // adds a reward to the hero's goods
    const QuestData* QuestOfStep();
    void ContinueStory();
    void OpenRewardBox();
    void RequestBoxOpen(const std::function<void(const TutorialReward&)>& afterReceived);

    TutorialManager& manager; // the object that this is a part of; owns the event handlers and routines
    struct HeroState {
        Quest CashingQuest;
        std::shared_ptr<GSObject> completeReward; // the last step's reward, shown at the end
        Action OnFinishTutorialReward;
    };
    PerHero<HeroState> hero;
    std::unique_ptr<MainTutorialScript> mainScript;
    std::unique_ptr<RequestGuard> stepRequest, boxRequest;
};
