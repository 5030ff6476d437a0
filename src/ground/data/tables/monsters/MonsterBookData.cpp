/*
 * Translates the book's own option types into the game's OptionType and into display names.
 */
#include "ground/data/tables/monsters/MonsterBookData.h"

#include "ground/data/tables/monsters/MonsterBookDataManager.h"

OptionType MonsterBookData::m_eOptionType() const {
    using enum MonsterBookOptionType;
    const MonsterBookOptionType type = m_eMonsterBookOptionType();
    // Must come before the cast, as numbers outside 1 to 16 have no counterpart. Within the range,
    // Hp stays 5, while MinAtt goes from 6 to 7.
    if (type < Str || type > MoveSpeed) return OptionType::NONE;
    // The book's types have the same order as OptionType, but without MAX_MP after Hp.
    return static_cast<OptionType>(monster_option_type + (type > Hp));
}

OptionType MonsterBookData::StatOption() const {
    const OptionType type = m_eOptionType();
    // The book names move speed as critical, so the bonus goes to that stat too.
    return type == OptionType::MOVE_SPD_UP ? OptionType::CRTCAL_PER : type;
}

std::string MonsterBookData::m_strOptionName() const {
    return MonsterBookDataManager::GetStringFromMonOptionType(m_eMonsterBookOptionType());
}
