#pragma once
#include "engine/Routine.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

#include <deque>
#include <functional>

class CustomArea;
class Kit2dUIItem;
enum class HudAnchor : int;
struct GameScene;
struct UIControlType;

/// The result of a step's condition. Error: abort the tutorial; ReTest: check again in the next frame; Success: run the
/// step's action.
enum class TutoState : int { Error = 0, ReTest = 1, Success = 2 };

/*
A tutorial's script: a list of steps, run one after the other. Each waits for its condition, then runs its action. A
script reads like a table:

    Stop();
    AddDelay(UIControlType::COMMON_TALK_UI2, false);                            // until it is closed
    AddStep(HudButton(TutorialTag::ItemInventory), {.then = UIControlType::WINDOW_ITEM, .dir = 2});
    AddStep([](Window bag) { return CloseButtonOf(bag); }, {.dir = 1});         // the player must press that
    AddEndStep(true);
    Play();

Steps use the top window of a stack, which is passed to their functions. A function that doesn't need it may omit the
parameter.
*/
class TutorialStepController : public Mortal {
public:
    using Window = Ref<OrvaneUIControl>; // the top window; null if none is open
    using Action = std::function<void()>;

    /// A function that takes either the top window or no parameter.
    template <class Result>
    struct OfTopUI : std::function<Result(const Window&)> {
        using Base = std::function<Result(const Window&)>;
        template <class F>
        static constexpr bool fits = [] {
            if constexpr (std::is_invocable_v<F&, const Window&>)
                return std::is_void_v<Result> ? std::is_void_v<std::invoke_result_t<F&, const Window&>>
                                              : std::is_convertible_v<std::invoke_result_t<F&, const Window&>, Result>;
            else if constexpr (std::is_invocable_v<F&>)
                return std::is_void_v<Result> ? std::is_void_v<std::invoke_result_t<F&>>
                                              : std::is_convertible_v<std::invoke_result_t<F&>, Result>;
            else return false;
        }();
        OfTopUI() = default;
        template <class F>
        requires(!std::is_base_of_v<Base, F> && fits<F>) OfTopUI(F function) : Base(Adapt(std::move(function))) {}

    private:
        template <class F>
        static Base Adapt(F function) {
            if constexpr (std::is_invocable_v<F&, const Window&>) return std::move(function);
            else return [function = std::move(function)](const Window&) mutable -> Result { return function(); };
        }
    };
    using Condition = OfTopUI<bool>;
    using Target = OfTopUI<Ref<Kit2dUIItem>>;

    // Steps. A step without a condition starts immediately.

    /// Options for a step in which the player must press a button.
    struct Press {
        Condition when = {};
        OfTopUI<Ref<SceneObject>> at = {};   // position of the touch effect, if not the button's centre
        const UIControlType* then = nullptr; // the window that opens next; it becomes the top one
        // where the arrow is: 0 above the button, 1 below it, 2 towards the middle of the screen, 9 no arrow
        int dir = 0;
        bool staysBright = false; // doesn't darken the button's window
    };
    /// The player must press this button. If the button doesn't exist, OnNoTarget is called after a while.
    void AddStep(Target target) { AddStep(std::move(target), Press()); }
    void AddStep(Target target, Press how);
    /// Like AddStep, but the real button isn't clicked: the next steps do what it would do.
    void AddFakeStep(Target target) { AddFakeStep(std::move(target), Press()); }
    void AddFakeStep(Target target, Press how);
    void AddStep(OfTopUI<void> progress, Condition condition = {});
    /// Highlights an area with an explanation, until the player taps the screen. The text's `helpAnchor` is placed at
    /// the area's `parentAnchor`.
    void AddHelper(OfTopUI<Ref<CustomArea>> area, int language_id, HudAnchor parentAnchor, HudAnchor helpAnchor,
                   Condition condition = {});
    void AddTalk(int commonTalkId, Condition condition = {}); // plays a talk, and waits until it is closed
    void AddDelay(Condition condition);
    // waits until the window is open or closed; an opened window becomes the top one
    void AddDelay(const UIControlType* uiType, bool isOpen, bool activeTimeLimit = false);
    void AddUI(const UIControlType* uiType); // makes a window that is already open the top one
    void RemoveUI();                         // returns to the window below
    void AddErrorCheckStep(Condition checkSafe, Condition condition = {});
    void AddDelayMapLoading(const GameScene* scene);
    void AddEvent(Action progress, Condition condition = {}); // runs even if the top window was closed
    /// After this step's function, other code must call NextStep.
    void AddManualEvent(OfTopUI<void> progress, std::function<TutoState()> condition = {});
    virtual void AddEndStep(bool clear) = 0;
    virtual ~TutorialStepController() = default;

    // Running.

    void Play();
    void NextStep(); // also skips a step that is still waiting
    void Stop();
    bool IsPlaying() const { return isPlaying; }
    Window TopUI() const { return uiList.empty() ? nullptr : uiList.back(); }
    virtual std::string ToString() const = 0; // for the log

protected:
    static constexpr float Patience = 10; // seconds until steps with a time limit give up
    virtual void ResetData();
    virtual void ResetTutoUI();
    /// Called if a step's button couldn't be found within `Patience` seconds. Returns the step's result; Error ends the
    /// script.
    virtual TutoState OnNoTarget();
    void SetTouchEffect(bool arrow, bool touch) {
        useArrowEffect = arrow;
        useTouchEffect = touch;
    }
    bool useArrowEffect = false, useTouchEffect = false; // effects shown on fake buttons
    /// Returns a callback that ends the current step, but does nothing if another step is running by then.
    Action ThisStepDone();
    int step_number = 0;

private:
    using Verdict = std::function<TutoState()>;
    struct Step {
        Verdict condition;
        Action action;
    };
    void Add(Verdict condition, Action action) { eventList.push_back({std::move(condition), std::move(action)}); }
    void AddPress(Target target, Press how, bool clicks);
    Verdict InTopUI(Condition condition); // wraps a condition, so that it gives an Error if the top window was closed
    bool IsNullUI() const;
    Routine StepProgress(Step step);
    void Fail();

    bool isPlaying = false;
    std::vector<Window> uiList;
    std::deque<Step> eventList;
    Routine routine;
    float time = 0;      // how long the current step has been waiting
    int playedSteps = 0; // counts the steps of all scripts
};
