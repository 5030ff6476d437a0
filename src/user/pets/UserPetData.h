#pragma once
#include "user/goods/IOrvaneGoods.h"

class GSObject;
struct DCharPetEquip;
struct ItemGameData;
struct OptionGameData;
struct PetGameData;
struct SkillData;

enum class PetHousingState : int { None, FurnitureUpgrade, HouseUpgrade, PlayingInHouse, UsedForOther };
enum class E_SKILL_GRADE : int { BRONZE, SILVER, GOLD, RAINBOW, MAX };
/// The formats in which the server sends a pet: bytes including the trade flag, keys as in DCharPetEquip, or bytes with
/// the flag under a key.
enum class E_PETDATA_INIT_TYPE : int { ReadByte, ReadKey, ReadMix };

/// An owned pet, held by std::shared_ptr. Most members are values sent by the server. Level, damage, name and the like
/// are calculated from them and the tables on each call. A pet whose id isn't in the table has no name, level 0 and no
/// base damage.
class UserPetData final : public IOrvaneGoods {
public:
    UserPetData() = default;
    UserPetData(int equipCid, const DCharPetEquip& record);
    UserPetData(int equipCid, int petId, int64_t seq = 0, uint8_t skillGrade = 0, uint8_t tradeFlag = 0);
    UserPetData(int equipCid, const PetGameData& kind);
    UserPetData(int equipCid, uint8_t equipIndex, const PetGameData& kind);
    UserPetData(const PetGameData& kind, const UserPetData& source); // the evolved form of `source`
    /// These throw and change nothing if the record is too short or has wrong types.
    UserPetData(const GSObject& record, E_PETDATA_INIT_TYPE form);
    void SetUserPetData(const GSObject& exchangeRecord);
    /// Copies everything except level experience, equip position, bonus skill levels, lock and state in the house.
    void SetPetData(const UserPetData& source);
    /// A copy that isn't new, isn't placed in the house, and has no bonus skill levels.
    std::shared_ptr<UserPetData> Clone() const;

    int64_t m_nSeq = 0;
    int m_nId = 0;
    uint8_t m_nAttrStone = 0;
    uint8_t tradeFlag = 0;
    bool IsNew = false;
    int pet_enchant_count = 0, awaken_skill_id = 0;

    const PetGameData* m_PetData() const;
    bool canTrade() const; // has the trade flag, and the market lists this kind
    /// Evolves the pet to its next kind; false if there is none.
    bool UpgradePet();
    /// The lock is stored on the device, and only read once. After it was set to nullopt, the next call reads it again.
    bool IsLocked() const;
    void SetLocked(std::optional<bool> locked);

    // Level and strength.

    int16_t m_nLevelExp = 0;
    int m_nLevel() const;
    float m_fLevelExpPercent() const; // 0 to 1
    int m_nMaxLevel() const;
    int GetSuperLevelUp() const; // number of transcendences
    int m_nTransendenceCount() const;
    int m_nDamage() const;
    int m_nTotalDamage() const { return m_nDamage() + m_nItemAttackValue; }
    int m_nMagicDefence() const;
    std::string GetDefaultAttackString(bool bShowAddedStat) const; // "450(+340)", with the part in brackets in green

    // Its weapon.

    int16_t m_nItemId = 0; // 0 is none
    int16_t m_nItemAttackValue = 0, m_nItemOptionIndex = 0;
    uint8_t m_nItemOptionValue = 0;
    const ItemGameData* m_EquipItem() const;
    const OptionGameData* m_EquipItem_Option() const;

    // Its skill. Each level is a separate row.

    int16_t m_nSkillId = 0, m_nExp_Skill = 0;
    uint8_t m_nSkillGrade = 0;
    int m_nPlusSkillLevel = 0; // extra skill levels from the options of its character
    const SkillData* m_SkillData() const;
    const SkillData* m_BaseSkillData() const;
    std::string GetUserPetSkillName() const;
    std::string GetUserPetSkillDesc() const;
    int m_nSkillLevel() const;
    float m_fSkillExpPercent() const; // 0 to 1
    E_SKILL_GRADE m_eSkillGrade() const;
    void ResetPlusSkillLevel() { m_nPlusSkillLevel = 0; }
    void AddPlusSkillLevel(int levels) { m_nPlusSkillLevel += levels; }
    bool isSkillEnhanced() const { return m_nPlusSkillLevel > 0; }
    int m_nFinalSkillLevel() const { return m_nSkillLevel() + m_nPlusSkillLevel; }
    std::string m_strFinalSkillLevel() const; // "+3", in green if there is a bonus
    int m_nDefaultSkillDamage() const;
    int m_nBaseSkillDamage() const;
    int m_nGradeBonus_SkillDamage() const;
    int m_nLevelBonus_SkillDamage() const { return m_nDefaultSkillDamage() - m_nBaseSkillDamage(); }
    int m_nFinalSkillDamage() const { return m_nDefaultSkillDamage() + m_nGradeBonus_SkillDamage(); }
    int m_nSkillDamage() const { return m_nFinalSkillDamage(); }

    // Where the pet is.

    int m_nEquipCid = 0;
    uint8_t m_nEquipIndex = 0; // 1 to 3
    bool IsEquipped() const { return m_nEquipCid > 0; }
    void Equip(uint8_t position, int cid) {
        m_nEquipIndex = position;
        m_nEquipCid = cid;
    }
    void Equip(int cid) { m_nEquipCid = cid; }
    void UnEquip() { Equip(0, 0); }

    int m_nHousingState = 0; // what it does in the house, as sent by the server
    int m_HousingPlacedFloor = -1;
    bool IsUsedForHousing() const { return m_nHousingState != 0; }
    bool IsPlacedInHouse() const { return m_HousingPlacedFloor != -1; }
    PetHousingState m_eHousingState() const;
    void SetHousingState(PetHousingState state); // UsedForOther is ignored
    void SetHousingState(int marker) { m_nHousingState = marker; }

    // IOrvaneGoods.

    E_GIFT_TYPE GetOrvaneGoodsType() const override { return E_GIFT_TYPE::PET; }
    std::optional<GiftData> ToGiftData() const override { return GiftData(E_GIFT_TYPE::PET, m_nId, 1); }
    std::string GetLog() const override;
    void OnGain(bool isNew) override;
    int64_t GetSequence() const override { return m_nSeq; }
    std::string GetName() const override;
    int GetIcon() const override;
    int CompareTo(const IOrvaneGoods* other) const override; // higher grade first, then lower serial number
    Goods CreateGachaEffect() override;
    Goods SetNewIcon(bool showNewIcon) override;

private:
    void BecomeKind(const PetGameData& kind);
    int AtLevel(int first, int last) const;
    mutable std::optional<bool> isLocked;
};
