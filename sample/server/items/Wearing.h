#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/tables/items/GiftData.h"
#include "sample/server/account/Belongings.h"

/// Equips the item, and shows it to others. Refuses if it doesn't suit the hero.
void PutOn(User& user, OwnedItem& item);
/// Moves the item worn there into the bag, even if that is full. Does nothing if there is none.
void TakeOff(OwnedCharacter& character, ITEM_POS place);
/// After a change of gender: takes off everything that the character can't wear any more.
void TakeOffWhatDoesntSuit(OwnedCharacter& character);
/// Whether a job can wear items for `wanted`: its own, and its previous job's if both use the same weapons.
bool SuitsJob(JobBaseType wanted, JobBaseType job);
/// Whether the item is for this gender and job, at any level.
bool IsMadeFor(const ItemData_DB& kind, const OwnedCharacter& character);
/// Adapts a prize to the character: replaces a weapon for another job by the weakest one of the character's own kind
/// that is at least as strong.
GiftData PrizeFor(const OwnedCharacter& character, GiftData prize);
