#pragma once
#include <string>

class Party;
enum class JobBaseType : int;

/// The own party as it is told to players nearby. They read the names of the members as keys.
struct PartyNearbyPromoteData {
    JobBaseType m_ePartyLeader_JobBaseType{};
    int m_nPartyLeader_Level = 0;
    std::string m_strPartyLeader_Name, m_strPartyName;
    int m_nPartyMemberCount = 0;
    int m_nCid = 0, m_nUid = 0; // who tells
    std::string m_strName;
    int m_nPartyId = 0;
    std::string m_strAccountKey;
    int m_nServerKey = 0;

    PartyNearbyPromoteData() = default;
    PartyNearbyPromoteData(const Party& party, std::string accountKey, int serverKey); // one that has a leader
    std::string GetInfoString() const;
};
