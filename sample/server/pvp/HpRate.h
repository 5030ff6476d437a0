#pragma once
#include "sample/server/account/Belongings.h"

/// Fighters in a match have several times their HP, so that players don't kill each other immediately.
struct HpRate {
    using NotSaved = void;
    int thousandths = 1000;
};
inline int FullHp(const OwnedCharacter& character) {
    const HpRate* rate = character.Kept<HpRate>();
    return static_cast<int>(int64_t{character.MaxHp()} * (rate ? rate->thousandths : 1000) / 1000);
}
