#include "features/guild/GuildManager.h"

#include <algorithm>

template <class Row, class Order>
static std::vector<const Row*> SortedBy(RowRange<Row, int64_t> rows, Order Row::*order) {
    std::vector<const Row*> sorted;
    for (const Row& row : rows) sorted.push_back(&row);
    std::ranges::stable_sort(sorted, {}, order);
    return sorted;
}

void GuildManager::ReadData(OrvaneDB& db) {
    attendRewardList.Read(db.GameDB());
    donateRewardList.Read(db.GameDB());
    guildStatusDataList.Read(db.GameDB());
    SkillDB.Read(db.GameDB());
    QuestDB.Read(db.GameDB());
    CropDB.Read(db.GameDB());
    CropExpDB.Read(db.GameDB());
    auto products = db.GameDB()->ReadSQLData<GuildShopData>();
    std::ranges::stable_sort(products, {}, [](const GuildShopData& row) { return std::pair(row.tab, row.tab_order); });
    ShopDB.Set(std::move(products));
}

int GuildManager::LevelOfExperience(int experience) const {
    for (const GuildStatusData& status : guildStatusDataList.Rows())
        if (status.exppoint > experience) return status.level - 1;
    return GUILD_MAX_LEVEL;
}

std::vector<const GuildAttendanceRewardData*> GuildManager::AttendRewardList() const {
    return SortedBy(attendRewardList.All(0), &GuildAttendanceRewardData::member_count);
}

std::vector<const GuildDonateRewardData*> GuildManager::DonateRewardsOf(int guildAttr) const {
    return SortedBy(donateRewardList.All(guildAttr), &GuildDonateRewardData::donate_reward_step);
}

std::vector<const GuildQuestData*> GuildManager::QuestsOf(int guildAttr) const {
    std::vector<const GuildQuestData*> quests;
    for (const GuildQuestData& quest : QuestDB.Rows())
        if (quest.guild_attr == guildAttr && quests.size() < GUILD_DAILY_QUEST_COUNT) quests.push_back(&quest);
    return quests;
}

const GuildCropsExpData* GuildManager::CropLevelOf(int cropId, int experience) const {
    const GuildCropsExpData* reached = nullptr;
    for (const GuildCropsExpData& level : CropExpDB.All(cropId))
        if (level.NeedExp <= experience) reached = &level;
    return reached;
}

const GuildCropsExpData* GuildManager::NextCropLevel(const GuildCropsExpData& level) const {
    for (const GuildCropsExpData& next : CropExpDB.All(level.CropsID))
        if (next.CorpsLevel == level.CorpsLevel + 1) return &next;
    return nullptr;
}

std::vector<const GuildShopData*> GuildManager::GetGuildShopDataList(int tab, int tendency) const {
    std::vector<const GuildShopData*> products;
    for (const GuildShopData& product : ShopDB.Rows())
        if (product.tab == tab && (product.tendency == tendency || product.tendency == GuildShopData::EveryTendency))
            products.push_back(&product);
    return products;
}

std::vector<std::pair<int, std::string>> GuildManager::GetTabNameList() const {
    std::vector<std::pair<int, std::string>> tabs;
    for (const GuildShopData& product : ShopDB.Rows())
        if (tabs.empty() || tabs.back().first != product.tab) tabs.emplace_back(product.tab, product.tabName());
    return tabs;
}
