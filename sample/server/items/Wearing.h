#pragma once
#include "sample/server/account/Belongings.h"

/// Into the bag, however full that is. Nothing for an empty place.
void TakeOff(OwnedCharacter& character, ITEM_POS place);
/// The same for what can't be worn any more after a change of gender.
void TakeOffWhatDoesntSuit(OwnedCharacter& character);
