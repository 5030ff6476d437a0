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

/// The verdict of a step's condition: give the tutorial up, ask again in the next frame, or run the step's action.
enum class TutoState : int { Error = 0, ReTest = 1, Success = 2 };

/*
A tutorial's script: steps that wait for their condition, one after the other, and then do something. A script reads
like a table:

    Stop();
    AddDelay(UIControlType::COMMON_TALK_UI2, false);                            // until it is closed
    AddStep(HudButton(TutorialTag::ItemInventory), {.then = UIControlType::WINDOW_ITEM, .dir = 2});
    AddStep([](Window bag) { return CloseButtonOf(bag); }, {.dir = 1});         // the player must press that
    AddEndStep(true);
    Play();

Steps work in the top window of a stack, which their functions get; one that doesn't need it may leave it out.
*/
class TutorialStepController : public Mortal {
public:
    using Window = Ref<OrvaneUIControl>; // absent while the stack is empty
    using Action = std::function<void()>;

    /// A function of the top window, or of nothing.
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

    // Steps. Without a condition they don't wait.

    /// How the press of a button differs from the plainest one.
    struct Press {
        Condition when = {};
        OfTopUI<Ref<SceneObject>> at = {};   // where the touch effect sits, if not on the button's middle
        const UIControlType* then = nullptr; // the window that it opens; it becomes the top one
        int dir = 0;                         // of the arrow: 0 above, 1 below, 2 whichever is nearer the middle, 9 none
        bool staysBright = false;            // its window, which has something to show
    };
    /// The player must press it. Where there is no such button, OnNoTarget decides after a while.
    void AddStep(Target target) { AddStep(std::move(target), Press()); }
    void AddStep(Target target, Press how);
    /// The same, but the button itself isn't clicked: the next steps do its work.
    void AddFakeStep(Target target) { AddFakeStep(std::move(target), Press()); }
    void AddFakeStep(Target target, Press how);
    void AddStep(OfTopUI<void> progress, Condition condition = {});
    /// Frames an area and explains it, until the player touches the screen. Anchors: of the area, and of the text on
    /// it.
    void AddHelper(OfTopUI<Ref<CustomArea>> area, int language_id, HudAnchor parentAnchor, HudAnchor helpAnchor,
                   Condition condition = {});
    void AddTalk(int commonTalkId, Condition condition = {}); // until it is closed
    void AddDelay(Condition condition);
    void AddDelay(const UIControlType* uiType, bool isOpen, bool activeTimeLimit = false); // an open one is the top one
    void AddUI(const UIControlType* uiType); // it must be open, and is the top one from now on
    void RemoveUI();                         // the one below is the top one again
    void AddErrorCheckStep(Condition checkSafe, Condition condition = {});
    void AddDelayMapLoading(const GameScene* scene);
    /// These don't care whether the top window is still there. After a manual one, somebody must call NextStep.
    void AddEvent(Action progress, Condition condition = {});
    void AddManualEvent(OfTopUI<void> progress, std::function<TutoState()> condition = {});
    virtual void AddEndStep(bool clear) = 0;
    virtual ~TutorialStepController() = default;

    // Playing.

    void Play();
    void NextStep(); // also leaves a step that still waits
    void Stop();
    bool IsPlaying() const { return isPlaying; }
    Window TopUI() const { return uiList.empty() ? nullptr : uiList.back(); }
    virtual std::string ToString() const = 0; // for the log

protected:
    static constexpr float Patience = 10; // seconds that steps with a time limit wait
    virtual void ResetData();
    virtual void ResetTutoUI();
    /// A press has had nothing to point at for that long. The verdict of its step; Error ends the script.
    virtual TutoState OnNoTarget();
    void SetTouchEffect(bool arrow, bool touch) {
        useArrowEffect = arrow;
        useTouchEffect = touch;
    }
    bool useArrowEffect = false, useTouchEffect = false; // what fake buttons wear
    /// Ends the step that is being played, if that still is the one.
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
    Verdict InTopUI(Condition condition); // with an error once the top window is gone
    bool IsNullUI() const;
    Routine StepProgress(Step step);
    void Fail();

    bool isPlaying = false;
    std::vector<Window> uiList;
    std::deque<Step> eventList;
    Routine routine;
    float time = 0;      // that the step has waited
    int playedSteps = 0; // in all scripts
};
