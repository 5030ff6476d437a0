#pragma once
#include <utility>

/// Something that only a higher library knows or does, and that a lower one asks for. One file up there answers, before
/// the app starts:
///     inline constinit FromAbove<bool(int itemId)> IsItemWorn;       // in ground
///     ANSWER(IsItemWorn, [](int id) { return OwnBag().Wears(id); }); // in the game
/// Without an answer it is what its type begins with: false, 0, null, or nothing done. (Within a library it is a plain
/// function, whose header names the folder that defines it.)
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
