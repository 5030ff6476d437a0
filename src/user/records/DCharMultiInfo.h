#pragma once
#include <memory>
#include <string>

class ByteArray;

/// Another player's character in the field: its look and basic stats.
struct DCharMultiInfo {
    /// Throws FormatError if there are fewer than 61 bytes.
    DCharMultiInfo(std::string name, const std::shared_ptr<ByteArray>& byteArray);

    int cid = 0, UID = 0;
    std::string name;
    uint8_t job = 0, gender = 0;
    int16_t level = 0;
    int exp = 0; // not sent by the server
    uint8_t face = 0, hair = 0, hair_color = 0;
    int16_t weapon = 0;
    int shield = 0;
    uint8_t weapon_grind = 0, shield_grind = 0;
    int16_t c_helmet = 0, c_bag = 0, c_armor = 0, c_pants = 0, c_weapon = 0; // "bag" is the cape
    int16_t c_helmet_color = 0, c_bag_color = 0, c_armor_color = 0, c_pants_color = 0, c_weapon_color = 0;
    int maxHP = 0, mapMP = 0; // mapMP: maximum mana or fury
    int16_t pet1 = 0, pet2 = 0, pet3 = 0;

    std::string ToString() const;
};
