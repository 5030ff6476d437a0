#include "user/character/CustomUtilsAttacks.h"

#include "ground/core/ValueSets.h"

#include <numeric>

using enum WeaponType;

namespace {

struct BasicAttacks {
    WeaponType weapon;
    int first;
    JobBaseType fifthFor;
    int earlierFirst, earlierCount;
};

constexpr BasicAttacks basicAttacks[] = {
    {OHS, 111, JobBaseType::TEMPLEKNIGHT, 51, 4},
    {Mace, 101, JobBaseType::TEMPLEKNIGHT, 101, 5},
    {Knuckle, 211, JobBaseType::ALL, 84, 4},
    {THS, 161, JobBaseType::WARLORD, 59, 4},
    {Spear, 171, JobBaseType::WARLORD, 63, 4},
    {Staff, 141, JobBaseType::SORCEROR, 67, 3},
    {Dagger, 151, JobBaseType::SORCEROR, 70, 4},
    {Bow, 121, JobBaseType::TREASUREHUNTER, 74, 5},
    {CrossBow, 131, JobBaseType::TREASUREHUNTER, 79, 5},
    {DualBlade, 181, JobBaseType::ALL, 88, 5},
    {Guitar, 191, JobBaseType::ALL, 93, 4},
    {Gun, 201, JobBaseType::ALL, 97, 4},
};

std::vector<int> IdsFrom(int first, int count) {
    std::vector<int> ids(count);
    std::iota(ids.begin(), ids.end(), first);
    return ids;
}

} // namespace

bool CustomUtils::IsDualWield(WeaponType type) { return type == Knuckle || type == DualBlade || type == Gun; }

bool CustomUtils::CanWieldShield(WeaponType type) {
    return type == None || type == OHS || type == Mace || type == Staff || type == Dagger;
}

std::vector<int> CustomUtils::GetBasicAttackSkillIDList(JobBaseType job, WeaponType type) {
    for (const BasicAttacks& row : basicAttacks)
        if (row.weapon == type)
            return IdsFrom(row.first, row.fifthFor == JobBaseType::ALL || row.fifthFor == job ? 5 : 4);
    return {};
}

std::vector<int> CustomUtils::GetBasicAttackSkillIDList(WeaponType weaponType) {
    for (const BasicAttacks& row : basicAttacks)
        if (row.weapon == weaponType) return IdsFrom(row.earlierFirst, row.earlierCount);
    return {51, 52};
}
