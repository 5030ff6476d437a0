/*
 * Lists the window types once, in a macro, from which the struct's declarations here and their
 * definitions in the source file are both generated. Code then refers to a type by a pointer to
 * its row, as GetIntroUIType does.
 */
#pragma once
#include "core/EnumBaseType.h"

// Declared with its underlying type, so the function below can take it by value without including
// its header.
enum class ProjectType : int;

// A row gives the name, the number and the template text, which is either a path or a bare name
// such as "PVPMainUI". The numbers are written out and don't follow the order of the rows:
// WINDOW_LOGIN_JP is 591 and the next row is 50. A row added at the end needs a backslash after
// the row before it.
#define UI_CONTROL_TYPES(ROW)                                                                                  \
    ROW(NONE, 0, "NONE")                                                                                       \
    ROW(WINDOW_LOGIN, 1, "Prefabs/OrvaneUI/MainUI/Intro_UI")                                                   \
    ROW(WINDOW_LOGIN_JP, 591, "Prefabs/OrvaneUI/MainUI/Intro_UI_JP")                                           \
    ROW(WINDOW_PVP_MAIN, 50, "PVPMainUI")                                                                      \
    ROW(COMMON_POPUP_YES_NORMAL, 105, "Prefabs/OrvaneUI/Popup/CommonPopup/YesPopuopImageTextNormal")           \
    ROW(COMMON_POPUP_SERVER_MAINTENANCE, 119, "Prefabs/OrvaneUI/Popup/CommonPopup/ServerDownAlarm")            \
    ROW(GAME_POPUP_AUTH_SERVER_WAITING, 410, "Prefabs/OrvaneUI/MainUI/AuthServerWaitingPopup")                 \
    ROW(BFMenuUI, 560, "BFMenuUI")                                                                             \
    ROW(GAME_POPUP_GACHA_PROBABILITY_POPUP, 624, "GachaProbabilityUI")                                         \
    ROW(MENU_POPUP_UI, 725, "MenuPopupUI")                                                                     \
    ROW(PORTRAIT_CHATTING_POPUP_UI, 730, "PortraitChattingPopupUI")

/// The types of windows. The value leads to the template.
struct UIControlType : EnumBaseType<UIControlType> {
    ENUM_ROWS(UIControlType, UI_CONTROL_TYPES)

    /// The edition's title window.
    static const UIControlType* GetIntroUIType(ProjectType projectType);
};
