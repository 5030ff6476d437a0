#include "user/pets/UserPetData.h"

#include "ground/data/tables/pets/PetGameData.h"
#include "ground/net/wire/RecordReader.h"
#include "user/pets/DCharPetEquip.h"

UserPetData::UserPetData(int equipCid, const DCharPetEquip& record) {
    Equip(record.no, equipCid);
    m_nSeq = record.pet_seq;
    m_nId = record.pet_id;
    m_nAttrStone = record.attr_stone;
    m_nLevelExp = record.pet_exp;
    m_nSkillId = record.skill_id;
    m_nExp_Skill = record.skill_exp;
    m_nSkillGrade = record.skill_dmg_value;
    m_nItemId = record.item_id;
    m_nItemAttackValue = record.item_attack_value;
    m_nItemOptionIndex = record.item_option_index;
    m_nItemOptionValue = record.item_value;
}

UserPetData::UserPetData(int equipCid, int petId, int64_t seq, uint8_t skillGrade, uint8_t tradeFlag)
    : m_nSeq(seq), m_nId(petId), tradeFlag(tradeFlag), m_nSkillGrade(skillGrade), m_nEquipCid(equipCid) {
    if (const PetGameData* kind = m_PetData()) m_nSkillId = kind->m_nSkill_Id;
}

UserPetData::UserPetData(int equipCid, const PetGameData& kind) : UserPetData(equipCid, 0, kind) {}

UserPetData::UserPetData(int equipCid, uint8_t equipIndex, const PetGameData& kind) {
    Equip(equipIndex, equipCid);
    BecomeKind(kind);
}

UserPetData::UserPetData(const PetGameData& kind, const UserPetData& source) {
    SetPetData(source);
    BecomeKind(kind);
}

void UserPetData::BecomeKind(const PetGameData& kind) {
    m_nId = kind.m_nId;
    m_nSkillId = kind.m_nSkill_Id;
    m_nAttrStone = kind.m_nAttributeType;
}

UserPetData::UserPetData(const GSObject& record, E_PETDATA_INIT_TYPE form) {
    if (form == E_PETDATA_INIT_TYPE::ReadKey) {
        *this = UserPetData(0, DCharPetEquip(record));
        return;
    }
    const RecordReader read("pet", record);
    auto bytes = read.Bytes("0");
    int16_t id;
    bytes(m_nSeq)(id)(m_nSkillId)(m_nExp_Skill)(m_nLevelExp)(m_nAttrStone)(m_nSkillGrade);
    m_nId = id;
    if (form == E_PETDATA_INIT_TYPE::ReadByte) bytes(tradeFlag);
    else read("f", tradeFlag);
    if (read.Has("1")) read.Bytes("1")(m_nItemAttackValue)(m_nItemId)(m_nItemOptionIndex)(m_nItemOptionValue);
}

void UserPetData::SetUserPetData(const GSObject& exchangeRecord) {
    const RecordReader read("traded pet", exchangeRecord);
    UserPetData pet;
    pet.m_nId = read.Get<int16_t>("3");
    read("1", pet.m_nSeq)("2", pet.m_nEquipCid)("6", pet.m_nLevelExp)("7", pet.m_nAttrStone)("f", pet.tradeFlag);
    read("4", pet.m_nSkillId)("5", pet.m_nExp_Skill)("s", pet.m_nSkillGrade);
    read("m", pet.m_nItemId)("j", pet.m_nItemOptionIndex)("k", pet.m_nItemOptionValue)("l", pet.m_nItemAttackValue);
    *this = pet;
}

void UserPetData::SetPetData(const UserPetData& source) {
    UserPetData pet = source;
    pet.m_nLevelExp = m_nLevelExp;
    pet.m_nEquipIndex = m_nEquipIndex;
    pet.m_nPlusSkillLevel = m_nPlusSkillLevel;
    pet.m_nHousingState = m_nHousingState;
    pet.m_HousingPlacedFloor = m_HousingPlacedFloor;
    pet.isLocked.reset();
    *this = pet;
}

std::shared_ptr<UserPetData> UserPetData::Clone() const {
    const auto pet = std::make_shared<UserPetData>(*this);
    pet->IsNew = false;
    pet->m_HousingPlacedFloor = -1;
    pet->ResetPlusSkillLevel();
    return pet;
}
