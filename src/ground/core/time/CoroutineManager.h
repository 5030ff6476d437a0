#pragma once
#include "engine/Routine.h"
#include "ground/core/Singleton.h"

#include <unordered_map>
#include <vector>

class Kit2dSprite;

/// What a routine waits for before its next step.
enum class E_PROCESS_TYPE : int {
    PASS = 0,  // nothing: the routine continues in the next frame
    WAIT = 1,  // a number of real seconds
    END = 2,   // the routine ends and is removed
    PAUSE = 3, // the routine is suspended until it is removed
    WWW = 4,   // a condition that becomes true
};

/// Steps the game's routines once a frame, after every component's OnFrame. A routine belongs to a component and ends
/// with it, but continues while the component is only deactivated.
///     CoroutineManager::Instance()->AddCoroutine(this, DeactivateAfter(2));
class CoroutineManager : public SingletonGameObject<CoroutineManager> {
public:
    // What a routine can yield: `co_yield CoroutineManager::Wait(2);`. The engine's waits work here too, except those
    // for the fixed step and the end of the frame, which are errors.
    using Until = RoutineWait::Until;
    static std::nullptr_t Pass() { return nullptr; }
    [[nodiscard]] static Yield Wait(float fSecond) { return {Until::RealSeconds, fSecond}; }
    [[nodiscard]] static Yield End() { return {Until::Never}; }
    [[nodiscard]] static Yield Pause() { return {Until::Resumed}; }
    /// isDone is called once a frame, and mustn't change anything.
    [[nodiscard]] static Yield WWW(std::function<bool()> isDone) { return {Until::Done, 0, std::move(isDone)}; }

    /// The state of a registered routine.
    struct Updater {
        /// A paused routine isn't stepped.
        void Pause() { m_bPause = true; }
        void Resume() { m_bPause = false; }
        /// The next step comes fTime real seconds from now, whatever the routine was waiting for.
        void StartWait(float fTime);
        bool IsDue() const { return !m_bPause && (m_eCurrProcess == E_PROCESS_TYPE::PASS || HasWaited()); }
        bool HasWaited() const;

        Routine m_Iterator;
        E_PROCESS_TYPE m_eCurrProcess = E_PROCESS_TYPE::PASS;
        bool m_bPause = false;
        signed char walksToSkip = -1; // after this many updates the routine skips one; -1: it skips none
        double m_fTargetTime = 0;

        /// Data that few routines have is kept apart, so that updating many routines touches little memory.
        struct Rare {
            std::vector<Routine> m_Next_IteratorList; // routines that start when this one is removed
        };
        std::unique_ptr<Rare> rare;
        Rare& GetRare() { return *(rare ? rare : rare = std::make_unique<Rare>()); }
    };

    /// Registers a routine, unless the owner has it already. With bFirstUpdate its first step runs inside this call,
    /// the second in this frame's update, and the third two frames later. A delay postpones the first step instead.
    /// Returns the routine, or null if there was none.
    Routine AddCoroutine(Ref<Component> owner, Routine routine, float fDelay = 0, bool bFirstUpdate = true);
    Routine AddGlobalCoroutine(Routine routine); // the routine belongs to the manager

    /// Registers routines that all start when `routine` is removed, for whatever reason. Returns `routine`, or null if
    /// the owner doesn't have it.
    Routine AddNextCoroutine(Ref<Component> owner, const Routine& routine, const std::vector<Routine>& next);
    Routine AddNextCoroutine(Ref<Component> owner, const Routine& routine, Routine next);
    /// Like the function above, for the routine that was registered last.
    Routine AddNextCoroutine(Ref<Component> owner, Routine next);

    /// Null if the owner doesn't have the routine. Don't keep the pointer: adding or removing routines invalidates it.
    ///     if (auto* updater = CoroutineManager::Instance()->GetCoroutine(this, ping)) updater->StartWait(30);
    Updater* GetCoroutine(int nMonoKey, const Routine& routine) { return Find(nMonoKey, routine.Id()); }
    Updater* GetCoroutine(const Ref<Component>& owner, const Routine& routine);

    // These ignore a routine that the owner doesn't have.
    void PauseCoroutine(const Ref<Component>& owner, const Routine& key);
    void ResumeCoroutine(const Ref<Component>& owner, const Routine& key);
    bool RemoveCoroutine(const Ref<Component>& owner, const Routine& key);
    bool RemoveGlobalCoroutine(const Routine& key);
    void RemoveAllCoroutines(const Ref<Component>& owner);
    void Clear(); // removes the routines of all owners
    size_t Count() const;

    /// Fades a sprite completely in if fTargetAlpha is at least its current alpha, otherwise completely out. Alpha
    /// changes by 1 in fFadeTime seconds of game time. Replaces an earlier fade of the sprite by the same owner.
    Routine AddFadeCoroutine(Ref<Component> owner, Ref<Kit2dSprite> sprite, float fTargetAlpha, float fFadeTime,
                             bool bFirstUpdate = true);
    void RemoveFadeCoroutine(const Ref<Component>& owner, const Ref<Kit2dSprite>& sprite);
    static Routine FadeBlind(Ref<Kit2dSprite> sprite, float fTargetAlpha, float fFadeTime);

    static Routine TestRoutine(); // never ends

    /// Called with the exception that a routine threw, after the error was logged.
    inline static PerRun<std::function<void(std::exception_ptr)>> OnErrorEvent;

    void OnAfterFrame() override;

private:
    struct CoroutineList { // the routines of one owner, in order of registration; never empty
        Life owner;
        std::vector<Updater> routines;
    };
    void OnDestroyCall() override { Clear(); }
    CoroutineList* Find(int nMonoKey);
    Updater* Find(int nMonoKey, const void* routine); // by Routine::Id
    void Update(int nMonoKey, Updater& updater, bool registered = true);
    static void StartProcess(Updater* updater);
    void Fail(const char* routine); // call this while handling the exception
    bool Remove(int nMonoKey, const void* routine);
    void RemoveAll(int nMonoKey);

    std::vector<CoroutineList> m_ObjectList;              // in the order in which owners were added
    unsigned changeCount = 0;                             // counts additions and removals: Updaters may have moved
    const void* m_LastRoutine = nullptr;                  // the routine registered last
    std::unordered_map<int, Routine> m_FadeCoroutineList; // by the sprite's id
};
