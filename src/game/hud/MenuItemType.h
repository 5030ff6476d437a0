#pragma once
#include "engine/Ref.h"
#include "ground/core/NamedEnum.h"

class OrvaneUIControl;

/// The entries of the field's menu. What an entry looks like and opens is in its row in game/menu/MenuEntries.cpp.
NAMED_ENUM(MenuItemType, int, Container, HotTime, BeautyShop, GachaShop, CashShop, PackageShop, AchievingGuide,
           GroupPurchase, Exchange, Event, Minimap, GameSetting, MyRoom, Dungeon, PVP, CostumeBook, Achievement,
           DailyMission, Ranking, Book, GuildShop, Guild, Friend, SkillTree, SkillEquiptment, BattleSetting, Bluetooth,
           Line, Facebook, Attendance, ConnectReward, RestReward, Bingo, NaverCafe, AccountLinkAchievement, Quest,
           ItemInven, PetInven, Mail, CharStat, NightmareQuest, NightmareExchange, ReturnMap, DirectCraft, ShopMenu,
           ChallengeMenu, DungeonMenu, BookMenu, PetBook, MonsterBook, ItemBook, DayDungeon, MultiDuneon, MonsterTower,
           ResourceDungeon, )

/// Runs the entry's action, or tells the player why it isn't available. Returns the window or message that it opened,
/// if any.
Ref<OrvaneUIControl> OpenMenuItem(MenuItemType type); // game/menu
