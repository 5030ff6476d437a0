#pragma once
#include "ground/data/tables/sets/JobType.h"

#include <cstdint>
#include <string>

enum class GenderType : int;

/// Another player as the friend lists know him.
struct FriendData {
    int m_nUid = 0, m_nCid = 0;
    std::string m_strName, m_strGuildName;
    uint8_t m_nJob = 0, m_nGender = 0, m_nOn = 0;
    int16_t m_nLevel = 0;

    bool m_bIsOn() const { return m_nOn == 1; }
    JobBaseType m_eJobBaseType() const { return JobBaseType{m_nJob}; }
    GenderType m_eGenderType() const { return GenderType{m_nGender}; }
};
