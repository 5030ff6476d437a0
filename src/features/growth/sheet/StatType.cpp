/*
 * Turns a list of stats into pairs of title and description. GetTexts looks up both ids of each
 * StatType and keeps the order of datas, which CharacterInfoStatDesc fills for the character
 * sheet.
 */
#include "features/growth/sheet/StatType.h"

#include "ground/data/texts/cText.h"

DEFINE_ENUM(StatType, STAT_TYPES)

std::vector<std::pair<std::string, std::string>> StatShowable::GetTexts() const {
    std::vector<std::pair<std::string, std::string>> texts;
    for (const StatType* stat : datas) texts.emplace_back(cText::GetText(stat->Key), cText::GetText(stat->Value));
    return texts;
}

CharacterInfoStatDesc::CharacterInfoStatDesc() {
    using S = StatType;
    datas = {S::BattlePower, S::Attack, S::Defense, S::MagicDefense, S::CriticalPoint, S::CriticalDamage,
             S::Accuracy,    S::HP,     S::MP,      S::FP,           S::Strength,      S::Inteligence,
             S::Agility,     S::Luck,   S::Dodge};
}
