#pragma once
#include "engine/Pending.h"

#include <cstdint>
#include <vector>

struct UserGuideQuestInfo {
    int request_desc_start_id = 0; // of its quest
    uint8_t index = 0;
    bool isCleared = false;
};

/// How far the account has come in the guide achievements.
class AccountGuideAchieveInfo {
public:
    void SetGuideAchieveIfNeed() { PENDING("guide achievements"); }
    void Init(const std::vector<uint8_t>& states = {}) { PENDING("guide achievements"); }
    std::vector<UserGuideQuestInfo> GetUserGQInfoList() const {
        return PENDING("guide achievements", std::vector<UserGuideQuestInfo>());
    }
    void UpdateProgressState() { PENDING("guide achievements"); } // a higher level opens more of them
    void ClearGuideQuest(const std::vector<uint8_t>& indices) { PENDING("guide achievements"); }
};
