#pragma once

class ACharacterHealth;
struct BuffGameData;
struct BuffTimeData;

enum class E_STATUS_EFFECT_TYPE : int {
    MoveSpeedUp = 0, AttackPrevent = 1, AbilityUsagePrevent = 2, MovementPrevent = 3, Shield = 4, HitCancled = 5,
};

/// The effects of a buff on a character, apart from changing stats: it stuns, puts to sleep, roots, silences, shields
/// or speeds up. Most buffs do none of these. Effects are counted: each StartEffect needs an EndEffect.
class StatusEffect {
public:
    explicit StatusEffect(const BuffGameData& buff);

    bool ContainsOption(E_STATUS_EFFECT_TYPE option) const;
    void StartEffect(ACharacterHealth& health) const;
    void EndEffect(ACharacterHealth& health) const;

    struct Kind;

private:
    const BuffGameData* buff;
    const Kind* kind;
};

// Start and end the status effect of a buff, when it appears on a character and when it is removed.
void ApplyStatusEffect(BuffTimeData& buff, const Ref<ACharacterHealth>& health);
void UndoStatusEffect(BuffTimeData& buff); // does nothing if the effect wasn't applied
