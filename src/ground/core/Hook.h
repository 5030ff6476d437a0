#pragma once
#include <utility>

/// A hook that a lower library calls and a higher one implements. Exactly one file implements it, before the app
/// starts:
///     inline constinit Hook<bool(int itemId)> IsItemWorn;                    // in ground
///     IMPLEMENT_HOOK(IsItemWorn, [](int id) { return OwnBag().Wears(id); }); // in the game
/// Without an implementation, a call does nothing and returns a default value: false, 0 or null. (Within a library, use
/// a plain function, whose header names the folder that defines it.)
template <class Signature>
class Hook;

template <class R, class... Args>
class Hook<R(Args...)> {
public:
    R operator()(Args... args) const { return implementation ? implementation(std::forward<Args>(args)...) : R(); }
    bool Implement(R (*function)(Args...)) {
        implementation = function;
        return true;
    }

private:
    R (*implementation)(Args...) = nullptr;
};

#define IMPLEMENT_HOOK(hook, ...) IMPLEMENT_HOOK_AS(__COUNTER__, hook, __VA_ARGS__)
#define IMPLEMENT_HOOK_AS(number, ...) IMPLEMENT_HOOK_NAMED(number, __VA_ARGS__)
#define IMPLEMENT_HOOK_NAMED(number, hook, ...) static const bool isHookSet##number = hook.Implement(__VA_ARGS__)
