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

/// What a routine waits for before its next step. Both runners know these: Component::StartRoutine and the game's own.
struct RoutineWait {
    enum class Until {
        NextFrame,
        Seconds,     // of game time
        RealSeconds, // they pass while the game's time stands still
        FixedStep,
        EndOfFrame,
        Done,
        Resumed, // by hand, where the runner offers that
        Never,   // the routine ends here
    } until = Until::NextFrame;
    float seconds = 0;
    std::function<bool()> done; // Done: asked once a frame
};
using Yield = RoutineWait;

/// A resumable function: it runs from one co_yield to the next each time it is stepped. Write it as a member function
/// of a Mortal, with which it ends, or as a plain function; arguments go by value.
///     Routine CutIn::DeactivateAfter(float seconds) {
///         co_yield CoroutineManager::Wait(seconds);
///         co_yield FadeOut(); // another routine: it starts at once, and this one goes on when it has ended
///         co_yield nullptr;   // the next frame
///         Object().SetActive(false);
///     }
/// Copies are the same routine.
class Routine {
public:
    struct promise_type {
        promise_type() = default;
        template <class Self>
        requires std::is_convertible_v<Self*, const Mortal*> promise_type(Self& self, auto&...) : self(&self) {}

        int holders = 0;
        bool running = false;
        Life self;
        std::unique_ptr<Routine> inner; // the one that it waits for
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
        /// A wait object of the game's own: the routine goes on at once if it has nothing to wait for.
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
        void await_transform(auto&&) = delete; // routines yield, they do not await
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

    /// Runs to the next co_yield: true while there is more to do. What the function throws comes out here, once.
    bool Step() const {
        promise_type& state = handle.promise();
        if (state.running) return true; // it steps itself
        if (Finished()) return false;
        const Routine keep = *this; // it may drop every other copy of itself, this one included
        state.running = true;
        if (!state.inner) keep.handle.resume();
        if (state.inner) [[unlikely]] keep.StepInner();
        state.running = false;
        if (!keep.Finished()) return true;
        if (state.thrown) std::rethrow_exception(std::exchange(state.thrown, nullptr));
        return false;
    }
    bool Finished() const { return handle.done() || handle.promise().self.Ended(); }
    /// The function it runs, as the code writes it.
    const char* Name() const { return handle.promise().name; }
    /// What it waits for.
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

/// Refuses what could be gone before the routine ends. A member function's object counts as its first parameter.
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
