#pragma once
#include "ground/data/tables/jobs/CharacteristicData.h"
#include "sample/server/account/Belongings.h"

template <> inline constexpr auto rowKey<CharacteristicData> = &CharacteristicData::id;

/// A character's skill tree. New characters know their job's first skills, which are on their buttons.
struct LearnedSkills {
    /// Also grants the enchant points for levels reached since the last call.
    static LearnedSkills& Of(OwnedCharacter& character);

    std::map<int, const CharacteristicData*> learned; // the row of the level reached, by PlaceOf
    std::array<int, 3> slots{-1, -1, -1};             // the skills on the buttons, by PlaceOf; -1: empty
    int enchantPoints = 0, grantedPoints = 0;

    static int PlaceOf(const CharacteristicData& row);
    int SkillIn(int slot) const;                     // slots count from 0; returns 0 if empty
    std::shared_ptr<ByteArray> Page(int page) const; // pages count from 1
    bool AreMoreThanAtFirst() const;                 // whether there is anything to forget
    void Learn(int rowId);                           // without checks or cost
    void Forget(uint8_t job);                        // all but the job's first skills; also clears the slots
    SAVED_FIELDS(learned, slots, enchantPoints, grantedPoints, grantedUpTo)

private:
    int grantedUpTo = 0; // the level up to which enchant points were granted
};
