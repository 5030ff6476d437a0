#pragma once
#include "engine/Routine.h"
#include "ground/core/Singleton.h"

#include <unordered_map>
#include <vector>

class Kit2dSprite;

/// What happens before a routine's next step.
enum class E_PROCESS_TYPE : int {
    PASS = 0,  // nothing: the next frame steps it
    WAIT = 1,  // a time of real seconds passes
    END = 2,   // it is removed
    PAUSE = 3, // it stays suspended until it is removed
    WWW = 4,   // a request gets done
};

/// Steps the game's routines once a frame, after every component's OnFrame. A routine belongs to a component and ends
/// with it; a merely deactivated owner's go on.
///     CoroutineManager::Instance()->AddCoroutine(this, DeactivateAfter(2));
class CoroutineManager : public SingletonGameObject<CoroutineManager> {
public:
    // What a routine yields: `co_yield CoroutineManager::Wait(2);`. The engine's waits serve here too, but for the
    // fixed step and the end of the frame, which are errors.
    using Until = RoutineWait::Until;
    static std::nullptr_t Pass() { return nullptr; }
    [[nodiscard]] static Yield Wait(float fSecond) { return {Until::RealSeconds, fSecond}; }
    [[nodiscard]] static Yield End() { return {Until::Never}; }
    [[nodiscard]] static Yield Pause() { return {Until::Resumed}; }
    /// Asked once a frame; it may change nothing.
    [[nodiscard]] static Yield WWW(std::function<bool()> isDone) { return {Until::Done, 0, std::move(isDone)}; }

    /// What is kept of a registered routine.
    struct Updater {
        /// A suspended routine isn't stepped.
        void Pause() { m_bPause = true; }
        void Resume() { m_bPause = false; }
        /// The next step comes fTime real seconds from now, whatever the routine was waiting for.
        void StartWait(float fTime);
        bool IsDue() const { return !m_bPause && (m_eCurrProcess == E_PROCESS_TYPE::PASS || HasWaited()); }
        bool HasWaited() const;

        Routine m_Iterator;
        E_PROCESS_TYPE m_eCurrProcess = E_PROCESS_TYPE::PASS;
        bool m_bPause = false;
        signed char walksToSkip = -1; // the walk that is skipped after a first step at registration
        double m_fTargetTime = 0;

        /// What few routines have lies apart, so that a walk over many touches little memory.
        struct Rare {
            std::vector<Routine> m_Next_IteratorList; // those that start when it is removed
        };
        std::unique_ptr<Rare> rare;
        Rare& GetRare() { return *(rare ? rare : rare = std::make_unique<Rare>()); }
    };

    /// Registers a routine, unless the owner has it already. With bFirstUpdate its first step runs inside this call
    /// (the second follows in this frame's walk, the third in the frame after the next); a delay puts off the first
    /// step instead. Gives the routine back, or nothing for nothing.
    Routine AddCoroutine(Ref<Component> owner, Routine routine, float fDelay = 0, bool bFirstUpdate = true);
    Routine AddGlobalCoroutine(Routine routine); // the manager owns it

    /// Registers routines that start, all together, when `routine` is removed for whatever reason. Gives `routine`
    /// back, or nothing if the owner doesn't have it.
    Routine AddNextCoroutine(Ref<Component> owner, const Routine& routine, const std::vector<Routine>& next);
    Routine AddNextCoroutine(Ref<Component> owner, const Routine& routine, Routine next);
    Routine AddNextCoroutine(Ref<Component> owner, Routine next); // after the one registered last

    /// Null if the owner doesn't have it. Use it at once: it moves when routines come and go.
    ///     if (auto* updater = CoroutineManager::Instance()->GetCoroutine(this, ping)) updater->StartWait(30);
    Updater* GetCoroutine(int nMonoKey, const Routine& routine) { return Find(nMonoKey, routine.Id()); }
    Updater* GetCoroutine(const Ref<Component>& owner, const Routine& routine);

    // Those that an owner doesn't have are passed over.
    void PauseCoroutine(const Ref<Component>& owner, const Routine& key);
    void ResumeCoroutine(const Ref<Component>& owner, const Routine& key);
    bool RemoveCoroutine(const Ref<Component>& owner, const Routine& key);
    bool RemoveGlobalCoroutine(const Routine& key);
    void RemoveAllCoroutines(const Ref<Component>& owner);
    void Clear(); // every owner's
    size_t Count() const;

    /// Fades a sprite in or out, whichever leads towards fTargetAlpha, all the way: alpha changes by 1 in fFadeTime
    /// seconds of game time. A sprite has one fade at a time.
    Routine AddFadeCoroutine(Ref<Component> owner, Ref<Kit2dSprite> sprite, float fTargetAlpha, float fFadeTime,
                             bool bFirstUpdate = true);
    void RemoveFadeCoroutine(const Ref<Component>& owner, const Ref<Kit2dSprite>& sprite);
    static Routine FadeBlind(Ref<Kit2dSprite> sprite, float fTargetAlpha, float fFadeTime);

    static Routine TestRoutine(); // passes for ever

    /// Called with what a routine threw, once it is removed and logged.
    inline static PerRun<std::function<void(std::exception_ptr)>> OnErrorEvent;

    void OnAfterFrame() override;

private:
    struct CoroutineList { // of one owner, in the order of their registration; never empty
        Life owner;
        std::vector<Updater> routines;
    };
    void OnDestroyCall() override { Clear(); }
    CoroutineList* Find(int nMonoKey);
    Updater* Find(int nMonoKey, const void* routine); // by Routine::Id
    void Update(int nMonoKey, Updater& updater, bool registered = true);
    static void StartProcess(Updater* updater);
    void Fail(const char* routine); // with the exception being handled
    bool Remove(int nMonoKey, const void* routine);
    void RemoveAll(int nMonoKey);

    std::vector<CoroutineList> m_ObjectList;              // in the order in which the owners came
    unsigned changeCount = 0;                             // counts additions and removals: Updaters may have moved
    const void* m_LastRoutine = nullptr;                  // the one registered last
    std::unordered_map<int, Routine> m_FadeCoroutineList; // by the sprite's id
};
