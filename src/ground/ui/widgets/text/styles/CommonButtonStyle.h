#pragma once
#include "ground/ui/widgets/text/styles/CommonTextStyle.h"

/// Buttons with COMMON_NONE keep the style of their template.
NAMED_ENUM(E_COMMON_BUTTON_STYLE, int,
    COMMON_YES, COMMON_NO, COMMON_CLOSE, COMMON_ACCEPT, COMMON_TAP, COMMON_TITLE, COMMON_CLOSE_SMALL, COMMON_ORANGE,
    COMMON_MINUS, COMMON_PLUS, COMMON_ORANGE_OUTLINE, COMMON_YELLOW_OUTLINE, COMMON_SCROLL_THUMB, COMMON_SOCIAL,
    COMMON_RED, COMMON_PARTY_DECLINE, COMMON_PARTY_ACCEPT, COMMON_WORLDMAP_ARROW, COMMON_RADIO_ON, COMMON_RADIO_OFF,
    COMMON_BLUE_OUTLINE, COMMON_BROWN_OUTLINE, COMMON_PINK_OUTLINE, COMMON_RED_OUTLINE, COMMON_BROWN,
    COMMON_PARTY_MEMBER, COMMON_TOGGLE_ON, COMMON_TOGGLE_OFF, COMMON_RED_OUTLINE_2, COMMON_NONE = 999999,
)

/// How a blocked button looks: unchanged, as it can't be blocked; with the block sprite; or tinted grey.
enum class E_COMMON_BUTTON_BLOCK_OPTION : int { NONE, SPRITE, COLOR };

/// One of the built-in styles of the common button.
struct CommonButtonStyle {
    E_COMMON_BUTTON_STYLE m_eStyle;
    std::string_view m_strBaseSpriteName, m_strBlockSpriteName;
    E_COMMON_BUTTON_BLOCK_OPTION m_eBlockOption;
    E_COMMON_TEXTLAYOUT_STYLE m_eBaseTextStyle{}, m_eBlockTextStyle{}; // NONE: the caption doesn't change

    /// Returns the style of COMMON_YES if there is none for the key.
    static const CommonButtonStyle& GetStyle(E_COMMON_BUTTON_STYLE eStyle);
};
