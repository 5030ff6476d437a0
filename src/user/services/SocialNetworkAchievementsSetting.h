#pragma once
#include "engine/DataAsset.h"
#include "ground/core/NamedEnum.h"
#include "ground/core/config/CustomConfig.h"

#include <array>
#include <string>
#include <vector>

NAMED_ENUM(SocialAchievementType, int,
    LEVEL_UP = 0, PET_LEVEL_UP = 1, ITEM_DROP_COUNT = 2, ITEM_UPGRADE = 3, ITEM_GRINDING = 4, FIELD_BOSS_KILL = 5,
    BINGO_COUNT = 6,
)

/// The games platform's ids for our achievements, and the count needed for each.
class SocialNetworkAchievementsSetting : public DataAsset {
public:
    using Steps = std::vector<std::pair<int, std::string>>; // value and id, sorted by value
    struct Element {
        SocialAchievementType Type{};
        int Value = 0;
        std::string ID;
        void NameFields(Fields& f);
    };
    std::string Desc;
    std::vector<Element> achievementList;

    void Init(); // call after loading
    const Steps& operator[](SocialAchievementType type) const { return achievements.at(static_cast<size_t>(type)); }
    void NameFields(Fields& f) override;

private:
    std::array<Steps, 7> achievements;
};

CONFIG_SETTING(SocialNetworkAchievementsSetting, SnsAchievementsSetting);
