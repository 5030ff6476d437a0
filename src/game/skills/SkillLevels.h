#pragma once
#include <array>
#include <cstdint>

class GSObject;

/// The learned level of each skill of a tree, as the server tells it: three pages of 20 positions.
struct SkillLevels : std::array<uint8_t, 60> {
    static constexpr int D_SKILLTREE_MAX_NODE = 20;

    /// A page a key. An absent one is all 0; one that is short or of another type throws FormatError.
    static SkillLevels Read(const GSObject& record, const std::array<const char*, 3>& pageKeys);
    /// 0 outside the pages, which count from 1.
    int At(int page, int position) const;
};
