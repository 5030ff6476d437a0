#pragma once
#include "engine/Signal.h"
#include "ground/data/tables/sets/JobType.h"

#include <cstdint>
#include <string>

class GSObject;
enum class GenderType : int;

/// Another player as the friend lists know him.
struct FriendData {
    int m_nSeq = 0; // of his request for friendship
    int m_nUid = 0, m_nCid = 0;
    std::string m_strName, m_strGuildName;
    uint8_t m_nJob = 0, m_nGender = 0, m_nOn = 0;
    int16_t m_nLevel = 0;
    int64_t m_nLastLogin = -1; // how many milliseconds ago; -1: unknown
    int m_nBattlePower = 0;

    /// How long he could get no friend point at `saveTime`, in milliseconds.
    int64_t m_nBuddyCoolTime = 0;
    int64_t saveTime = GetCurrTime(); // in ticks
    Signal<int64_t> OnChangeBuddyCoolTime;

    static std::shared_ptr<FriendData> Read(const GSObject& record);
    /// Takes over what a newer record of the same player says of him; the cool time stays.
    void Update(const FriendData& other);

    bool m_bIsOn() const { return m_nOn == 1; }
    JobBaseType m_eJobBaseType() const { return JobBaseType{m_nJob}; }
    GenderType m_eGenderType() const { return GenderType{m_nGender}; }
    std::string FullName() const;
    std::string GetInfoString() const; // level and name, coloured

    bool CanSendBuddyPoint() const { return GetLeftBuddyCoolTime() <= 0; }
    int64_t GetLeftBuddyCoolTime() const;
    void SetSaveTime() { saveTime = GetCurrTime(); } // before the new cool time is set
    void SetBuddyPointCoolTime(int64_t coolTime);

private:
    static int64_t GetCurrTime();
};
