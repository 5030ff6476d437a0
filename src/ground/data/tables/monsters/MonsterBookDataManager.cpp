#include "ground/data/tables/monsters/MonsterBookDataManager.h"

#include "ground/data/texts/cText.h"

static constexpr int AccuracyText = 261132;
static constexpr int EvasionText = 261133;
static constexpr int CriticalText = 262084;
static constexpr int CriticalDamageText = 262085;

TABLE_MANAGER(MonsterBookDataManager);

void MonsterBookDataManager::ReadData(OrvaneDB& db) {
    monsterBookDataList.Read(db.GameDB());
    itemUsageDic.Build(monsterBookDataList.Rows());
}

std::string MonsterBookDataManager::GetStringFromMonOptionType(MonsterBookOptionType optionType) {
    using enum MonsterBookOptionType;
    if (optionType >= Str && optionType <= MagDef) return cText::GetText(262072 + static_cast<int>(optionType));
    switch (optionType) {
    case Accuracy: return cText::GetText(AccuracyText);
    case Dodge: return cText::GetText(EvasionText);
    case CriPoint:
    case MoveSpeed: return cText::GetText(CriticalText); // the book counts them as one throughout
    case CriDamage: return cText::GetText(CriticalDamageText);
    default: return {};
    }
}
