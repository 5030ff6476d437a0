#pragma once
#include <string>

class Party;
enum class JobBaseType : int;

/// A party, as sent to players nearby. The field names are also the JSON keys.
struct PartyNearbyPromoteData {
    JobBaseType m_ePartyLeader_JobBaseType{};
    int m_nPartyLeader_Level = 0;
    std::string m_strPartyLeader_Name, m_strPartyName;
    int m_nPartyMemberCount = 0;
    int m_nCid = 0, m_nUid = 0; // the sender
    std::string m_strName;
    int m_nPartyId = 0;
    std::string m_strAccountKey;
    int m_nServerKey = 0;

    PartyNearbyPromoteData() = default;
    PartyNearbyPromoteData(const Party& party, std::string accountKey, int serverKey); // the party must have a leader
    std::string GetInfoString() const;
};
