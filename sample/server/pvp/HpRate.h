#pragma once
#include "sample/server/account/Belongings.h"

/// A match multiplies the life of those who fight in it, so that blows among players don't kill at once.
struct HpRate {
    using OfThisRun = void;
    int thousandths = 1000;
};
inline int FullHp(const OwnedCharacter& character) {
    const HpRate* rate = character.Kept<HpRate>();
    return static_cast<int>(int64_t{character.MaxHp()} * (rate ? rate->thousandths : 1000) / 1000);
}
