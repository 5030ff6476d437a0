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

/// The same for all members of a plain struct, which a manager has as a base.
///     class SkillTreeManager : public SingletonGameObject<SkillTreeManager>, public OfHero<HeroSkills> {
template <class T, int Span>
class AllPerSpan : public T, PerSpanBase {
protected:
    AllPerSpan() : PerSpanBase(Span) {}

private:
    void Reset() final { static_cast<T&>(*this) = T(); }
};
template <class T>
using OfAccount = AllPerSpan<T, 1>;
template <class T>
using OfHero = AllPerSpan<T, 2>;

inline void EndAccount() { PerSpanBase::End(1); }
inline void EndHero() { PerSpanBase::End(2); }
