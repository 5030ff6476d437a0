#pragma once

/// The widgets of the HUD, in the order in which they are built. Each has a HudWidgetRow that builds it;
/// BattleFieldUIScenes.cpp shows and hides them.
enum class HudWidget : int {
    Chat, Potion, Auto, ScreenMode, Recall, ExpBar, FeverBar, PlayerStatus, UpperBar, Goods, MenuToggle, DynamicMenu,
    MonsterHealth, NoticeWebView, MonsterBook, EventBanner, PushBar, ContentsOpen, GuideShortcut, BuffIcons,
    PartyMsgBar, Notifications, BattlePower, MultiDungeon, Pvp, Housing, SideMenu, MapName, Minimap, CropParty,
    Gathering, Dungeon, Timer, GuideAlarm, LimitPackage, SocialMotionSlot, SocialMotion, Wedding, WeddingReenter, Duel,
    ExtraDownload, TutorialProgress, Count,
};
