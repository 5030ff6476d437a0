/*
 * Loads the guild tables from the game database and looks up rows in them, partly by plain
 * arguments and partly by the state of myGuild. ReadData must run before the table lookups, and
 * several of them also rely on the order in which rows are stored. Lookups that need myGuild give
 * an empty list, null or -1 without one, so methods built on them need no check of their own.
 * Lists of rows hold pointers into the tables, not copies, so they must not be used after the
 * tables are read again.
 */
#include "features/guild/GuildManager.h"

#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"

#include <algorithm>

// The member pointer serves as the projection, which also works through the row pointers. Rows
// with an equal order value keep their table order.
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
    // Sorts by tab, then by position in the tab. GetTabNameList compares neighbours only, so the
    // rows of a tab must stay together.
    std::ranges::stable_sort(products, {}, [](const GuildShopData& row) { return std::pair(row.tab, row.tab_order); });
    ShopDB.Set(std::move(products));
}

int GuildManager::MaxMemeberCount() const { return BasisType::GUILD_MEMBER_LIMIT->GetInt(); }
int GuildManager::GUILD_CREATE_COST() const { return BasisType::GUILD_CREATE_GOLD->GetInt(); }
int GuildManager::GUILD_CHANGE_EMBLEM_COST() const { return BasisType::GUILD_CHANGE_EMBLEM_DIA->GetInt(); }

// Finds the first row that needs more than the experience given and returns the level before it,
// so the rows must have ascending exppoint. With level 2 at 100 and level 3 at 300, 100 points
// give level 2, because a threshold counts once it is reached.
int GuildManager::LevelOfExperience(int experience) const {
    for (const GuildStatusData& status : guildStatusDataList.Rows())
        if (status.exppoint > experience) return status.level - 1;
    return GUILD_MAX_LEVEL;
}

void GuildManager::ReCalculateLevel() {
    if (myGuild) myGuild->GuildInfo.level = static_cast<uint8_t>(LevelOfExperience(myGuild->GuildInfo.exp_point));
}

// Takes the first row of each type that has no preceding skill, in order of type. A type without
// such a row adds nothing, so an index in the result is not necessarily the type.
std::vector<const GuildSkillData*> GuildManager::GetDefaultGuildSkillList() const {
    std::vector<const GuildSkillData*> skills;
    for (uint8_t type = 0; type < static_cast<uint8_t>(GuildSkillType::TYPE_COUNT); type++)
        for (const GuildSkillData& row : SkillDB.Rows())
            if (row.guild_skill_type == type && row.pre_guild_skill_id == 0) {
                skills.push_back(&row);
                break;
            }
    return skills;
}

// The value is in tenths of a percent and the division drops the rest: 25 shows as 2. Zero is
// tested first, so it gives the "nothing" text whatever the type.
std::string GuildManager::GetSkillEffectStr(GuildSkillType type, int value) {
    static constexpr int texts[] = {262627, 262628, 0, 262629, 262630, 262631}, nothing = 261940;
    if (value == 0) return cText::GetText(nothing);
    if (type == GuildSkillType::DUMMY || type >= GuildSkillType::TYPE_COUNT) return "";
    return FilledText(texts[static_cast<size_t>(type)], {{ReplacingValueType::PERCENT, value / 10}});
}

std::vector<const GuildAttendanceRewardData*> GuildManager::AttendRewardList() const {
    return SortedBy(attendRewardList.All(0), &GuildAttendanceRewardData::member_count);
}

std::vector<const GuildDonateRewardData*> GuildManager::DonateRewardsOf(int guildAttr) const {
    return SortedBy(donateRewardList.All(guildAttr), &GuildDonateRewardData::donate_reward_step);
}

std::vector<const GuildDonateRewardData*> GuildManager::DonateRewardList() const {
    return myGuild ? DonateRewardsOf(myGuild->GuildInfo.attr) : std::vector<const GuildDonateRewardData*>();
}

// The list is sorted by step and the first one above today's donations wins; a step that is
// exactly reached is passed over. Without a guild the list is empty, so the loop body never
// touches myGuild.
const GuildDonateRewardData* GuildManager::GetNextRewardStep() const {
    for (const GuildDonateRewardData* step : DonateRewardList())
        if (step->donate_point > myGuild->GuildInfo.day_accure_donate) return step;
    return nullptr;
}

std::vector<const GuildQuestData*> GuildManager::LoadGuildQuestData() const {
    return myGuild ? QuestsOf(myGuild->GuildInfo.attr) : std::vector<const GuildQuestData*>();
}

int GuildManager::GetCurrentQuestIdx() const {
    const auto quests = LoadGuildQuestData();
    const auto found = std::ranges::find(quests, guildQuestID, &GuildQuestData::guild_quest_id);
    // m_curQuestIdx remembers the last quest found. An ID other than -1 that is not in the list
    // leaves it unchanged.
    if (found != quests.end()) m_curQuestIdx = static_cast<int>(found - quests.begin());
    else if (guildQuestID == -1) m_curQuestIdx = -1;
    // The remembered index may come from a longer list, so it is checked against the present one.
    // The signed size matters here: -1 would compare as a huge number with an unsigned one.
    return m_curQuestIdx < std::ssize(quests) ? m_curQuestIdx : -1;
}

const GuildQuestData* GuildManager::GetCurrentGuildQuest() const {
    const int index = GetCurrentQuestIdx();
    return guildQuestID > 0 && index >= 0 ? LoadGuildQuestData()[static_cast<size_t>(index)] : nullptr;
}

eQuestCompleteType GuildManager::CurrQuestType() const {
    const GuildQuestData* quest = guildQuestID == -1 ? nullptr : GetGuildQuestData(guildQuestID);
    return quest ? eQuestCompleteType{quest->guild_quest_type} : eQuestCompleteType::NONE;
}

// Takes the first GUILD_DAILY_QUEST_COUNT rows with this attribute, so table order decides which
// quests count and which index each gets.
std::vector<const GuildQuestData*> GuildManager::QuestsOf(int guildAttr) const {
    std::vector<const GuildQuestData*> quests;
    for (const GuildQuestData& quest : QuestDB.Rows())
        if (quest.guild_attr == guildAttr && quests.size() < GUILD_DAILY_QUEST_COUNT) quests.push_back(&quest);
    return quests;
}

// Keeps the last row whose NeedExp is reached, which is the highest level only if the crop's rows
// ascend. Returns null if the crop has no rows or even the first is out of reach.
const GuildCropsExpData* GuildManager::CropLevelOf(int cropId, int experience) const {
    const GuildCropsExpData* reached = nullptr;
    for (const GuildCropsExpData& level : CropExpDB.All(cropId))
        if (level.NeedExp <= experience) reached = &level;
    return reached;
}

// Searches by level number, not by position; null means that the level is the crop's last.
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
    // Starts a new entry where the tab differs from the one before, and names it after that tab's
    // first product.
    for (const GuildShopData& product : ShopDB.Rows())
        if (tabs.empty() || tabs.back().first != product.tab) tabs.emplace_back(product.tab, product.tabName());
    return tabs;
}
