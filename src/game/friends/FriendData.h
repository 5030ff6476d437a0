#pragma once
#include "engine/Signal.h"
#include "ground/data/tables/sets/JobType.h"

#include <cstdint>
#include <string>

class GSObject;
enum class GenderType : int;

/// Another player, as shown in the friend lists.
struct FriendData {
    int m_nSeq = 0; // number of the friend request that this player sent
    int m_nUid = 0, m_nCid = 0;
    std::string m_strName, m_strGuildName;
    uint8_t m_nJob = 0, m_nGender = 0, m_nOn = 0;
    int16_t m_nLevel = 0;
    int64_t m_nLastLogin = -1; // how many milliseconds ago the player was last online; -1: unknown
    int m_nBattlePower = 0;

    /// Milliseconds until this player could receive a friend point again, counted from `saveTime`.
    int64_t m_nBuddyCoolTime = 0;
    int64_t saveTime = GetCurrTime(); // in ticks
    Signal<int64_t> OnChangeBuddyCoolTime;

    static std::shared_ptr<FriendData> Read(const GSObject& record);
    /// Copies the data of a newer record of the same player, but keeps the cooldown and the battle power.
    void Update(const FriendData& other);

    bool m_bIsOn() const { return m_nOn == 1; }
    JobBaseType m_eJobBaseType() const { return JobBaseType{m_nJob}; }
    GenderType m_eGenderType() const { return GenderType{m_nGender}; }
    std::string FullName() const;
    std::string GetInfoString() const; // level and name, coloured

    bool CanSendBuddyPoint() const { return GetLeftBuddyCoolTime() <= 0; }
    int64_t GetLeftBuddyCoolTime() const;
    void SetSaveTime() { saveTime = GetCurrTime(); } // call before SetBuddyPointCoolTime
    void SetBuddyPointCoolTime(int64_t coolTime);

private:
    static int64_t GetCurrTime();
};
