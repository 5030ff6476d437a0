#include "user/pets/DCharPetEquip.h"

#include "engine/Format.h"
#include "ground/net/wire/RecordReader.h"
#include "user/pets/UserPetData.h"

DCharPetEquip::DCharPetEquip(const GSObject& record) {
    const RecordReader read("equipped pet", record);
    read("1", no)("2", pet_seq)("3", pet_id)("4", skill_id)("5", pet_exp)("6", attr_stone);
    read("s", skill_dmg_value)("e", skill_exp);
    read("m", item_id)("j", item_option_index)("k", item_value)("l", item_attack_value);
}

DCharPetEquip::DCharPetEquip(const UserPetData& pet)
    : no(pet.m_nEquipIndex), pet_seq(pet.m_nId), skill_id(pet.m_nSkillId), pet_exp(pet.m_nLevelExp),
      attr_stone(pet.m_nAttrStone), skill_dmg_value(pet.m_nSkillGrade), skill_exp(pet.m_nExp_Skill),
      item_id(pet.m_nItemId), item_option_index(pet.m_nItemOptionIndex), item_value(pet.m_nItemOptionValue),
      item_attack_value(pet.m_nItemAttackValue) {}

std::string DCharPetEquip::ToString() const {
    return Format(" no : {0} pet_seq : {1} pet_id : {2} skill_id : {3} pet_exp : {4} attr_stone : {5}"
                  " skill_dmg_value : {6}",
                  no, pet_seq, pet_id, skill_id, pet_exp, attr_stone, skill_dmg_value);
}
