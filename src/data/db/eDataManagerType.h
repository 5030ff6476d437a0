#pragma once
#include <string_view>

/// The kinds of table manager, numbered from 0.
#define DATA_MANAGER_TYPES(ROW)                                                                                       \
    ROW(MapDataManager) ROW(AccountBoardDataManager) ROW(AchieveDataManager) ROW(BasisDataManager)                     \
    ROW(BingoDataManager) ROW(BuffDataManager) ROW(CashShopDataManager) ROW(CharacteristicDataManager)                 \
    ROW(CharDataManager) ROW(DungeonDataManager) ROW(EffectGroupDataManager) ROW(ETCDataManager) ROW(GuildManager)     \
    ROW(HousingDataManager) ROW(InfiniteTowerDataManager) ROW(MakeDataManager) ROW(ItemDataManager)                    \
    ROW(ItemShopDataManager) ROW(JobBaseDataManager) ROW(LanguageDataManager) ROW(MailContentsDataManager)             \
    ROW(GlobalMobDataManager) ROW(SocialMotionDataManager) ROW(MonsterDataManager) ROW(MonsterBookDataManager)         \
    ROW(NPCDataManager) ROW(PetDataManager) ROW(PortalListDataManager) ROW(QuestDataManager) ROW(RandomDataManager)    \
    ROW(SkillDataManager) ROW(SoundDataManager) ROW(TitleDataManager) ROW(ProhibitedWordDataManager)                   \
    ROW(ConnectRewardDataManager) ROW(CollectDataManager) ROW(PowerValueDataManager) ROW(SkillTreeDataManager)         \
    ROW(CashPaymentGoodsDataManager) ROW(MapThemeDataManager) ROW(BoxDropDataManager) ROW(AccountDataManager)          \
    ROW(RandomCharNameDataManager) ROW(AdvertisementDataManager) ROW(AttackTimeDataManager) ROW(TileNameDataManager)   \
    ROW(SkillExtraDataManager) ROW(OptionDataManager) ROW(MobArrangeanager) ROW(DBOpen)

enum class eDataManagerType : int {
    None = -1, // reports no progress
#define MEMBER(name) name,
    DATA_MANAGER_TYPES(MEMBER)
#undef MEMBER
    Count // of the kinds: the total of the table-load progress
};

std::string_view EnumName(eDataManagerType type);
