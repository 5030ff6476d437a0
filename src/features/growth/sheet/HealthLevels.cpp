/*
 * Works out levels, progress and bonuses from the health table for a given exp. Nothing is stored
 * here, and the returned level pointers point to rows of the table.
 */
#include "features/growth/sheet/HealthLevels.h"

#include "ground/data/tables/skills/BuffDataManager.h"

static const Records<HealthData>& Levels() { return BuffDataManager::Instance()->GetHealthData(); }

const HealthData* HealthLevels::Reached(int exp) {
    const HealthData* reached = nullptr;
    // The last match wins, so the rows must be in rising order of NeedExp for this to be the
    // highest reached level.
    for (const HealthData& level : Levels())
        if (level.NeedExp <= exp) reached = &level;
    return reached;
}

const HealthData* HealthLevels::After(const HealthData& level) {
    const auto next = std::ranges::find(Levels(), level.Level + 1, &HealthData::Level);
    return next == Levels().end() ? nullptr : &*next;
}

float HealthLevels::Share(const HealthData& level, int exp) {
    const HealthData* next = After(level);
    return next ? static_cast<float>(exp - level.NeedExp) / static_cast<float>(next->NeedExp - level.NeedExp) : 1;
}

std::vector<HealthData::Buff> HealthLevels::Sum(int exp) {
    std::vector<HealthData::Buff> sum;
    for (const HealthData& level : Levels()) {
        if (level.NeedExp > exp) continue;
        for (const HealthData::Buff& buff : level.Buffs()) {
            // The first bonus of a type is copied and later ones are added to the copy, so 10 and
            // 15 of one type become a single entry of 25 and the table keeps its values.
            const auto known = std::ranges::find(sum, buff.Type, &HealthData::Buff::Type);
            if (known == sum.end()) sum.push_back(buff);
            else known->Value += buff.Value;
        }
    }
    return sum;
}
