#pragma once
#include "data/user/CharacterQuestInfo.h"
#include "data/user/CurrentUserMarryInfo.h"
#include "engine/Pending.h"

#include <functional>
#include <optional>

/// The playing character as the server told it.
struct UserCharacterData {
    int CID() const { return PENDING("character data", 0); }
    int Gold() const { return PENDING("character data", 0); }
    void SetGold(int gold) { PENDING("character data"); }

    int16_t level = 0;
    CharacterQuestInfo CharQuestInfo;
    CurrentUserMarryInfo currentUserMarryInfo;

    // Titles (UserCharacterDataTitles.cpp).

    using TitleBits = std::optional<std::vector<uint8_t>>; // a bit for each title_mem_index, the lowest first
    int callNameID = 0;                                    // the title that it wears; 0 is none
    TitleBits achievedTitleInfo;                           // absent until the server has told them
    void GetAchievedTitleInfo(const std::function<void(const TitleBits&)>& callback);
    static void CheckAlreadyAchievedTitle(const TitleBits& titleInfo, int titleId,
                                          const std::function<void(bool)>& callback);
};
