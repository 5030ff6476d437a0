#pragma once
#include "ground/data/db/Record.h"
#include "ground/data/tables/constants/EffectNames.h"
#include "ground/data/tables/sets/GiftType.h"

/// The reward for one day of an attendance board.
struct LoginBonusData {
    int id;
    int group_id; // the board
    uint8_t day;
    int gift_type, gift, gift_option, item_count, vip_grade;
    int effect; // 1: the reward's slot shines until the reward is received
    int lid;    // text id of the reward's name
    COLUMNS(id, group_id, day, gift_type, gift, gift_option, item_count, vip_grade, effect, lid)

    const ::GiftType* GiftType() const { return ::GiftType::GetGiftType(gift_type); }
    std::string GetEffectName() const { return effect == 1 ? Constants::uiEffectBingoavAilable : ""; }
};
