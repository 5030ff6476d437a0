#pragma once
#include "sample/server/account/Belongings.h"

/// What can't be worn any more after a change of job or gender goes into the bag.
void TakeOffWhatDoesntSuit(OwnedCharacter& character);
