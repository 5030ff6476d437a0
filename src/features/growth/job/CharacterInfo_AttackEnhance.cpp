#include "features/growth/job/CharacterInfo_AttackEnhance.h"

#include "engine/Pending.h"

COMPONENT(CharacterInfo_AttackEnhance);

void CharacterInfo_AttackEnhance::Init() { PENDING("the panel of the basic attack"); }
