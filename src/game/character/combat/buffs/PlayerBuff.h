#pragma once
#include "game/character/combat/buffs/ACharacterBuff.h"

class PlayerCharacterInit;
class UserCharacterData;
struct SkillData;

/// The buffs on a player's character, and its aura. The list is that of the character's data: add and remove there.
class PlayerBuff : public ACharacterBuff {
public:
    void SetupEvents(const Ref<PlayerCharacterInit>& root);
    /// Binds to the character's data. With the same data again, what is shown stays.
    void SetData();

    // An aura is a skill whose buffs last while it is switched on.

    bool IsAuraRequesting = false; // the server has yet to answer a switch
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
