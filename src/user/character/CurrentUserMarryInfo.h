#pragma once
#include "engine/DateTime.h"

#include <vector>

class UserCharacterData;
struct ItemGameData;

/// The ring of a couple.
struct MarryRing {
    const ItemGameData* Item = nullptr; // null if there is none
    int16_t Level = 0;
    int EXP = 0;
    std::vector<int16_t> MaterialCounts; // already paid for the next upgrade
};

/// A character's marriage.
struct CurrentUserMarryInfo {
    DateTime ProposeCoolTime; // no proposal before this time
    int MarryID = 0;          // id of the engagement or marriage; 0: none
    ::MarryRing MarryRing;
    bool IsMarried = false; // the wedding has taken place
    DateTime WeddingDate;
    std::string FromUserName, ToUserName; // who proposed, and to whom

    /// Whether this character is single and has the required level.
    static bool CheckMarryable(const UserCharacterData& character);
    void Reset() { *this = {.ProposeCoolTime = ProposeCoolTime, .MarryID = MarryID}; }
};
