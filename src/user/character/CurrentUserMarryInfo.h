#pragma once
#include "engine/DateTime.h"

#include <vector>

class UserCharacterData;
struct ItemGameData;

/// The couple's ring.
struct MarryRing {
    const ItemGameData* Item = nullptr; // null: there is none
    int16_t Level = 0;
    int EXP = 0;
    std::vector<int16_t> MaterialCounts; // handed in for the next upgrade
};

/// A character's marriage.
struct CurrentUserMarryInfo {
    DateTime ProposeCoolTime; // no proposal before it
    int MarryID = 0;          // of the engagement or marriage; 0: none
    ::MarryRing MarryRing;
    bool IsMarried = false; // the wedding has taken place
    DateTime WeddingDate;
    std::string FromUserName, ToUserName; // who proposed, and to whom

    /// Whether that character is free, and old enough.
    static bool CheckMarryable(const UserCharacterData& character);
    void Reset() { *this = {.ProposeCoolTime = ProposeCoolTime, .MarryID = MarryID}; }
};
