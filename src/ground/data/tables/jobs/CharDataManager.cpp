/*
 * Answers questions about a job's levels: single rows are found by a key of job and level, and all
 * rows of a job through an index. ReadData must fill the table before it builds the index from the
 * table's rows.
 */
#include "ground/data/tables/jobs/CharDataManager.h"

TABLE_MANAGER(CharDataManager);

std::vector<const CharStatusData*> CharDataManager::GetCharStatusDataList(JobBaseType eJobBaseType) const {
    std::vector<const CharStatusData*> levels;
    for (const CharStatusData& row : byJob.All(static_cast<int>(eJobBaseType))) levels.push_back(&row);
    // Sorted here, so callers don't depend on the order of the rows in the table.
    std::ranges::sort(levels, {}, &CharStatusData::level);
    return levels;
}

int CharDataManager::Figure(JobBaseType job, int level, int CharStatusData::*column) const {
    const CharStatusData* row = GetCharStatusData(job, level);
    return row ? row->*column : -1;
}

// Rows below level 1 don't count, so a known job gives 0 if upTo is below 1.
int CharDataManager::Total(JobBaseType job, int upTo, int CharStatusData::*column) const {
    const auto levels = byJob.All(static_cast<int>(job));
    if (levels.empty()) return -1;
    int total = 0;
    for (const CharStatusData& row : levels)
        if (row.level >= 1 && row.level <= upTo) total += row.*column;
    return total;
}

float CharDataManager::GetExpPercent(JobBaseType eJobBaseType, int nLevel, int nExp) const {
    const CharStatusData* level = GetCharStatusData(eJobBaseType, nLevel);
    const CharStatusData* next = GetCharStatusData(eJobBaseType, nLevel + 1);
    if (!level || !next || level->exppoint == -1 || next->exppoint == -1) return 1;
    if (next->exppoint == level->exppoint) return 1;
    // nExp is the character's total. If this level starts at 100 and the next at 300, a total of
    // 150 gives 50 / 200 = 0.25.
    return static_cast<float>(nExp - level->exppoint) / static_cast<float>(next->exppoint - level->exppoint);
}

void CharDataManager::ReadData(OrvaneDB& db) {
    charStatusDataDic.Read(db.GameDB());
    byJob.Build(charStatusDataDic.Rows());
}
