#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

class AChargeSkillProcess;
struct PlayerAttackData;

/// The attacks of a player's character.
class PlayerBaseAttack : public Component {
public:
    Signal<const std::shared_ptr<PlayerAttackData>&> OnPlayerAttackStart, OnPlayerAttackContinue, OnCancelAttack;
    Signal<const Ref<AChargeSkillProcess>&> OnStartCharge, OnChangeChargeTier, OnStopCharge, OnChargeAttack;
};
