#pragma once
#include "ground/core/NamedEnum.h"

/// The kinds of goods. Gifts, rewards and mail hold them as a byte; NOTHING and MAIL occur only in gains.
NAMED_ENUM(E_GIFT_TYPE, int, NOTHING = -2, MAIL = -1, NONE = 0, ITEM = 2, PETS = 3, PET = 4, HP_POTION = 5, DIA = 7,
           MILEAGE = 8, GOLD = 9, BUDDY_POINT = 10, PET_TICKET = 11, ITEM_TICKET = 12, FURNI_ITEM = 13, HOUSE_SKIN = 14,
           HOUSE_BG_SKIN = 15, COSTUME = 16, BUFF = 17, USE_ITEM = 18, CHOICE_PET = 21, CHOICE_ITEM = 22,
           REAL_CASH = 28, GUILD_POINT = 29, SKILL_ENCHANTPOINT = 34, EVERYDAY_GOODS = 41, PAY_MAIN_QUEST_GOODS = 42,
           PAY_LEVEL_GOODS = 43, PAY_INVEN_EXPAND = 44, GUILD_COIN = 46, BLUE_DIA = 47, MORPH_SEED = 48, EXP = 99, )
