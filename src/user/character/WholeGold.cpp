#include "user/character/WholeGold.h"

#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

void SetWholeGold(int gold) {
    GrantWaitingRewards();
    OwnData().SetGold(gold);
}
