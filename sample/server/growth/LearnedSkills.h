#pragma once
#include "ground/data/tables/jobs/CharacteristicData.h"
#include "sample/server/account/Belongings.h"

template <> inline constexpr auto rowKey<CharacteristicData> = &CharacteristicData::id;

/// A character's skill tree. A new one has the skills that its job begins with, and those are on its buttons.
struct LearnedSkills {
    /// With the enchant points of the levels that the character has reached by now.
    static LearnedSkills& Of(OwnedCharacter& character);

    std::map<int, const CharacteristicData*> learned; // the level reached, by PlaceOf
    std::array<int, 3> slots{-1, -1, -1};             // places; -1 is empty
    int enchantPoints = 0, grantedPoints = 0;

    static int PlaceOf(const CharacteristicData& row);
    int SkillIn(int slot) const;                     // from 0; 0 for an empty one
    std::shared_ptr<ByteArray> Page(int page) const; // from 1
    bool AreMoreThanAtFirst() const;                 // else there is nothing to forget
    void Learn(int rowId);                           // without asking or charging anything
    void Forget(uint8_t job);                        // all but what the job begins with; the slots are empty then
    LASTS(learned, slots, enchantPoints, grantedPoints, grantedUpTo)

private:
    int grantedUpTo = 0; // a level
};
