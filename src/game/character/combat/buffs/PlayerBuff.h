#pragma once
#include "game/character/combat/buffs/ACharacterBuff.h"

class PlayerCharacterInit;
class UserCharacterData;
struct SkillData;

/// The buffs on a player's character, and its aura. The list belongs to UserCharacterData: add and remove buffs there.
class PlayerBuff : public ACharacterBuff {
public:
    void SetupEvents(const Ref<PlayerCharacterInit>& root);
    /// Connects to the character's data. If the data is the same as before, the shown effects stay.
    void SetData();

    // An aura is a skill whose buffs last while it is switched on.

    bool IsAuraRequesting = false; // true while waiting for the reply to a request to switch the aura
    bool HasAura() const { return currAura != nullptr; }
    bool HasSameAura(int skillGroup) const;
    void AuraOn(int nSkill_Id, bool bAddBuff);
    void AuraOff(int nSkill_Id);
    void ClearAura();

    void OnBuffTimeEnd(int buffGroup) override;
    void Clear() override;

private:
    void Init(std::shared_ptr<UserCharacterData> data);
    void Unsubscribe();
    void ApplyAura();

    Ref<PlayerCharacterInit> playerInit;
    std::shared_ptr<UserCharacterData> ucd;
    const SkillData* currAura = nullptr;
};
