#pragma once

/// The placeholders in texts.
namespace ReplacingValueType {

inline constexpr const char
    *ADVANCED_JOB_NAME = "{advanced_job_name}", *ATTACK_COUNT = "{attack_count}",
    *ATTRIBUTE_NAME = "{attribute_name}", *BONUS = "{bonus}", *BUNDLE_NAME = "{bundle_name}",
    *COLOR = "{color}", *COOLDOWN = "{cooldown}", *COUNT = "{count}", *DAY = "{day}",
    *DDAY = "{dday}", *DESCRIPTION = "{description}", *DIA = "{dia}", *DIFFICULTY = "{difficulty}",
    *DUNGEON_NAME = "{dungeon_name}", *ELLY = "{elly}", *END_DAY = "{end_day}",
    *END_HOUR = "{end_hour}", *END_MONTH = "{end_month}", *END_POINT = "{end_point}",
    *END_RANK = "{end_rank}", *EXP = "{exp}", *FEVER = "{fever}", *FLOOR = "{floor}",
    *FRIENDSHIP = "{friendship}", *FURY = "{fury}", *GUILD_NAME = "{guild_name}", *HOUR = "{hour}",
    *ITEM_COUNT = "{item_count}", *ITEM_DESCRIPTION = "{item_description}",
    *ITEM_NAME = "{item_name}", *ITEM_TAB = "{item_tab}", *JOB_NAME = "{job_name}", *KILL = "{kill}",
    *LEVEL = "{level}", *MANA = "{mana}", *MAP_NAME = "{map_name}", *MAX_COUNT = "{max_count}",
    *MILEAGE = "{mileage}", *MINUTE = "{minute}", *MONSTER_NAME = "{monster_name}",
    *MONTH = "{month}", *NPC_NAME = "{npc_name}", *OPTION_NAME = "{option_name}",
    *PARTY_NAME = "{party_name}", *PERCENT = "{percent}", *PET_NAME = "{pet_name}",
    *POINT = "{point}", *QUEST_DESCRIPTION = "{quest_description}", *QUEST_NAME = "{quest_name}",
    *RANK = "{rank}", *RANK_NAME = "{rank_name}", *SECOND = "{second}", *SET_COUNT = "{set_count}",
    *SET_NAME = "{set_name}", *SKILL_DESCRIPTION = "{skill_description}",
    *SKILL_NAME = "{skill_name}", *SKILL_POINT = "{skill_point}", *START_DAY = "{start_day}",
    *START_HOUR = "{start_hour}", *START_MONTH = "{start_month}", *START_YEAR = "{start_year}",
    *START_POINT = "{start_point}", *START_RANK = "{start_rank}", *TYPE_NAME = "{type_name}",
    *USER_NAME = "{user_name}", *USER_NAME_1 = "{user_name1}", *USER_NAME_2 = "{user_name2}",
    *VALUE = "{value}", *VALUE2 = "{value2}", *VERSION_NAME = "{version_name}", *YEAR = "{year}",
    *BLU_DIA = "{blu_dia}", *TIME = "{time}", *BUFF_NAME = "{buff_name}",
    *HEALTH_NAME = "{health_name}", *SCORE = "{score}", *GENDER = "{gender}",
    *LANGUAGE = "{language}", *PRICE = "{price}", *PLATFORM = "{platform}", *LIST = "{list}",
    *SIZE_MB = "{size_mb}", *GOOD_NAME = "{good_name}", *WEAPON_TYPE = "{weapon_type}",
    *COSTUME_NAME = "{costume_name}";

} // namespace ReplacingValueType
