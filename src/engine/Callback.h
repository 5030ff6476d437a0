#pragma once
#include <memory>
#include <type_traits>
#include <utility>

/// A stored function, allocated on the heap. It compiles several times faster than a std::function, which matters for
/// events, observables and promises, as almost every file uses them.
struct CallbackBase {
    virtual ~CallbackBase() = default;
};
template <class... Args>
struct Callback : CallbackBase {
    virtual void operator()(Args... args) = 0;
};

template <class F, class... Args>
struct CallbackOf final : Callback<Args...> {
    explicit CallbackOf(F function) : function(std::move(function)) {}
    void operator()(Args... args) override { function(args...); }
    F function;
};
template <class... Args, class F>
std::unique_ptr<Callback<Args...>> MakeCallback(F function) {
    return std::unique_ptr<Callback<Args...>>(new CallbackOf<F, Args...>(std::move(function)));
}
