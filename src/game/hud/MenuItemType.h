#pragma once
#include "engine/Ref.h"
#include "ground/core/NamedEnum.h"

class OrvaneUIControl;

/// What the field's menu offers. The row in game/menu/MenuEntries.cpp says how an entry looks and what it opens.
NAMED_ENUM(MenuItemType, int, Container, HotTime, BeautyShop, GachaShop, CashShop, PackageShop, AchievingGuide,
           GroupPurchase, Exchange, Event, Minimap, GameSetting, MyRoom, Dungeon, PVP, CostumeBook, Achievement,
           DailyMission, Ranking, Book, GuildShop, Guild, Friend, SkillTree, SkillEquiptment, BattleSetting, Bluetooth,
           Line, Facebook, Attendance, ConnectReward, RestReward, Bingo, NaverCafe, AccountLinkAchievement, Quest,
           ItemInven, PetInven, Mail, CharStat, NightmareQuest, NightmareExchange, ReturnMap, DirectCraft, ShopMenu,
           ChallengeMenu, DungeonMenu, BookMenu, PetBook, MonsterBook, ItemBook, DayDungeon, MultiDuneon, MonsterTower,
           ResourceDungeon, )

/// Does what the entry stands for, or tells the player why not. Gives the window or message that came, if any.
Ref<OrvaneUIControl> OpenMenuItem(MenuItemType type); // game/menu
