#pragma once
#include "core/Singleton.h"
#include "engine/Routine.h"

#include <unordered_map>
#include <vector>

class Sprite;

/// What happens before a routine's next step.
enum class E_PROCESS_TYPE : int {
    PASS = 0,   // nothing: the next frame steps it
    WAIT = 1,   // a time of real seconds passes
    END = 2,    // it is removed
    PAUSE = 3,  // it stays suspended until it is removed
    WWW = 4,    // a request gets done
};

/// Steps the game's routines once a frame, after every component's OnFrame. A routine belongs to a component and ends
/// with it; a merely deactivated owner's go on.
///     CoroutineManager::Instance()->AddCoroutine(this, DeactivateAfter(2));
class CoroutineManager : public SingletonGameObject<CoroutineManager> {
public:
    // What a routine yields: `co_yield CoroutineManager::Wait(2);`, always as the very expression. Any other value is a
    // pass.
    struct Yielded {};
    static Yielded Pass();
    static Yielded Wait(float fSecond);  // real seconds: they pass while the game's time stands still
    static Yielded End();
    static Yielded Pause();
    static Yielded WWW(std::function<bool()> isDone);  // asked once a frame

    /// Steps one registered routine; absent once the routine is removed.
    class Updater;

    /// Registers a routine, unless the owner has it already. With bFirstUpdate its first step runs inside this call
    /// (the second follows in this frame's walk, the third in the frame after the next); a delay puts off the first
    /// step instead. Gives the routine back, or nothing for nothing.
    Routine AddCoroutine(Ref<Component> owner, Routine routine, float fDelay = 0, bool bFirstUpdate = true);
    Routine AddGlobalCoroutine(Routine routine);  // the manager owns it

    /// Registers routines that start, all together, when `routine` is removed for whatever reason. Gives `routine`
    /// back, or nothing if the owner doesn't have it.
    Routine AddNextCoroutine(Ref<Component> owner, const Routine& routine, const std::vector<Routine>& next);
    Routine AddNextCoroutine(Ref<Component> owner, const Routine& routine, Routine next);
    Routine AddNextCoroutine(Ref<Component> owner, Routine next);  // after the one registered last

    Ref<Updater> GetCoroutine(int nMonoKey, const Routine& routine) const;  // by the owner's instance id
    Ref<Updater> GetCoroutine(const Ref<Component>& owner, const Routine& routine) const;

    // Those that an owner doesn't have are passed over.
    void PauseCoroutine(const Ref<Component>& owner, const Routine& key);
    void ResumeCoroutine(const Ref<Component>& owner, const Routine& key);
    bool RemoveCoroutine(const Ref<Component>& owner, const Routine& key);
    bool RemoveGlobalCoroutine(const Routine& key);
    void RemoveAllCoroutines(const Ref<Component>& owner);
    void Clear();  // every owner's

    /// Fades a sprite in or out, whichever leads towards fTargetAlpha, all the way: alpha changes by 1 in fFadeTime
    /// seconds of game time. A sprite has one fade at a time.
    Routine AddFadeCoroutine(Ref<Component> owner, Ref<Sprite> sprite, float fTargetAlpha, float fFadeTime,
                             bool bFirstUpdate = true);
    void RemoveFadeCoroutine(const Ref<Component>& owner, const Ref<Sprite>& sprite);
    static Routine FadeBlind(Ref<Sprite> sprite, float fTargetAlpha, float fFadeTime);

    /// Called with what a routine threw, once it is removed and logged.
    inline static PerRun<std::function<void(std::exception_ptr)>> OnErrorEvent;

    void OnAfterFrame() override;

private:
    struct CoroutineList {  // of one owner, in the order of their registration; never empty
        Life owner;
        std::vector<std::unique_ptr<Updater>> routines;
    };
    void OnDestroyCall() override { Clear(); }
    size_t Find(int nMonoKey) const;  // the place in m_ObjectList, or its size
    bool RemoveCoroutine(int nMonoKey, const Updater& updater);
    void RemoveAllCoroutines(int nMonoKey);

    std::vector<CoroutineList> m_ObjectList;          // in the order in which the owners came
    std::vector<std::unique_ptr<Updater>> m_Removed;  // one may be running still; freed by the next walk
    Ref<Updater> m_LastRoutine;
    std::unordered_map<int, Ref<Updater>> m_FadeCoroutineList;  // by the sprite's id
};

class CoroutineManager::Updater : public Mortal {
public:
    /// A suspended routine isn't stepped.
    void Pause() { m_bPause = true; }
    void Resume() { m_bPause = false; }
    /// The next step comes fTime real seconds from now, whatever the routine was waiting for.
    void StartWait(float fTime);
    const Yield& Current() const { return m_Iterator.Current(); }  // the last yielded value
    void Reset() { m_Iterator.Reset(); }

private:
    friend CoroutineManager;
    void MainRoutine();
    void Update();
    void StartProcess();
    void RemoveThis();

    Routine m_Iterator;
    E_PROCESS_TYPE m_eCurrProcess = E_PROCESS_TYPE::PASS;
    bool m_bPause = false;
    bool m_bFirstUpdate = false;
    int m_nUpdateCount = 0;
    int m_nMonoKey = 0;  // the owner; 0 until its registration is complete
    double m_fTargetTime = 0;
    std::function<bool()> m_WWW;
    std::vector<Ref<Updater>> m_Next_RoutineList;
};
