#pragma once
#include <utility>

/// A hook that a lower library calls and a higher one implements. Exactly one file implements it, before the app
/// starts:
///     inline constinit FromAbove<bool(int itemId)> IsItemWorn;       // in ground
///     ANSWER(IsItemWorn, [](int id) { return OwnBag().Wears(id); }); // in the game
/// Without an implementation, a call does nothing and returns a default value: false, 0 or null. (Within a library, use
/// a plain function, whose header names the folder that defines it.)
template <class Signature>
class FromAbove;

template <class R, class... Args>
class FromAbove<R(Args...)> {
public:
    R operator()(Args... args) const { return answer ? answer(std::forward<Args>(args)...) : R(); }
    bool Is(R (*function)(Args...)) {
        answer = function;
        return true;
    }

private:
    R (*answer)(Args...) = nullptr;
};

#define ANSWER(question, ...) ANSWER_AS(__COUNTER__, question, __VA_ARGS__)
#define ANSWER_AS(number, ...) ANSWER_NAMED(number, __VA_ARGS__)
#define ANSWER_NAMED(number, question, ...) static const bool answer##number = question.Is(__VA_ARGS__)
