#pragma once
#include "engine/Errors.h"
#include "engine/Ref.h"

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <source_location>
#include <string_view>
#include <utility>

/// What a routine waits for before its next step. Component::StartRoutine and the game's CoroutineManager both support
/// these.
struct RoutineWait {
    enum class Until {
        NextFrame,
        Seconds,     // game time
        RealSeconds, // real time, which goes on while game time is stopped
        FixedStep,
        EndOfFrame,
        Done,
        Resumed, // until other code resumes the routine, if its runner supports this
        Never,   // the routine ends here
    } until = Until::NextFrame;
    float seconds = 0;
    std::function<bool()> done; // for Done: called once a frame
};
using Yield = RoutineWait;

/// A coroutine: each step runs it to the next co_yield. Write it as a plain function, or as a member function of a
/// Mortal: then it ends when that object is destroyed. Pass arguments by value.
///     Routine CutIn::DeactivateAfter(float seconds) {
///         co_yield CoroutineManager::Wait(seconds);
///         co_yield FadeOut(); // another routine: it starts immediately, and this one continues when it has ended
///         co_yield nullptr;   // waits for the next frame
///         Object().SetActive(false);
///     }
/// Copies refer to the same routine.
class Routine {
public:
    struct promise_type {
        promise_type() = default;
        template <class Self>
        requires std::is_convertible_v<Self*, const Mortal*> promise_type(Self& self, auto&...) : self(&self) {}

        int holders = 0;
        bool running = false;
        Life self;
        std::unique_ptr<Routine> inner; // the routine that this one waits for
        RoutineWait current;
        std::exception_ptr thrown;
        const char* name = "";

        Routine get_return_object(std::source_location function = std::source_location::current()) {
            name = function.function_name();
            return Routine(Handle::from_promise(*this));
        }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { thrown = std::current_exception(); }

        std::suspend_always yield_value(std::nullptr_t) {
            current.until = RoutineWait::Until::NextFrame;
            return {};
        }
        std::suspend_always yield_value(RoutineWait wait) {
            current = std::move(wait);
            return {};
        }
        std::suspend_always yield_value(Routine routine);
        /// For the game's own wait objects. The routine continues immediately if there is nothing to wait for.
        template <class W>
        requires requires(const W& wait) { wait.keepWaiting(); }
        auto yield_value(W wait) {
            struct Pause : std::suspend_always {
                bool passes;
                bool await_ready() const noexcept { return passes; }
            } pause{{}, !wait.keepWaiting()};
            current = {RoutineWait::Until::Done, 0, [wait = std::move(wait)] { return !wait.keepWaiting(); }};
            return pause;
        }
        void await_transform(auto&&) = delete; // routines use co_yield, never co_await
    };

    Routine() = default;
    Routine(std::nullptr_t) {}
    Routine(const Routine& other) : Routine(other.handle) {}
    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
    Routine& operator=(Routine other) noexcept {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Routine() {
        if (handle && --handle.promise().holders == 0) handle.destroy();
    }

    /// Runs to the next co_yield, and returns true while there is more to do. An exception in the function is rethrown
    /// here, once.
    bool Step() const {
        promise_type& state = handle.promise();
        if (state.running) return true; // the routine called this itself
        if (Finished()) return false;
        const Routine keep = *this; // the step may destroy all other copies of this routine, even *this
        state.running = true;
        if (!state.inner) keep.handle.resume();
        if (state.inner) [[unlikely]] keep.StepInner();
        state.running = false;
        if (!keep.Finished()) return true;
        if (state.thrown) std::rethrow_exception(std::exchange(state.thrown, nullptr));
        return false;
    }
    bool Finished() const { return handle.done() || handle.promise().self.Ended(); }
    /// The name of its function, as written in the code.
    const char* Name() const { return handle.promise().name; }
    /// What the routine is waiting for.
    const RoutineWait& Current() const { return handle.promise().current; }
    /// Routines can't start over.
    void Reset() const { throw NotSupportedError("a routine can't be restarted"); }

    explicit operator bool() const { return static_cast<bool>(handle); }
    bool operator==(const Routine& other) const { return handle == other.handle; }
    const void* Id() const { return handle ? handle.address() : nullptr; }

private:
    using Handle = std::coroutine_handle<promise_type>;
    explicit Routine(Handle handle) : handle(handle) {
        if (handle) handle.promise().holders++;
    }
    void StepInner() const;
    Handle handle = nullptr;
};

/// Rejects parameters that may be destroyed before the routine ends. For a member function, the object is the first
/// parameter.
template <class First, class... Rest>
struct std::coroutine_traits<Routine, First, Rest...> {
    template <class T>
    static constexpr bool isValue = !std::is_reference_v<T> && !std::is_same_v<T, std::string_view>;
    using Self = std::remove_reference_t<First>;
    static_assert(isValue<First> || std::is_convertible_v<Self*, const Mortal*>,
                  "a routine takes its arguments by value, is no lambda, and is a member only of a Mortal");
    static_assert((isValue<Rest> && ...), "a routine takes its arguments by value");
    using promise_type = Routine::promise_type;
};

template <>
struct std::hash<Routine> {
    size_t operator()(const Routine& routine) const { return std::hash<const void*>()(routine.Id()); }
};
