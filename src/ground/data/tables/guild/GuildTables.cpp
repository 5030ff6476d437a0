/*
 * Loads the guild tables and answers questions about levels, skills, quests, crops and the shop.
 * The list functions return pointers to rows in these tables, not copies. Several searches rely on
 * the order of the rows; only the shop's rows are sorted while loading.
 */
#include "ground/data/tables/guild/GuildTables.h"

#include "ground/data/db/OrvaneDB.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"

#include <algorithm>

// Collects pointers and sorts those, so the table itself keeps its order. Rows with equal values
// stay in table order.
template <class Row, class Order>
static std::vector<const Row*> SortedBy(RowRange<Row, int64_t> rows, Order Row::*order) {
    std::vector<const Row*> sorted;
    for (const Row& row : rows) sorted.push_back(&row);
    std::ranges::stable_sort(sorted, {}, order);
    return sorted;
}

void GuildTables::ReadTables(OrvaneDB& db) {
    attendRewardList.Read(db.GameDB());
    donateRewardList.Read(db.GameDB());
    guildStatusDataList.Read(db.GameDB());
    SkillDB.Read(db.GameDB());
    QuestDB.Read(db.GameDB());
    CropDB.Read(db.GameDB());
    CropExpDB.Read(db.GameDB());
    auto products = db.GameDB()->ReadSQLData<GuildShopData>();
    // GetTabNameList needs the rows of a tab to be next to each other, and GetGuildShopDataList
    // takes over this order.
    std::ranges::stable_sort(products, {}, [](const GuildShopData& row) { return std::pair(row.tab, row.tab_order); });
    ShopDB.Set(std::move(products));
}

int GuildTables::MaxMemeberCount() { return BasisType::GUILD_MEMBER_LIMIT->GetInt(); }
int GuildTables::GUILD_CREATE_COST() { return BasisType::GUILD_CREATE_GOLD->GetInt(); }
int GuildTables::GUILD_CHANGE_EMBLEM_COST() { return BasisType::GUILD_CHANGE_EMBLEM_DIA->GetInt(); }

// The first row that needs more than `experience` is the level not yet reached. If level 2 needs
// 100 and level 3 needs 300, then 150 gives 3 - 1 = 2, and exactly 300 already passes level 3.
// This needs rows by ascending exppoint.
int GuildTables::LevelOfExperience(int experience) const {
    for (const GuildStatusData& status : guildStatusDataList.Rows())
        if (status.exppoint > experience) return status.level - 1;
    return GUILD_MAX_LEVEL;
}

std::vector<const GuildSkillData*> GuildTables::GetDefaultGuildSkillList() const {
    std::vector<const GuildSkillData*> skills;
    for (uint8_t type = 0; type < static_cast<uint8_t>(GuildSkillType::TYPE_COUNT); type++)
        for (const GuildSkillData& row : SkillDB.Rows())
            if (row.guild_skill_type == type && row.pre_guild_skill_id == 0) {
                skills.push_back(&row);
                break;
            }
    return skills;
}

std::string GuildTables::GetSkillEffectStr(GuildSkillType type, int value) {
    // Indexed by GuildSkillType; the 0 only holds the place of DUMMY.
    static constexpr int texts[] = {262627, 262628, 0, 262629, 262630, 262631}, nothing = 261940;
    if (value == 0) return cText::GetText(nothing);
    if (type == GuildSkillType::DUMMY || type >= GuildSkillType::TYPE_COUNT) return "";
    // Thousandths become whole percent, rounded towards zero: 50 gives 5, and 55 gives 5 too.
    return FilledText(texts[static_cast<size_t>(type)], {{ReplacingValueType::PERCENT, value / 10}});
}

std::vector<const GuildAttendanceRewardData*> GuildTables::AttendRewardList() const {
    return SortedBy(attendRewardList.All(0), &GuildAttendanceRewardData::member_count);
}

std::vector<const GuildDonateRewardData*> GuildTables::DonateRewardsOf(int guildAttr) const {
    return SortedBy(donateRewardList.All(guildAttr), &GuildDonateRewardData::donate_reward_step);
}

std::vector<const GuildQuestData*> GuildTables::QuestsOf(int guildAttr) const {
    std::vector<const GuildQuestData*> quests;
    for (const GuildQuestData& quest : QuestDB.Rows())
        if (quest.guild_attr == guildAttr && quests.size() < GUILD_DAILY_QUEST_COUNT) quests.push_back(&quest);
    return quests;
}

// Keeps the last row whose NeedExp is reached, so a crop's rows must ascend. With levels at 0, 50
// and 120, an experience of 60 gives the one at 50. The result is null if no row is reached.
const GuildCropsExpData* GuildTables::CropLevelOf(int cropId, int experience) const {
    const GuildCropsExpData* reached = nullptr;
    for (const GuildCropsExpData& level : CropExpDB.All(cropId))
        if (level.NeedExp <= experience) reached = &level;
    return reached;
}

const GuildCropsExpData* GuildTables::NextCropLevel(const GuildCropsExpData& level) const {
    for (const GuildCropsExpData& next : CropExpDB.All(level.CropsID))
        if (next.CorpsLevel == level.CorpsLevel + 1) return &next;
    return nullptr;
}

std::vector<const GuildShopData*> GuildTables::GetGuildShopDataList(int tab, int tendency) const {
    std::vector<const GuildShopData*> products;
    for (const GuildShopData& product : ShopDB.Rows())
        if (product.tab == tab && (product.tendency == tendency || product.tendency == GuildShopData::EveryTendency))
            products.push_back(&product);
    return products;
}

std::vector<std::pair<int, std::string>> GuildTables::GetTabNameList() const {
    std::vector<std::pair<int, std::string>> tabs;
    for (const GuildShopData& product : ShopDB.Rows())
        if (tabs.empty() || tabs.back().first != product.tab) tabs.emplace_back(product.tab, product.tabName());
    return tabs;
}
