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

/// The lessons of the first hour: their step, which the server keeps, and the quests that lead through them. What each
/// lesson does stands in scripts/main. Use it through Tutorial().
class MainTutorial : public Lessons {
public:
    using Quest = std::shared_ptr<DCharQuest>;
    using Action = std::function<void()>;

    void SetTutorialStep(int value); // also shows it on the progress bar
    eTutorialStep etutorialStep() const { return eTutorialStep{*step}; }
    bool IsPlayingStepController() const;
    MainTutorialScript& MainTutoStepController() const { return *mainScript; }

    void InitInGameTutorial(); // starts the saved step, unless it plays
    void OnResetAppTutoSetting();
    void ReleaseTutorial(); // clears the overlay
    /// Tells the server that a step is finished; the reply names the next one and what it gives. If that fails the
    /// script stops, and the saved step starts over a little later.
    void RequestTutorialStep(int finished, Action AfterWork, Action onFailed = {});
    PerAccount<int> tutoPetID = 0; // the pet of the lessons, once it was drawn
    void Tracking();
    void ShowNPCTalk(PrologStep talk, Action afterTalk);
    void StopAuto();
    void OnTutorialCompleteReward(); // CompletionReward.cpp

    // Its quests (LessonQuests.cpp).

    Quest CurrQuest();      // that of the step, accepted if need be; null past the end
    Quest FirstMainQuest(); // which the story begins with after the lessons
    /// One of its quests is handed in; `startNextQuest` gets the one that follows.
    void CompleteTutorialQuest(const Quest& completeQuest, std::function<void(const Quest&)> startNextQuest,
                               Action onFailed);
    void SetCurrQuestComplete();
    void InitTutorialQuest(bool isForce);
    bool IsPersonOfQuest(const MAPEVENT& mapEvent); // who takes the quest of the step
    bool BlockEvent(const MAPEVENT& mapEvent);      // true, and the player is told, if the tutorial refuses it

protected:
    explicit MainTutorial(TutorialManager& manager);
    ~MainTutorial();

private:
    void OnResetTuto();
    Routine starting;
    static void GetDropItem(const GSObject& drop); // puts a gift with the hero's goods
    const QuestData* QuestOfStep();
    void ContinueStory();
    void OpenRewardBox();
    void RequestBoxOpen(const std::function<void(const TutorialReward&)>& afterReceived);

    TutorialManager& manager; // of which this is a part; it owns the handlers and routines
    struct HeroState {
        Quest CashingQuest;
        std::shared_ptr<GSObject> completeReward; // the last step's gift, shown at the end
        Action OnFinishTutorialReward;
    };
    PerHero<HeroState> hero;
    std::unique_ptr<MainTutorialScript> mainScript;
    std::unique_ptr<RequestGuard> stepRequest, boxRequest;
};
