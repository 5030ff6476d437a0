#pragma once
#include "ground/core/NamedEnum.h"

/// The kinds of table manager, numbered from 0. None reports no progress; Count is the total of the load's progress.
NAMED_ENUM(eDataManagerType, int, None = -1, MapDataManager, AccountBoardDataManager, AchieveDataManager,
           BasisDataManager, BingoDataManager, BuffDataManager, CashShopDataManager, CharacteristicDataManager,
           CharDataManager, DungeonDataManager, EffectGroupDataManager, ETCDataManager, GuildManager,
           HousingDataManager, InfiniteTowerDataManager, MakeDataManager, ItemDataManager, ItemShopDataManager,
           JobBaseDataManager, LanguageDataManager, MailContentsDataManager, GlobalMobDataManager,
           SocialMotionDataManager, MonsterDataManager, MonsterBookDataManager, NPCDataManager, PetDataManager,
           PortalListDataManager, QuestDataManager, RandomDataManager, SkillDataManager, SoundDataManager,
           TitleDataManager, ProhibitedWordDataManager, ConnectRewardDataManager, CollectDataManager,
           PowerValueDataManager, SkillTreeDataManager, CashPaymentGoodsDataManager, MapThemeDataManager,
           BoxDropDataManager, AccountDataManager, RandomCharNameDataManager, AdvertisementDataManager,
           AttackTimeDataManager, TileNameDataManager, SkillExtraDataManager, OptionDataManager, MobArrangeanager,
           DBOpen, Count, )
