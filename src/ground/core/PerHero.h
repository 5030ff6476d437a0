#pragma once
#include "engine/PerRun.h"

// State of an account or a hero, which is reset automatically. Managers live for the whole run, so they declare such
// state with these types, as a member or a static. A reconnect keeps it.
//     PerHero<std::vector<int>> offers;
//     PerAccount<int> friendCount = 0;

/// Reset at the title screen, before the next sign-in.
template <class T>
using PerAccount = PerSpan<T, 1>;

/// Reset when a hero is chosen in the lobby, before the server sends that hero's data; and whenever PerAccount is
/// reset.
template <class T>
using PerHero = PerSpan<T, 2>;

/// Resets all members of a plain struct together. The manager inherits from it:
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
