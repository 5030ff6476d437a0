#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// A character's attacks and skills.
class ACharacterAttack : public Component {
public:
    static Ref<ACharacterAttack> OfPlayer() { return PENDING("the own character's attacks", Ref<ACharacterAttack>()); }
    int GetAutoPriority() const { return PENDING("equipped skills", 0); }
    /// The unscaled time from which the skill of the pet in slot 0 to 2 can be used again.
    float GetPetSkillCoolTime(int slot) const { return PENDING("pet skills", 0.f); }
};
