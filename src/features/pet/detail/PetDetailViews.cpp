#include "features/pet/detail/PetDetailViews.h"

COMPONENT(Pet_Detail_Info);
COMPONENT(Pet_Detail_EquipWeapon);
COMPONENT(Pet_Detail_Attribute);
COMPONENT(Pet_Detail_Combo);
COMPONENT(Pet_Detail_Set);
