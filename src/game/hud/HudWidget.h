#pragma once

/// The widgets of the field's display. BattleFieldUIWidgets.cpp builds them, BattleFieldUIScenes.cpp switches them.
enum class HudWidget : int {
    Chat, Potion, Auto, ScreenMode, Recall, ExpBar, FeverBar, PlayerStatus, MenuToggle, DynamicMenu, MonsterHealth,
    NoticeWebView, MonsterBook, EventBanner, PushBar, ContentsOpen, GuideShortcut, BuffIcons, PartyMsgBar,
    Notifications, BattlePower, MultiDungeon, Pvp, Housing, SideMenu, MapName, Minimap, CropParty, Gathering, Dungeon,
    Timer, GuideAlarm, LimitPackage, SocialMotionSlot, Wedding, WeddingReenter, Duel, ExtraDownload, TutorialProgress,
    UpperBar, Goods, SocialMotion, Count,
};
