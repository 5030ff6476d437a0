#pragma once

struct ItemGameData;

/// The level and experience of a couple's ring.
struct RingEXPInfo {
    int Level = 0;
    int CurrentEXP = 0, NeedEXP = 0; // experience within the current level, and needed to complete it

    float Percent() const; // progress within the level, in whole percent; 0 at the top level
    bool IsTop() const { return *this == MAX_EXP_INFO; }

    static const RingEXPInfo MAX_EXP_INFO;
    bool operator==(const RingEXPInfo&) const = default;
};
inline constexpr RingEXPInfo RingEXPInfo::MAX_EXP_INFO{10, 0, 0};

namespace CommonUtil {
RingEXPInfo GetMarryRingLevel(const ItemGameData& ring, int ringExp);
int GetFullMarryRingExp(const ItemGameData& ring); // experience needed for the top level
/// For a ring that needs `firstNeed` for its first level. `weight` increases the experience needed for each further
/// level.
RingEXPInfo GetMarryRingLevel(int firstNeed, int weight, int ringExp);
}
