#pragma once
#include "combat/AChargeSkillProcess.h"
#include "combat/PlayerBaseAttack.h"
#include "data/tables/ValueSets.h"

/// Whose charge skill it is, and its tiers.
struct ChargeSkillSetup {
    int cid;
    JobBaseType job;
    WeaponType weapon;
    std::vector<const SkillData*> chargeList;
    Ref<PlayerBaseAttack> attack;
    bool isPlayer;
};

/// Releases the attack of the tier that was reached.
class ChargeAttackSkillProcess : public AChargeSkillProcess {
public:
    ChargeAttackSkillProcess(const ChargeSkillSetup&, PlayerBaseAttack::Groups tiers) { PENDING("charge skills"); }
};

/// Works while it is held, and may end in an attack.
class ChargeChannelingSkillProcess : public AChargeSkillProcess {
public:
    ChargeChannelingSkillProcess(const ChargeSkillSetup&, PlayerBaseAttack::Group release) { PENDING("charge skills"); }
};

/// Hits again and again while it is held.
class ChargeDotSkillProcess : public AChargeSkillProcess {
public:
    explicit ChargeDotSkillProcess(const ChargeSkillSetup&) { PENDING("charge skills"); }
};
