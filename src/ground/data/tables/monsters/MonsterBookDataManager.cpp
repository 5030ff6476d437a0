#include "ground/data/tables/monsters/MonsterBookDataManager.h"

#include "ground/data/texts/cText.h"

TABLE_MANAGER(MonsterBookDataManager);

void MonsterBookDataManager::ReadData(OrvaneDB& db) {
    monsterBookDataList.Read(db.GameDB());
    itemUsageDic.Build(monsterBookDataList.Rows());
}

std::string MonsterBookDataManager::GetStringFromMonOptionType(MonsterBookOptionType optionType) {
    using enum MonsterBookOptionType;
    if (optionType >= Str && optionType <= MagDef) return cText::GetText(262072 + static_cast<int>(optionType));
    switch (optionType) {
    case Accuracy: return cText::GetText(261132);
    case Dodge: return cText::GetText(261133);
    case CriPoint:
    case MoveSpeed: return cText::GetText(262084); // the book counts them as one throughout
    case CriDamage: return cText::GetText(262085);
    default: return {};
    }
}
