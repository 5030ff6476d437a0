#pragma once

class ACharacterHealth;
struct BuffGameData;
struct BuffTimeData;

enum class E_STATUS_EFFECT_TYPE : int {
    MoveSpeedUp = 0, AttackPrevent = 1, AbilityUsagePrevent = 2, MovementPrevent = 3, Shield = 4, HitCancled = 5,
};

/// What a buff does to its bearer besides the stats: it stuns, puts to sleep, roots, silences, shields or speeds up.
/// Most do none of these. Effects are counted, so that each needs its own end.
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

// The buff's own, from when it shows on a figure until it goes.
void ApplyStatusEffect(BuffTimeData& buff, const Ref<ACharacterHealth>& health);
void UndoStatusEffect(BuffTimeData& buff); // nothing for one that wasn't applied
