#pragma once
#include "ground/data/db/Record.h"
#include "ground/data/tables/AboveZero.h"
#include "ground/data/texts/cText.h"

/// A piece of furniture at a certain level.
struct FurniData {
    int furni_id, icon;
    int furni_name_id, furni_desc_id, furni_get_desc_id;
    int furni_type; // an eFurnitureType
    int appear_id, appear_group_id;
    int furni_point; // deco points for the house
    int furni_grade, furni_level;
    int furni_layer; // an eFurnitureLayer
    int sell_gold, need_appear_gold;
    int upgrade_time; // in seconds
    int upgrade_need_gold, upgrade_need_pet_grade;
    int upgrade_item_id_0, upgrade_item_count_0, upgrade_item_id_1, upgrade_item_count_1, upgrade_item_id_2,
        upgrade_item_count_2;
    int next_furni_id;                    // 0 at the last level
    int m_group_id, m_min_pay, m_max_pay; // for the market; tradable if m_group_id is above 0
    COLUMNS(furni_id, icon, furni_name_id, furni_desc_id, furni_get_desc_id, furni_type, appear_id, appear_group_id,
            furni_point, furni_grade, furni_level, furni_layer, sell_gold, need_appear_gold, upgrade_time,
            upgrade_need_gold, upgrade_need_pet_grade, upgrade_item_id_0, upgrade_item_count_0, upgrade_item_id_1,
            upgrade_item_count_1, upgrade_item_id_2, upgrade_item_count_2, next_furni_id, m_group_id, m_min_pay,
            m_max_pay)

    std::string furni_name() const { return cText::GetText(furni_name_id); }

    // Each list leaves out values of 0 and below. So an id and a count have the same index only if every slot has both
    // or neither.
    std::vector<int> GetUpgradeItemIDList() const {
        return AboveZero({upgrade_item_id_0, upgrade_item_id_1, upgrade_item_id_2});
    }
    std::vector<int> GetUpgradeItemCountList() const {
        return AboveZero({upgrade_item_count_0, upgrade_item_count_1, upgrade_item_count_2});
    }
};
