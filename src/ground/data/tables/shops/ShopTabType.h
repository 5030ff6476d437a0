#pragma once
#include "ground/core/NamedEnum.h"

/// The shop tab that sells a product (its `shop_tab`). Tabs without products open other windows.
NAMED_ENUM(ShopTabType, int, BillingHistory = -2,
           CashShop_Buddy = -1, // friendship points in the currency bar
           None = 0, GachaShop_Pet = 12, GachaShop_Item = 13, CashShop_Dia = 14, CashShop_Gold = 15,
           CashShop_Mileage = 18, GachaShop_Costume = 20, CashShop_Buff = 21, CashShop_Potion = 22, CashShop_Dye = 23,
           CashShop_Key = 24, CashShop_BluDia = 25, CashShop_Friend = 26, BeautyShop_Face = 31, BeautyShop_Dying = 32,
           WebShop = 33, BeautyShop_Costume = 41, BeautyShop_SocialMotion = 61, PackageShop_Custom = 100,
           PackageShop_Daily = 101, PackageShop_Quest = 102, PackageShop_Level = 103, PackageShop_Limit = 104,
           Bingo = 105, MonsterBook = 106, ConnectionReward = 107, ElisionNavi = 108, DailyMission = 109,
           Achievement = 110, GuideAchieve = 111, DayDungeon = 112, MultiDungeon = 113, MonsterTower = 114,
           EllyDungeon = 115, Friend = 116, Event = 117, HotPackage = 118, DailyBonus = 200, GroupPurchase = 300, )
