#pragma once
#include "engine/Routine.h"
#include "engine/Vector.h"
#include "game/director/DirectorTypes.h"

class BattleDisplay;
class SceneObject;

/// One kind of screen effect, played again and again. It has one run at a time: a new one ends the last, whose callback
/// is called then. A callback may play the same effect.
class BD_Effect : public Mortal, public DirectorTypes {
public:
    BD_Effect(BattleDisplay& director, eBD_EffectType effectType) : effectType(effectType), director(director) {}
    BD_Effect(const BD_Effect&) = delete;
    virtual ~BD_Effect() = default;

    const eBD_EffectType effectType;
    /// Real seconds before and after the work of the next run. They hold until a run gets to its end.
    float delayTime = 0, waitTime = 0;

    bool IsPlaying() const { return static_cast<bool>(bdEffectRoutine); }
    virtual void Init() {}
    /// Ends the run and puts back what it changed.
    void Reset() { End(PutBack::Yes); }
    void ResetTimes() { delayTime = waitTime = 0; }
    void DropAction() { bdAction = nullptr; }

    static Ref<SceneObject> BundleTemplate(const char* name); // absent before the download

protected:
    enum class PutBack : bool { No, Yes };
    /// The run of nearly every kind: prepare, delay, begin, apply in each frame, end, wait, callback.
    struct Steps {
        AnimCurveType curve = AnimCurveType::LINEAR;
        float duration = 0; // real seconds; without `apply` they are game time
        float frequency = 50;
        Action prepare, begin;
        std::function<void(float)> apply; // with the curve's value
        std::function<bool()> lost;       // cuts the duration short
        Action end;
        PutBack putBack = PutBack::No; // before it, if another is cut short, and after it
    };
    void Start(Steps steps, Action action);
    void Start(Routine routine, Action action, PutBack putBack);
    /// The last thing that a routine does: the callback may start the next run.
    void Finish(PutBack putBack);
    void End(PutBack putBack);
    void StopRoutine();
    virtual void ResetValue() {}

    static Yield GameWait(float seconds) { return {Yield::Until::Seconds, seconds}; }
    static Yield RealWait(float seconds); // by the time scale as it is now

    BattleDisplay& director;
    Routine bdEffectRoutine;
    float progress = 0; // of the duration, from 0 to 1

private:
    Routine Timed(Steps steps);
    static void ExecuteAction(const Action& action);
    Action bdAction;
};
