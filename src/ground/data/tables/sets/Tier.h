#pragma once
#include "engine/Vector.h"
#include "ground/core/EnumBaseType.h"

/// Name, key, sprite of the star, letters of the grade, their colour and outline colour. Ascending by key.
#define TIERS(ROW) \
    ROW(NONE, 0, "", "", {208, 170, 170}, {80, 53, 53}) \
    ROW(N, 1, "normal_star_01", "N", {208, 170, 170}, {80, 53, 53}) \
    ROW(R, 2, "normal_star_02", "R", {104, 240, 72}, {53, 80, 62}) \
    ROW(SR, 3, "normal_star_03", "SR", {72, 151, 240}, {53, 56, 80}) \
    ROW(SSR, 4, "normal_star_04", "SSR", {221, 60, 255}, {126, 0, 131}) \
    ROW(UR, 91, "special_star_01", "UR", {255, 60, 60}, {131, 0, 52})   \
    ROW(LR, 92, "special_star_02", "LR", {255, 248, 60}, {131, 0, 0})

/// How rare an item or pet is. Rarer tiers are greater, even when comparing pointers: `item.tier >= Tier::SSR`.
struct Tier : EnumBaseTypeDic<Tier, uint8_t, std::string_view> {
    struct ColorScheme {
        static constexpr Color32 TOP_COLOR{255, 255, 255, 255};
        ColorScheme(Color32 color, Color32 outLineColor);
        Color32 _color, _outLineColor;
        std::string FontColorText, OutLineFontColor; // codes for the text mesh
    };
    std::string SpriteName;
    std::string_view _gradeText;
    ColorScheme Color;
    ENUM_ROWS(Tier, TIERS)

    /// NONE for an unknown key.
    static const Tier* GetTypeByKey(uint8_t key);

    std::string GetColoredGradeText() const;
    int Order() const { return static_cast<int>(this - &*N); } // 0 for N, -1 for NONE

    int CompareTo(const Tier& other) const { return Key - other.Key; }
    auto operator<=>(const Tier& other) const { return Key <=> other.Key; }
    bool operator==(const Tier& other) const { return Key == other.Key; }
};
