#pragma once
#include <cstdint>
#include <string>

class GSObject;
class UserPetData;

/// The server's record of an equipped pet.
struct DCharPetEquip {
    DCharPetEquip() = default;
    explicit DCharPetEquip(const GSObject& record);
    /// For pets that don't exist on the server: pet_seq is the pet's id, and pet_id is 0.
    explicit DCharPetEquip(const UserPetData& pet);

    uint8_t no = 0; // the position, 1 to 3
    int64_t pet_seq = 0;
    int16_t pet_id = 0, skill_id = 0, pet_exp = 0;
    uint8_t attr_stone = 0, skill_dmg_value = 0;
    int16_t skill_exp = 0;
    int16_t item_id = 0, item_option_index = 0; // the pet's weapon; 0 is none
    uint8_t item_value = 0;
    int16_t item_attack_value = 0;

    std::string ToString() const;
};
