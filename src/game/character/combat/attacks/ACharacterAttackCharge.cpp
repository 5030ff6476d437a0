// Charge skills, used by holding the attack button.
#include "engine/Clock.h"
#include "game/character/combat/attacks/ACharacterAttack.h"
#include "game/character/combat/attacks/AChargeSkillProcess.h"
#include "game/character/effects/PlayerEffect.h"
#include "game/character/player/PlayerCharacterInit.h"

constexpr float attackChargeDelay = 0.5f; // a shorter press is a basic attack

void ACharacterAttack::SetChargeSkill(std::shared_ptr<AChargeSkillProcess> charge) {
    if (chargeSkill && AttackCharging()) chargeSkill->CancelChargeSkill();
    if (chargeSkill && charge) charge->coolTimeEnd = chargeSkill->coolTimeEnd;
    chargeSkill = std::move(charge);
    if (!chargeSkill) return;
    chargeSkill->OnChargeStart.Add(this, [this] { OnStartCharge(chargeSkill.get()); });
    chargeSkill->OnChangeChargeTier.Add(this, [this] { OnChangeChargeTier(chargeSkill.get()); });
    chargeSkill->OnChargeDot.Add(this, [this] { OnChargeDot(chargeSkill.get()); });
    chargeSkill->OnChannelingEnd.Add(this, &ACharacterAttack::ChargeEnd);
    chargeSkill->OnChargeAttack.Add(this, &ACharacterAttack::ChargeAttack);
}

bool ACharacterAttack::CanCharge() const { return chargeSkill && chargeSkill->coolTimeEnd < Clock::Time(); }
int ACharacterAttack::GetChargeCooltime() const { return chargeSkill ? chargeSkill->ChargeCoolTime() : 0; }

// Returns whether the button is used for charging in this frame.
bool ACharacterAttack::ProcessChargeInput() {
    attackPressTime = attackInput ? attackPressTime + Clock::DeltaTime() : 0;
    if (!chargeSkill) return false;
    const MovementStates state = CharacterState->movementState;
    const bool grounded = state == MovementStates::Idle || state == MovementStates::Move;

    if (AttackCharging()) {
        if (!attackInput) {
            chargeSkill->FinishChargeSkill();
            CharacterState->isCharging = false;
        } else if (grounded) {
            chargeSkill->UpdateChargeSkill();
        } else {
            chargeSkill->CancelChargeSkill();
        }
        return true;
    }
    if (!attackInput || !grounded || !CanCharge() || !chargeSkill->CanStartChargeSkill()) return false;

    const bool starts = attackPressTime > attackChargeDelay && (canConnectAttack() || AttackFinished());
    isYieldingNormalAttack = !starts;
    if (!starts) return true;
    BeginCharging();
    chargeSkill->StartChargeSkill();
    return true;
}

// Ends the current attack, then starts charging. In the other order, the attack's end would forget the charge's glow,
// which would then never disappear.
void ACharacterAttack::BeginCharging() {
    if (DropAttack()) OnPlayerAttackEnd();
    CharacterState->isCharging = true;
}

void ACharacterAttack::StartCharge(bool success) {
    if (!chargeSkill) return;
    if (!playerInit->IsPlayer()) BeginCharging();
    if (AttackCharging()) return chargeSkill->StartCharge(success);
    // The button was released before the reply. Other players have seen the charge start, so its end must be sent.
    chargeSkill->serverResponse = success;
    chargeSkill->CancelChargeSkill();
}

void ACharacterAttack::StopCharge(bool success) {
    CharacterState->isCharging = false;
    if (!chargeSkill) return;
    chargeSkill->CancelChargeSkill(); // also for other players: otherwise the glow would stay
    chargeSkill->StopCharge(success);
}

void ACharacterAttack::ChargeEnd() {
    CharacterState->isCharging = false;
    OnStopCharge(chargeSkill.get());
}

void ACharacterAttack::ChargeAttack(const Slot& chargeAttackData) {
    ChargeEnd();
    // Only for the hero: other players' clients send this attack themselves.
    if (playerInit->IsPlayer() && !CharacterState->isDying) Attack(chargeAttackData, !AttackFinished());
}

void ACharacterAttack::ClearChargeEffect() {
    if (chargeSkill && chargeSkill->ClearsEffect()) playerInit->playerEffect->ClearEffect(chargeSkill->cleanupEffectID);
}
