#pragma once
#include "engine/Vector.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"

/// The style of a title on the world map or the account board.
struct ButtonStyle {
    std::string_view m_strSpriteName; // empty: keeps the template's sprite
    std::string_view m_strColor;      // RRGGBBAA
    Vector3 m_vSpritePos, m_vTextPos;

    /// The title with this style's colour tag.
    std::string Colored(std::string_view title) const { return GameObjectUtils::ColorForm(title, HexColor(m_strColor)); }

    static const ButtonStyle WorldMap_Town, WorldMap_Field, Stats_None;
};

inline constexpr ButtonStyle ButtonStyle::WorldMap_Town{"Icon_45_0", "FFFF4EFF", {0, 0, -0.1f}, {0, -3.5f, -0.1f}};
inline constexpr ButtonStyle ButtonStyle::WorldMap_Field{"Icon_45_1", "FFFFFFFF", {0, 0, -0.1f}, {0, -2.5f, -0.1f}};
inline constexpr ButtonStyle ButtonStyle::Stats_None{"", "FFFFFFFF", {0, 0, -0.1f}, {1.5f, 0, -0.6f}};
