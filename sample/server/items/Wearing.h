#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/tables/items/GiftData.h"
#include "sample/server/account/Belongings.h"

/// In its place, where the others see it. Refuses what doesn't suit the hero.
void PutOn(User& user, OwnedItem& item);
/// Into the bag, however full that is. Nothing for an empty place.
void TakeOff(OwnedCharacter& character, ITEM_POS place);
/// The same for what can't be worn any more after a change of gender.
void TakeOffWhatDoesntSuit(OwnedCharacter& character);
/// Whether a job can wear what was made for another: its own things, and those of the job it comes from if both fight
/// with the same weapons.
bool SuitsJob(JobBaseType wanted, JobBaseType job);
/// Whether a thing was made for somebody of this gender and job, whatever the level.
bool IsMadeFor(const ItemData_DB& kind, const OwnedCharacter& character);
/// A prize for whoever earns it: in place of a weapon for another job the weakest of his own kind that is no weaker.
GiftData PrizeFor(const OwnedCharacter& character, GiftData prize);
