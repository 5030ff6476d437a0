#pragma once
#include <utility>

/// Something that only a higher floor knows or does, the game mostly, and that a lower one asks for. One file up there
/// answers, before the app starts:
///     inline constinit FromGame<bool(int itemId)> IsItemWorn;                                     // in ground
///     static const bool tellsWhatIsWorn = IsItemWorn.Is([](int id) { return OwnBag().Wears(id); }); // in the game
/// Without an answer it is what its type begins with: false, 0, null, or nothing done.
template <class Signature>
class FromGame;

template <class R, class... Args>
class FromGame<R(Args...)> {
public:
    R operator()(Args... args) const { return answer ? answer(std::forward<Args>(args)...) : R(); }
    bool Is(R (*function)(Args...)) {
        answer = function;
        return true;
    }

private:
    R (*answer)(Args...) = nullptr;
};
