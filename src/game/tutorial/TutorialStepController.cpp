/*
 * Builds and runs tutorial scripts as a queue of steps, each a condition and an action. The Add
 * functions only queue; NextStep takes the front step and runs it as a coroutine, which repeats
 * the condition until it holds and then runs the action. The script goes on when NextStep is
 * called again, by the action itself or by a callback such as ThisStepDone. An empty queue ends
 * the script through Stop, an Error through Fail. Many steps work on the top of uiList, and fail
 * if that window was destroyed.
 */
#include "game/tutorial/TutorialStepController.h"

#include "engine/Clock.h"
#include "engine/Rects.h"
#include "game/tutorial/TutorialGameWorldUI.h"
#include "game/tutorial/TutorialManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Debugs.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/texts/LanguageDataManager.h"
#include "ground/ui/framework/helpers/CustomArea.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

using enum TutoState;

static TutoState Ready(bool holds) { return holds ? Success : ReTest; }

// Running.

void TutorialStepController::Play() {
    Overlay()->ActivateScreen(true);
    isPlaying = true;
    NextStep();
}

// The old coroutine is removed first, so a step that is still waiting is dropped without running
// its action.
void TutorialStepController::NextStep() {
    const auto runner = CoroutineManager::Instance();
    if (routine) runner->RemoveCoroutine(Tutorial(), std::exchange(routine, nullptr));
    if (eventList.empty()) return Stop();
    // Moved out of the queue, because the action may call Stop, which clears the queue while this
    // step is still running.
    Step step = std::move(eventList.front());
    eventList.pop_front();
    step_number++;
    playedSteps++;
    time = 0;
    // The step may finish during this call, and start others. In that case, `routine` is already set to the newest one.
    const Routine started = routine = StepProgress(std::move(step));
    runner->AddCoroutine(Tutorial(), started);
    if (routine == started && started.Finished()) routine = nullptr;
}

Routine TutorialStepController::StepProgress(Step step) {
    for (TutoState state; (state = step.condition()) != Success; time += Clock::DeltaTime()) {
        if (state == Error) {
            Fail();
            co_return;
        }
        co_yield nullptr;
    }
    // Clears the previous step's button before the action, which may set up a new one.
    ResetTutoUI();
    if (step.action) step.action();
}

TutorialStepController::Action TutorialStepController::ThisStepDone() {
    // If playedSteps is 7, the callback holds 7; once the script moves on the count is 8, so a
    // second press or a late close does nothing.
    return Bound(this, [this, step = playedSteps] {
        if (step == playedSteps) NextStep();
    });
}

TutoState TutorialStepController::OnNoTarget() {
    Debugs::LogWarning(ToString(), ": there is nothing to press");
    return Error;
}

void TutorialStepController::Fail() {
    Tutorial()->FinishGuideTutorial(false, true);
    Stop();
}

void TutorialStepController::Stop() {
    ResetData();
    ResetTutoUI();
    if (const auto overlay = Tutorial()->OpenTutorialUI()) {
        overlay->ActivateInfoMsg(false);
        overlay->ActivateScreen(false);
    }
    isPlaying = false;
}

void TutorialStepController::ResetData() {
    GameSettingsManager::Instance()->OnStartGame.Remove(this, &TutorialStepController::NextStep);
    if (routine) CoroutineManager::Instance()->RemoveCoroutine(Tutorial(), std::exchange(routine, nullptr));
    eventList.clear();
    uiList.clear();
    step_number = 0;
    // Raised, not reset like step_number, so that callbacks left from the stopped script can't
    // match a step of the next one.
    playedSteps++;
}

void TutorialStepController::ResetTutoUI() { Tutorial()->ClearEventButton(); }

bool TutorialStepController::IsNullUI() const {
    // An empty stack isn't an error: conditions then get a null window. Only a top entry that is
    // null or destroyed counts.
    return !uiList.empty() && (!uiList.back() || uiList.back()->isDestroyed());
}

TutorialStepController::Verdict TutorialStepController::InTopUI(Condition condition) {
    return [this, condition = std::move(condition)] {
        if (IsNullUI()) return Error;
        return Ready(!condition || condition(TopUI()));
    };
}

// Steps.

void TutorialStepController::AddStep(OfTopUI<void> progress, Condition condition) {
    Add(InTopUI(std::move(condition)), [this, progress = std::move(progress)] {
        if (progress) progress(TopUI());
        NextStep();
    });
}

void TutorialStepController::AddDelay(Condition condition) { AddStep(OfTopUI<void>(), std::move(condition)); }

void TutorialStepController::AddPress(Target target, Press how, bool clicks) {
    // The button is looked up again on each check, since it may appear late. `time` counts from
    // the start of the step, so waiting for `when` uses up the 10 seconds too.
    const auto hasTarget = [this, target, ready = InTopUI(std::move(how.when))] {
        const TutoState state = ready();
        if (state != Success) return state;
        if (const auto button = target(TopUI()); button && button->Object().ActiveInScene()) return Success;
        return time > Patience ? OnNoTarget() : ReTest;
    };
    Add(hasTarget, [this, target, how, clicks] {
        // `done` is made when the step runs, not when it is queued, so it holds this step's
        // number. The click comes first; if it already moved the script on, `done` does nothing.
        const auto press = Bound(this, [this, target, clicks, done = ThisStepDone()] {
            if (const auto button = clicks ? target(TopUI()) : nullptr) button->SimulateClick();
            done();
        });
        // The target isn't checked for null here, because the condition has just found it active.
        Overlay()->InitFakeButton({.button = &target(TopUI())->Object(),
                                   .buttonMiddle = how.at ? how.at(TopUI()) : nullptr,
                                   .touchEffect = useTouchEffect,
                                   .arrowEffect = useArrowEffect,
                                   .dir = how.dir},
                                  press);
        if (how.staysBright) Overlay()->ActivateGameUIBlackScr(true, 0);
    });
    // Queues two more steps: the wait for the window, and the push that makes it the top one.
    // Whether the wait has a time limit is decided now, while the script is being built.
    if (how.then) AddDelay(how.then, true, Tutorial()->isPlayingGuideTutorial());
}

void TutorialStepController::AddStep(Target target, Press how) { AddPress(std::move(target), std::move(how), true); }
void TutorialStepController::AddFakeStep(Target target, Press how) {
    AddPress(std::move(target), std::move(how), false);
}

void TutorialStepController::AddHelper(OfTopUI<Ref<CustomArea>> area, int language_id, HudAnchor parentAnchor,
                                       HudAnchor helpAnchor, Condition condition) {
    Add(InTopUI(std::move(condition)), [this, area = std::move(area), language_id, parentAnchor, helpAnchor] {
        Overlay()->ClearFakeButton();
        const auto shown = area(TopUI());
        // skip a button that doesn't exist, for example for this item
        if (!shown || !shown->Object().ActiveInScene()) return NextStep();
        const Rect room = RectAround(shown->bound().center.XY(), shown->bound().extents.XY() * 2);
        const Rect place = Placed(room, shown->Object().Matrix()); // a window may be scaled
        Overlay()->SetHighlightHelp({CenterOf(place).x, CenterOf(place).y, 0}, SizeOf(place),
                                    LanguageDataManager::Instance()->GetLanguageByID(language_id, "TEXT_ERROR"),
                                    parentAnchor, helpAnchor);
        Overlay()->InitFakeButton(ThisStepDone());
    });
}

void TutorialStepController::AddTalk(int commonTalkId, Condition condition) {
    Add(InTopUI(std::move(condition)), [this, commonTalkId] {
        const auto request = std::make_shared<CreateData>(UIControlType::COMMON_TALK_UI2);
        request->Put("START_TALK_ID", commonTalkId);
        const auto talk = OrvaneUIManager::OpenUIControl(request, 0);
        // Waiting for OnClose of a talk that is null or already destroyed would leave the script
        // stuck on this step.
        if (talk && !talk->isDestroyed()) talk->OnClose.Add(this, ThisStepDone());
        else NextStep(); // the talk didn't open: continue
    });
}

void TutorialStepController::AddDelay(const UIControlType* uiType, bool isOpen, bool activeTimeLimit) {
    const auto isSo = [=, this] {
        if (activeTimeLimit && time > Patience) return Error;
        return Ready(bool(OrvaneUIManager::FindUIControlByUIView(uiType)) == isOpen);
    };
    Add(isSo, [this] { NextStep(); });
    if (isOpen) AddUI(uiType);
}

void TutorialStepController::AddUI(const UIControlType* uiType) {
    // The condition itself pushes the window, so it must not give ReTest, or the window would be
    // pushed again on each check.
    const auto push = [=, this] {
        const auto window = OrvaneUIManager::FindUIControlByUIView(uiType);
        if (!window) return Error;
        uiList.push_back(window);
        return Success;
    };
    Add(push, [this] { NextStep(); });
}

void TutorialStepController::RemoveUI() {
    // Doesn't check for a destroyed top window, because removing such a window is how a script
    // gets past it.
    Add([] { return Success; }, [this] {
        if (!uiList.empty()) uiList.pop_back();
        NextStep();
    });
}

void TutorialStepController::AddErrorCheckStep(Condition checkSafe, Condition condition) {
    const auto check = [this, checkSafe = std::move(checkSafe), ready = InTopUI(std::move(condition))] {
        const TutoState state = ready();
        // checkSafe is asked only once the condition holds; until then the step keeps waiting. It
        // must be set, since it is called without a check.
        return state == Success && !checkSafe(TopUI()) ? Error : state;
    };
    Add(check, [this] { NextStep(); });
}

void TutorialStepController::AddEvent(Action progress, Condition condition) {
    const auto isReady = [this, condition = std::move(condition)] { return Ready(!condition || condition(TopUI())); };
    Add(isReady, [this, progress = std::move(progress)] {
        if (progress) progress();
        NextStep();
    });
}

void TutorialStepController::AddManualEvent(OfTopUI<void> progress, std::function<TutoState()> condition) {
    const auto isReady = [this, condition = std::move(condition)] {
        return IsNullUI() ? Error : condition ? condition() : Success;
    };
    Add(isReady, [this, progress = std::move(progress)] {
        if (progress) progress(TopUI());
    });
}

void TutorialStepController::AddDelayMapLoading(const GameScene* scene) {
    const auto current = [] { return GameSceneManager::Instance()->CurScene(); };
    const auto isThere = [=] { // the scene is the current one, and the loading screen has gone
        return (!scene || current() == scene) && !GameSettingsManager::Instance()->IsDuringMapProcess();
    };
    // This action only subscribes, so the script stays on this step until OnStartGame calls
    // NextStep. The step is queued only if the scene isn't the current one while the script is
    // being built.
    if (current() != scene)
        Add([] { return Success; },
            [this] { GameSettingsManager::Instance()->OnStartGame.Add(this, &TutorialStepController::NextStep); });
    Add([=] { return Ready(isThere()); }, [this] {
        // Unsubscribes before moving on, or a later game start would skip whatever step is running
        // then. ResetData does the same for a script that stops early.
        GameSettingsManager::Instance()->OnStartGame.Remove(this, &TutorialStepController::NextStep);
        NextStep();
    });
}
