#pragma once
#include "engine/Signal.h"
#include "ground/core/Singleton.h"

#include <memory>

class DCharQuest;
class GSObject;
class GuideTutorialStepController;
class MainTutorialStepController;
class TutorialButton;
class TutorialGameWorldUI;
enum class eTutorialStep : int;
enum class PrologStep : int;
enum class TutorialTag : int;
struct GuideTutorialData;
struct MAPEVENT;
struct QuestData;

/// The guides, each of which shows a feature once; also their places among the saved flags.
enum class eGuideTutorial : int {
    Party, Friend, Achieve, PetBook, MonsterBook, ItemBook, Dungeon, PVP, Guild, DailyQuest, ItemUpgrade, ItemGrinding,
    PetUpgrade, PetEvolve, PetSuperLevelUp, BeautyShop, HotTime, Housing, HousingDetail, HousingDetailLayer,
    HousingDetailSkin, HousingUpgrade, FirstLevelLimitMainQuest, ItemInventory, Count,
};

/// Where the playing character stands in its tutorials: the main one, whose step the server keeps, and the guides to
/// single features. The scripts lie in scripts/, what they draw with is TutorialUI().
class TutorialManager : public SingletonGameObject<TutorialManager> {
public:
    using Quest = std::shared_ptr<DCharQuest>;
    using Action = std::function<void()>;
    static constexpr int Finished = 14; // the step past the end of the main tutorial

    // ---- What plays
    int tutorialStep() const { return step; }
    void SetTutorialStep(int value); // also shows it on the progress bar
    eTutorialStep etutorialStep() const { return eTutorialStep{step}; }
    bool isPlayingMainTutorial() const { return step < Finished; }
    bool isPlayingGuideTutorial() const { return typeOfPlayingGuideTuto != eGuideTutorial::Count; }
    bool isPlayingTutorial() const { return isPlayingMainTutorial() || isPlayingGuideTutorial(); }
    bool isFieldSceneTutorial() const; // the main one, in the field
    bool isPrologTutorial() const;     // the main one, in the prologue's scene
    bool IsPlayingStepController() const;
    bool isCanTalkNPCTuto() const; // an NPC may open its talk
    bool isResetZPosition() const; // talks and shows stand in front of the overlay

    /// What all tutorials draw with; it opens on first use.
    Ref<TutorialGameWorldUI> TutorialUI();
    /// The same if it is open: for whoever only takes something away.
    Ref<TutorialGameWorldUI> OpenTutorialUI() const;
    MainTutorialStepController& MainTutoStepController() const { return *mainScript; }
    GuideTutorialStepController& GuideTutoStepContoller() const { return *guideScript; }

    // ---- The main tutorial (manager/MainTutorial.cpp)

    void InitInGameTutorial(); // starts the saved step, unless it plays
    void OnResetAppTutoSetting();
    void ReleaseTutorial(); // clears the overlay
    /// Tells the server that a step is finished; the reply names the next one and what it gives. If that fails the
    /// script stops, and the saved step starts over a little later.
    void RequestTutorialStep(int finished, Action AfterWork, Action onFailed = {});
    int tutoPetID = 0; // the pet of the lessons, once it was drawn

    Quest CurrQuest();      // that of the step, accepted if need be; null past the end
    Quest FirstMainQuest(); // held back until the main tutorial ends
    void SetFirstMainQuest(Quest quest) { firstMainQuest = std::move(quest); }
    Quest HeldBackQuest() const { return isPlayingMainTutorial() ? firstMainQuest : nullptr; }
    /// One of its quests is handed in; `startNextQuest` gets the one that follows.
    void CompleteTutorialQuest(const Quest& completeQuest, std::function<void(const Quest&)> startNextQuest,
                               Action onFailed);
    void SetCurrQuestComplete();
    void InitTutorialQuest(bool isForce);
    bool IsPersonOfQuest(const MAPEVENT& mapEvent); // who takes the quest of the step
    bool BlockEvent(const MAPEVENT& mapEvent); // true, and the player is told, if the tutorial refuses it
    void Tracking();
    void ShowNPCTalk(PrologStep talk, Action afterTalk);
    void StopAuto();
    void OnTutorialCompleteReward(); // manager/CompletionReward.cpp

    // ---- The guides (manager/Guides.cpp)

    Signal<> OnNewGuideTutorial, OnStartGuideTutorial, OnFinishGuideTutorial; // new: one has become due
    void OnGuideTutorial(eGuideTutorial key, bool isForce); // its window has opened
    void OnGuideTutorial(const Quest& accepted);
    void OnGuideTutorial(); // the notice of a level-up has closed
    void GuideTutorialInit();
    void CheckGuideTutoSkip();
    void FinishGuideTutorial(bool normality, bool clear); // normality: it was played to its end
    void OnResetAppGuideSetting();
    void ClearEventButton(); // what a step has put on the overlay
    void ForceGuideTutoSetting(int tuto, bool active);
    bool GetGuideTutoStepProcess(int tuto) const; // whether it is done
    eGuideTutorial PlayingGuide() const { return typeOfPlayingGuideTuto; }
    bool DontDieTutorial() const { return _dontDieTutorial; } // closing all windows doesn't end the guide
    void SetDontDieTutorial(bool value);

    // ---- Features that open with the level, or with a house (manager/OpenContents.cpp)

    /// If not, a popup may say so.
    bool GetOpenContents(eGuideTutorial key, bool showPopup);
    int GetOpenContentsLevel(eGuideTutorial key) const;
    void SetDisableBattleFieldMenu(); // the menu's buttons show what is open
    void SetDisableBattleFieldMenu(eGuideTutorial key);
    /// The button of the newest open feature that the player hasn't looked into stands out.
    void ResetGuideTutorialExistEffect();
    void ClearBattleFieldMenuFX();
    static Ref<TutorialButton> FindTutorialButton(TutorialTag tag); // of the field's display
    static Ref<TutorialButton> FindTutorialButton(eGuideTutorial key);

    TutorialManager();
    ~TutorialManager() override;

private:
    void OnResetTuto();
    Routine StartOver();
    Routine PlayOnceTheMapStands();
    Routine starting;
    static void GetDropItem(const GSObject& drop); // puts a gift with the hero's goods
    const QuestData* QuestOfStep();
    void ContinueStory();
    Routine OpenRewardBox();
    void RequestBoxOpen(const std::function<void(const struct TutorialReward&)>& afterReceived);

    const GuideTutorialData* GuideOf(eGuideTutorial key) const;
    const GuideTutorialData* GuideOfLevel(int level) const;
    const GuideTutorialData* GuideOfQuest(int questId) const;
    static bool IsIgnoreGuide();
    static bool IsSafeHere();
    int waitsForSafety = 0; // the number of the handler
    bool IsDone(eGuideTutorial key) const { return (doneGuides >> static_cast<int>(key)) & 1; }
    void PlayGuideTutorial(const GuideTutorialData* guide, bool isForce);
    void SetGuideTutoFlag(eGuideTutorial type);
    void ResetGuideTutorial();
    void LoadGuideTutorial();
    void SaveGuideTutorial() const;
    void OpenNewContents();
    void OnLevelUp();
    void CheckForceGuideTutorial();
    bool IsAbleBattleFieldMenuFunc(eGuideTutorial key) const;
    static void PlayPlayerAutoToFurnitureSellerNPC();

    int step = Finished;
    Quest CashingQuest, firstMainQuest;
    std::shared_ptr<GSObject> completeReward; // the last step's gift, shown at the end
    Action OnFinishTutorialReward;
    Ref<TutorialGameWorldUI> _tutorialUI;
    std::unique_ptr<MainTutorialStepController> mainScript;
    std::unique_ptr<GuideTutorialStepController> guideScript;
    std::unique_ptr<class RequestGuard> stepRequest, boxRequest;

    eGuideTutorial typeOfPlayingGuideTuto = eGuideTutorial::Count;
    unsigned doneGuides = 0; // a bit for each guide
    bool _dontDieTutorial = false;
};

inline Ref<TutorialManager> Tutorial() { return TutorialManager::Instance(); }
inline Ref<TutorialGameWorldUI> Overlay() { return Tutorial()->TutorialUI(); }
