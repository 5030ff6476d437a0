/*
 * Holds the fixed tables of the market's categories and builds the list from them for one job.
 * GetAll copies the tables into new CategoryHandles, so callers own what they get, and only the
 * weapon rows are reordered by job. Find and ContainSubType then look into a single category's
 * copy.
 */
#include "features/market/ui/CategoryHandle.h"

#include "ground/data/tables/sets/E_GIFT_TYPE.h"
#include "ground/data/tables/sets/JobType.h"

#include <algorithm>

using enum JobBaseType;
using SubTypes = std::vector<ISubTypeData>;

// clang-format off

/// Used for weapons, and for pets by the weapon that they fight with.
static const SubTypes weapons = {
    {WARRIOR,  4,  "weapon_twohand",     261068},
    {WARRIOR,  5,  "weapon_spear",       261069},
    {WARRIOR,  10, "weapon_doubleSword", 261074},
    {KNIGHT,   1,  "weapon_oneHand",     261065},
    {KNIGHT,   2,  "weapon_hammer",      261066},
    {KNIGHT,   3,  "weapon_knuckle",     261067},
    {WIZARD,   6,  "weapon_staff",       261070},
    {WIZARD,   7,  "weapon_short",       261071},
    {WIZARD,   11, "weapon_guitar",      261075},
    {EXPLORER, 8,  "weapon_bow",         261072},
    {EXPLORER, 9,  "weapon_corssbow",    261073},
    {EXPLORER, 12, "weapon_gun",         261076},
};
// Added to the pets' list alone, so Find(0) gives null in the other categories.
static constexpr ISubTypeData allPets = {ALL, 0, "weapon_all", 262595};
static const SubTypes armor = {
    {ALL, 15, "armor_helmet", 261079},
    {ALL, 16, "armor_armor",  261080},
    {ALL, 17, "armor_glove",  261081},
    {ALL, 18, "armor_boots",  261082},
    {ALL, 14, "armor_orb",    261103},
    {ALL, 13, "armor_shield", 261077},
    {ALL, 20, "armor_ring",   261084},
    {ALL, 19, "armor_neck",   261083},
    {ALL, 21, "armor_acc",    261085},
};
static const SubTypes furniture = { // by furniture layer
    {ALL, 2, "fur_window",  262186},
    {ALL, 4, "fur_floor",   262184},
    {ALL, 1, "fur_lug",     262185},
    {ALL, 5, "fur_ceiling", 262182},
    {ALL, 3, "fur_wall",    262183},
};
static const SubTypes costumes = {
    {ALL, 24, "costume_helmet", 261061},
    {ALL, 23, "costume_top",    261062},
    {ALL, 32, "costume_pants",  261063},
    {ALL, 25, "costume_cloak",  261064},
    {ALL, 26, "weapon_twohand", 264323},
};

// clang-format on

static SubTypes OwnFirst(SubTypes all, JobBaseType job) {
    const JobType* type = JobType::GetJobType(job);
    // The weapon rows name only four jobs, so a job with earlier ones is replaced by the first of
    // those. An unknown job is used as it is.
    const JobBaseType first = type && !type->GetPreviousJobs().empty() ? type->GetPreviousJobs().front() : job;
    // A stable partition keeps the table's order within both parts. For KNIGHT the subtypes run 1,
    // 2, 3, 4, 5, 10, 6, 7, 11, 8, 9, 12.
    std::ranges::stable_partition(all, [=](const ISubTypeData& each) { return each.jobType == first; });
    return all;
}

std::vector<CategoryHandle> CategoryHandle::GetAll(JobBaseType job) {
    constexpr auto item = static_cast<uint8_t>(E_GIFT_TYPE::ITEM), pet = static_cast<uint8_t>(E_GIFT_TYPE::PET),
                   piece = static_cast<uint8_t>(E_GIFT_TYPE::FURNI_ITEM);
    const SubTypes own = OwnFirst(weapons, job);
    SubTypes pets = own;
    // Added after the reordering, so that it stays last.
    pets.push_back(allPets);
    using enum E_ITEM_DETAIL_TYPE;
    // The first number equals the position in this list, so the two must change together.
    return {
        {0, 260134, item, WEAPON, true, own},
        {1, 260056, item, ARMOR, true, armor},
        {2, 260129, pet, PET, false, pets},
        {3, 261107, piece, FURNITURE, false, furniture},
        {4, 262213, item, COSTUME, false, costumes},
        {5, 261089, item, ETC, false, {}},
    };
}

// The pointer leads into this object's own subTypes, so it must not outlive them.
const ISubTypeData* CategoryHandle::Find(uint8_t subType) const {
    const auto found = std::ranges::find(subTypes, subType, &ISubTypeData::subType);
    return found == subTypes.end() ? nullptr : &*found;
}

// A category without subtypes accepts any number, so ETC accepts 29.
bool CategoryHandle::ContainSubType(uint8_t subType) const { return subTypes.empty() || Find(subType); }
