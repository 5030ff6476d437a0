#pragma once
#include <array>
#include <cstdint>

class GSObject;

/// The learned level of each skill in a tree, in the server's format: three pages of 20 positions.
struct SkillLevels : std::array<uint8_t, 60> {
    static constexpr int D_SKILLTREE_MAX_NODE = 20;

    /// Reads one page from each key. A missing page is all 0; a short one or one of another type throws FormatError.
    static SkillLevels Read(const GSObject& record, const std::array<const char*, 3>& pageKeys);
    /// Returns the level at a position (from 0) of a page (from 1), or 0 if there is no such place.
    int At(int page, int position) const;
};
