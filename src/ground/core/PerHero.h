#pragma once
#include "engine/PerRun.h"

// State that says whose it is. Managers last for the run; what they know of an account or a hero is declared as one of
// these, as a member or a static, and nobody needs to clear it. A reconnect changes neither.
//     PerHero<std::vector<int>> offers;
//     PerAccount<int> friendCount = 0;

/// Forgotten at the title, before anybody signs in anew.
template <class T>
using PerAccount = PerSpan<T, 1>;

/// Forgotten when a hero is chosen in the lobby, before the server tells of him, and with the account.
template <class T>
using PerHero = PerSpan<T, 2>;

/// The same as the base of a manager that is all state: `class M : public OfAccount<MState>` has the members of MState.
template <class T>
class OfAccount : public T, PerSpanBase {
protected:
    OfAccount() : PerSpanBase(1) {}

private:
    void Reset() final { static_cast<T&>(*this) = T(); }
};

inline void EndAccount() { PerSpanBase::End(1); }
inline void EndHero() { PerSpanBase::End(2); }
