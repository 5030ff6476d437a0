#pragma once
#include "ground/core/ValueSets.h"

#include <array>
#include <cstdint>
#include <string>

class GSObject;

enum class E_DELETE_WAITING_STATE : int { NONE = 0, WAITING = 1, CLOSING = 2 }; // CLOSING: can be deleted now

/// One of the account's characters, as in the character list.
struct DCharSimpleInfo {
    DCharSimpleInfo() = default;
    explicit DCharSimpleInfo(const GSObject& record);

    int cid = -1;
    std::string name;
    uint8_t job = 1, gender = 1;
    int16_t level = 1;
    int exp = 0, job_exp = 0, m_nJobLevel = 0;
    int map_index = 0; // stage × 100 + map group
    uint8_t face = 0, hair = 0, hair_color = 0;
    int primary_weapon = 0, secondary_weapon = 0;
    uint8_t primary_weapon_grind = 0, secondary_weapon_grind = 0;
    int16_t c_helmet = 0, c_cape = 0, c_armor = 0, c_pants = 0, c_weapon = 0;
    int16_t m_nCostume_Helmet_Color = 0, m_nCostume_Cape_Color = 0, m_nCostume_Armoe_Color = 0,
            m_nCostume_Pants_Color = 0, m_nCostume_Weapon_Color = 0;
    std::array<int16_t, 3> equip_pet_id{}; // 0 is none
    int64_t insert_dt = 0;
    int guild_id = 0;
    std::string guild_name;

    JobBaseType m_eJobBaseType() const { return JobBaseType{job}; }
    GenderType m_eGenderType() const { return GenderType{gender}; }
    int m_nFaceCode() const { return gender == 1 ? job - 1 : job + 3; }
    bool m_bOnGuild() const { return guild_id != 0; }

    /// Milliseconds until a requested deletion can be completed; negative if none was requested.
    int64_t m_nDeleteWaitingTime() const { return deleteWaitingTime; }
    void SetDeleteWaitingTime(int64_t milliseconds) { deleteWaitingTime = milliseconds < 0 ? 0 : milliseconds; }
    E_DELETE_WAITING_STATE m_eWaitingState() const;
    void SetWaitingState(E_DELETE_WAITING_STATE state); // ignores everything except NONE
    std::string m_strWaitingTime_Hour() const;
    std::string m_strWaitingTime_Minute() const; // two digits; at least "01" until the time is over

    std::string ToString() const;

private:
    int64_t deleteWaitingTime = 0;
};
