#include "ground/ui/widgets/text/styles/CommonButtonStyle.h"

const CommonButtonStyle& CommonButtonStyle::GetStyle(E_COMMON_BUTTON_STYLE eStyle) {
    using enum E_COMMON_BUTTON_STYLE;
    using enum E_COMMON_BUTTON_BLOCK_OPTION;
    using Caption = E_COMMON_TEXTLAYOUT_STYLE;
    static constexpr CommonButtonStyle styles[] = {
        {COMMON_YES, "c_btn_6", "c_btn_7", SPRITE},
        {COMMON_NO, "c_btn_7", "c_btn_7", SPRITE},
        {COMMON_CLOSE, "c_icon_25", "", NONE},
        {COMMON_TAP, "Window_1_0_Tab", "Window_1_1_Tab", SPRITE},
        {COMMON_TITLE, "Window_2_0_Title", "", COLOR},
        {COMMON_CLOSE_SMALL, "inven_icon_15", "", COLOR},
        {COMMON_ORANGE, "c_btn_5", "c_btn_7", SPRITE},
        {COMMON_MINUS, "c_btn_20", "c_btn_20", SPRITE},
        {COMMON_PLUS, "c_btn_19", "c_btn_19", SPRITE},
        {COMMON_ORANGE_OUTLINE, "c_btn_13", "c_btn_14", SPRITE},
        {COMMON_YELLOW_OUTLINE, "c_btn_12", "c_btn_14", SPRITE},
        {COMMON_SCROLL_THUMB, "c_window_48", "c_window_48", SPRITE},
        {COMMON_SOCIAL, "c_window_104", "c_window_104", SPRITE},
        {COMMON_RED, "c_btn_2", "c_btn_7", SPRITE},
        {COMMON_PARTY_DECLINE, "scene_window_22", "scene_window_22", SPRITE},
        {COMMON_PARTY_ACCEPT, "scene_window_23", "scene_window_23", SPRITE},
        {COMMON_WORLDMAP_ARROW, "WorldMap_Arrow", "WorldMap_Arrow", SPRITE},
        {COMMON_RADIO_ON, "c_window_81", "c_window_81", NONE},
        {COMMON_RADIO_OFF, "c_window_82", "c_window_82", NONE},
        {COMMON_BLUE_OUTLINE, "c_window_80", "c_window_79", SPRITE, Caption::COMMON_OUTLINE_BLUE,
         Caption::COMMON_OUTLINE_BLACK},
        {COMMON_BROWN_OUTLINE, "c_btn_12", "c_btn_14", SPRITE},
        {COMMON_PINK_OUTLINE, "c_window_4", "c_window_4", SPRITE},
        {COMMON_RED_OUTLINE, "c_btn_2", "c_btn_2", SPRITE},
        {COMMON_BROWN, "c_btn_10", "c_btn_11", SPRITE},
        {COMMON_PARTY_MEMBER, "c_window_161", "c_window_151", COLOR},
        {COMMON_RED_OUTLINE_2, "c_window_111", "c_btn_14", COLOR, Caption::DUEL_TEXT, Caption::DUEL_TEXT_BLOCKED},
    };
    const auto style = std::ranges::find(styles, eStyle, &CommonButtonStyle::m_eStyle);
    return style != std::end(styles) ? *style : styles[0];
}
