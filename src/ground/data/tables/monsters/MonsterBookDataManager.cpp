/*
 * Reads the monster book and answers questions about it: which entries give a type of bonus, which
 * towns have entries, which items are needed and what a bonus is called. The lists are built anew
 * on each call by going through the rows in table order.
 */
#include "ground/data/tables/monsters/MonsterBookDataManager.h"

#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/texts/cText.h"

static constexpr int AccuracyText = 261132;
static constexpr int EvasionText = 261133;
static constexpr int CriticalText = 262084;
static constexpr int CriticalDamageText = 262085;

TABLE_MANAGER(MonsterBookDataManager);

void MonsterBookDataManager::ReadData(OrvaneDB& db) {
    monsterBookDataList.Read(db.GameDB());
    // Built from the rows just read, so UsedForMonsterBook depends on this step following Read.
    itemUsageDic.Build(monsterBookDataList.Rows());
}

std::vector<const MonsterBookData*> MonsterBookDataManager::GetMonsterBookDataList(MonsterBookOptionType type) const {
    std::vector<const MonsterBookData*> rows;
    for (const MonsterBookData& row : MonsterBookDataList())
        if (row.m_eMonsterBookOptionType() == type) rows.push_back(&row);
    return rows;
}

std::vector<int> MonsterBookDataManager::GetLeaderMapList() const {
    std::vector<int> towns;
    for (const MonsterBookData& row : MonsterBookDataList())
        if (!std::ranges::count(towns, row.map_type)) towns.push_back(row.map_type);
    return towns;
}

std::vector<const MAPDATA*> MonsterBookDataManager::GetLeaderMapDataList() const {
    std::vector<const MAPDATA*> maps;
    // A town is a map index: 1203 is looked up as stage 12, group 3. Towns without map data are
    // left out.
    for (const int town : GetLeaderMapList())
        if (const MAPDATA* map = MapDataManager::Instance()->GetMAPData(town / 100, town % 100, {}))
            maps.push_back(map);
    return maps;
}

std::string MonsterBookDataManager::GetStringFromMonOptionType(MonsterBookOptionType optionType) {
    using enum MonsterBookOptionType;
    // Str (1) has text 262073 and MagDef (11) has 262083. The sum can't be used beyond that:
    // Accuracy (12) would give 262084, which is CriticalText.
    if (optionType >= Str && optionType <= MagDef) return cText::GetText(262072 + static_cast<int>(optionType));
    switch (optionType) {
    case Accuracy: return cText::GetText(AccuracyText);
    case Dodge: return cText::GetText(EvasionText);
    case CriPoint:
    case MoveSpeed: return cText::GetText(CriticalText); // the book treats them as the same
    case CriDamage: return cText::GetText(CriticalDamageText);
    default: return {};
    }
}
