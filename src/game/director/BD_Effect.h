#pragma once
#include "engine/Routine.h"
#include "engine/Vector.h"
#include "game/director/DirectorTypes.h"

class BattleDisplay;
class SceneObject;

/// One kind of screen effect, which can be played repeatedly, but only once at a time: a new run ends the current one
/// and calls the current one's callback. A callback may play the same effect again.
class BD_Effect : public Mortal, public DirectorTypes {
public:
    BD_Effect(BattleDisplay& director, eBD_EffectType effectType) : effectType(effectType), director(director) {}
    BD_Effect(const BD_Effect&) = delete;
    virtual ~BD_Effect() = default;

    const eBD_EffectType effectType;
    /// Real seconds to wait before and after the next run. Reset when a run completes.
    float delayTime = 0, waitTime = 0;

    bool IsPlaying() const { return static_cast<bool>(bdEffectRoutine); }
    virtual void Init() {}
    /// Ends the run and undoes its changes.
    void Reset() { End(PutBack::Yes); }
    void ResetTimes() { delayTime = waitTime = 0; }
    void DropAction() { bdAction = nullptr; }

    static Ref<SceneObject> BundleTemplate(const char* name); // null until the template is downloaded

protected:
    enum class PutBack : bool { No, Yes };
    /// The steps that nearly every kind of effect runs through: prepare, delay, begin, apply in each frame, end, wait,
    /// callback.
    struct Steps {
        AnimCurveType curve = AnimCurveType::LINEAR;
        float duration = 0; // in real time; in game time if `apply` is null
        float frequency = 50;
        Action prepare, begin;
        std::function<void(float)> apply; // receives the curve's value
        std::function<bool()> lost;       // if it returns true, the effect ends early
        Action end;
        // whether to undo the changes of this run when it ends, and those of a run that it interrupts
        PutBack putBack = PutBack::No;
    };
    void Start(Steps steps, Action action);
    void Start(Routine routine, Action action, PutBack putBack);
    /// Must be the last call in a routine, as the callback may start the next run.
    void Finish(PutBack putBack);
    void End(PutBack putBack);
    void StopRoutine();
    virtual void ResetValue() {}

    static Yield GameWait(float seconds) { return {Yield::Until::Seconds, seconds}; }
    static Yield RealWait(float seconds); // waits in real time, assuming that the current time scale doesn't change

    BattleDisplay& director;
    Routine bdEffectRoutine;
    float progress = 0; // elapsed part of the duration, from 0 to 1

private:
    Routine Timed(Steps steps);
    static void ExecuteAction(const Action& action);
    Action bdAction;
};
