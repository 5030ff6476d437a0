#pragma once

struct ItemGameData;

/// How far a couple's ring has grown.
struct RingEXPInfo {
    int Level = 0;
    int CurrentEXP = 0, NeedEXP = 0; // within that level, and for all of it

    float Percent() const; // of that level, in whole percents; meaningless at the top
    bool IsTop() const { return *this == MAX_EXP_INFO; }

    static const RingEXPInfo MAX_EXP_INFO;
    bool operator==(const RingEXPInfo&) const = default;
};
inline constexpr RingEXPInfo RingEXPInfo::MAX_EXP_INFO{10, 0, 0};

namespace CommonUtil {
RingEXPInfo GetMarryRingLevel(const ItemGameData& ring, int ringExp);
int GetFullMarryRingExp(const ItemGameData& ring); // with which it is at the top
/// Of a ring that needs so much for its first level. The weight makes each further one dearer.
RingEXPInfo GetMarryRingLevel(int firstNeed, int weight, int ringExp);
}
