#pragma once
#include "engine/Errors.h"

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <source_location>
#include <utility>

/// What a routine that the engine steps (Component::StartRoutine) waits for; nothing waits for the next frame.
struct RoutineWait {
    enum class Until { NextFrame, Seconds, FixedStep, EndOfFrame, Done } until = Until::NextFrame;
    float seconds = 0;          // Seconds: of game time
    std::function<bool()> done; // Done: asked once a frame
};
using Yield = std::shared_ptr<const RoutineWait>;

/// A resumable function: it runs from one co_yield to the next each time it is stepped. Write it as a member function
/// or a plain function that takes its arguments by value; a lambda's captures would be gone before it ends.
///     Routine CutIn::DeactivateAfter(float seconds) {
///         co_yield CoroutineManager::Wait(seconds);
///         Object().SetActive(false);
///     }
/// Copies are the same routine. What steps it must end with its owner.
class Routine {
public:
    struct promise_type {
        int holders = 0;
        bool running = false;
        Yield current;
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
        std::suspend_always yield_value(Yield wait) {
            current = std::move(wait);
            return {};
        }
        /// A wait object of the game's own: the routine goes on at once if it has nothing to wait for.
        template <class W>
            requires requires(const W& wait) { wait.keepWaiting(); }
        auto yield_value(W wait) {
            struct Pause : std::suspend_always {
                bool passes;
                bool await_ready() const noexcept { return passes; }
            } pause{{}, !wait.keepWaiting()};
            current = std::make_shared<RoutineWait>(
                RoutineWait{RoutineWait::Until::Done, 0, [wait = std::move(wait)] { return !wait.keepWaiting(); }});
            return pause;
        }
        /// Any other value waits for nothing in particular.
        template <class T>
            requires(!std::is_convertible_v<T, Yield> && !requires(const T& wait) { wait.keepWaiting(); })
        std::suspend_always yield_value(T&&) {
            if (current) current = nullptr;
            return {};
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
        if (handle.done()) return false;
        const Routine keep = *this; // it may drop every other copy of itself, this one included
        state.running = true;
        keep.handle.resume();
        state.running = false;
        if (!keep.handle.done()) return true;
        if (state.thrown) std::rethrow_exception(std::exchange(state.thrown, nullptr));
        return false;
    }
    bool Finished() const { return handle.done(); }
    /// The function it runs, as the code writes it.
    const char* Name() const { return handle.promise().name; }
    /// The last yielded value.
    const Yield& Current() const { return handle.promise().current; }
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
    Handle handle = nullptr;
};

template <>
struct std::hash<Routine> {
    size_t operator()(const Routine& routine) const { return std::hash<const void*>()(routine.Id()); }
};
