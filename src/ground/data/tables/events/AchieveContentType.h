/*
 * Lists what an achievement can count, one row each with a number, a Korean label and a category.
 * The list is a macro that takes another macro, ROW, so the struct's declarations here and the
 * definitions in the source file expand from the same rows and can't drift apart. An achievement
 * from the table stores just the number, in contents_type. AchieveDatas::contentType passes it to
 * GetType, which finds the row with this key or falls back to a shared type of the category None.
 */
#pragma once
#include "ground/core/EnumBaseType.h"
#include "ground/data/tables/events/AchieveDatas.h"

// A row gives the name, key, label and category, in that order. The table's contents_type is
// matched with the key, so renumbering a row would tie stored achievements to another type: 1
// finds DAILY_MONSTER_KILL, 41 finds MONSTER_KILL. Keys run in blocks: 1 to 10 Daily, 15 to 25
// Weekly, 30 to 35 Monthly, 40 to 66 Always, 101 to 118 Event. Unused numbers such as 52 and 105
// give the fallback type. Each row except the last needs a backslash as its final character, and a
// line comment between rows would swallow the rest of the list.
#define ACHIEVE_CONTENT_TYPES(ROW) \
    ROW(DAILY_MONSTER_KILL, 1, "일일-일반 몬스터 처치", eAchieveCategoryType::Daily) \
    ROW(DAILY_ITEM_GACHA, 2, "일일-장비 뽑기", eAchieveCategoryType::Daily) \
    ROW(DAILY_ITEM_ENCHANT, 3, "일일-장비 강화", eAchieveCategoryType::Daily) \
    ROW(DAILY_PET_GACHA, 4, "일일-펫 뽑기", eAchieveCategoryType::Daily) \
    ROW(DAILY_PET_UPGRADE, 5, "일일-펫 스킬", eAchieveCategoryType::Daily) \
    ROW(DAILY_PVP_ENTER, 6, "일일-PVP 입장", eAchieveCategoryType::Daily) \
    ROW(DAILY_DEATH_ENTER_COUNT, 7, "일간-데스매치 입장횟수", eAchieveCategoryType::Daily) \
    ROW(DAILY_BUDDY_SEND, 8, "일일-우정포인트 보내기", eAchieveCategoryType::Daily) \
    ROW(DAIL_ELLY, 9, "일일-엘리 획득", eAchieveCategoryType::Daily) \
    ROW(DAILY_DEATH_KILL_COUNT, 10, "일간-난투 킬 횟수", eAchieveCategoryType::Daily) \
    ROW(WEEK_MONSTER_KILL, 15, "주간-일반 몬스터 처치", eAchieveCategoryType::Weekly) \
    ROW(WEEK_FIELD_BOSS_KILL, 16, "주간-필드 보스 처치", eAchieveCategoryType::Weekly) \
    ROW(WEEK_DUNGEON_MONSTER_KILL, 17, "주간-보스 몬스터 처치", eAchieveCategoryType::Weekly) \
    ROW(WEEK_ITEM_DROP_WEAPON, 18, "주간-무기 획득", eAchieveCategoryType::Weekly) \
    ROW(WEEK_ITEM_DROP_DEFENCE, 19, "주간-방어구 획득", eAchieveCategoryType::Weekly) \
    ROW(WEEK_PET_GACHA, 20, "주간-펫 뽑기", eAchieveCategoryType::Weekly) \
    ROW(WEEK_PET_COMBINE_COUNT, 21, "주간-펫 합성 카운트", eAchieveCategoryType::Weekly) \
    ROW(WEEK_PET_EVOLVE_COUNT, 22, "주간-펫 진화 카운트", eAchieveCategoryType::Weekly) \
    ROW(WEEK_DUNGEON_ENTER, 23, "주간-던전(일반) 입장", eAchieveCategoryType::Weekly) \
    ROW(WEEK_PVP_KILL, 24, "주간-난투 킬", eAchieveCategoryType::Weekly) \
    ROW(WEEK_PET_LEVEL_UP, 25, "주간-펫 레벨", eAchieveCategoryType::Weekly) \
    ROW(MONTH_FIELD_BOSS_KILL, 30, "월간-필드 보스 처치", eAchieveCategoryType::Monthly) \
    ROW(MONTH_ITEM_DROP_ACCESSORY, 31, "월간-악세서리 획득", eAchieveCategoryType::Monthly) \
    ROW(MONTH_ITEM_UPGRADE, 32, "월간-장비 승급", eAchieveCategoryType::Monthly) \
    ROW(MONTH_PET_SUPER_LEVEL_UP, 33, "월간-펫 초월", eAchieveCategoryType::Monthly) \
    ROW(MONTH_BINGO, 34, "월간-빙고", eAchieveCategoryType::Monthly) \
    ROW(MONTH_PET_LEVEL_UP, 35, "월간-펫 레벨", eAchieveCategoryType::Monthly) \
    ROW(CHAR_LEVEL, 40, "일반-레벨", eAchieveCategoryType::Always) \
    ROW(MONSTER_KILL, 41, "일반-몬스터 처치", eAchieveCategoryType::Always) \
    ROW(ITEM_GACHA, 42, "일반-장비 뽑기", eAchieveCategoryType::Always) \
    ROW(ITEM_DROP, 43, "일반-장비 획득", eAchieveCategoryType::Always) \
    ROW(ITEM_UPGRADE, 44, "일반-장비 승급", eAchieveCategoryType::Always) \
    ROW(ITEM_GRINDING, 45, "일반-장비 연마", eAchieveCategoryType::Always) \
    ROW(PET_GACHA, 46, "일반-펫 뽑기", eAchieveCategoryType::Always) \
    ROW(PET_DROP, 47, "일반-펫 획득", eAchieveCategoryType::Always) \
    ROW(PET_UPGRADE, 48, "일반-펫 스킬", eAchieveCategoryType::Always) \
    ROW(PET_EVOLVE, 49, "일반-펫 진화", eAchieveCategoryType::Always) \
    ROW(PET_LEVEL_UP, 50, "일반-펫 레벨", eAchieveCategoryType::Always) \
    ROW(PET_SUPER_LEVEL_UP, 51, "일반-펫 초월", eAchieveCategoryType::Always) \
    ROW(INFINITY_ENTER, 53, "일반-무한의 탑 클리어", eAchieveCategoryType::Always) \
    ROW(DEATH_KILL_COUNT, 54, "일반-난투 킬 카운트", eAchieveCategoryType::Always) \
    ROW(COSTUME_COUNT, 55, "일반-코스튬 제작", eAchieveCategoryType::Always) \
    ROW(ELLY, 56, "일반-엘리 획득", eAchieveCategoryType::Always) \
    ROW(BINGO, 57, "일반-빙고", eAchieveCategoryType::Always) \
    ROW(POTION, 58, "일반-포션", eAchieveCategoryType::Always) \
    ROW(FIELD_BOSS_KILL, 59, "일반-필드 보스 처치", eAchieveCategoryType::Always) \
    ROW(TOTAL_NAME_COUNT, 63, "일반-이름 변경", eAchieveCategoryType::Always) \
    ROW(PUZZLE_USE_COUNT, 64, "상시-퍼즐 시도 횟수", eAchieveCategoryType::Always) \
    ROW(PUZZLE_USE_SUCCESS_COUNT, 65, "상시-퍼즐 성공 횟수", eAchieveCategoryType::Always) \
    ROW(PUZZLE_USE_FAIL_COUNT, 66, "상시-퍼즐 실패 횟수", eAchieveCategoryType::Always) \
    ROW(EVENT_LEVEL_UP, 101, "이벤트 - 레벨달성", eAchieveCategoryType::Event) \
    ROW(EVENT_DAILY_QUEST_COMP, 102, "이벤트 - 일일퀘스트 달성", eAchieveCategoryType::Event) \
    ROW(EVENT_MAKE, 103, "이벤트 - 제작 횟수 달성", eAchieveCategoryType::Event) \
    ROW(EVENT_PVP_KILL, 104, "이벤트 - pvp 킬수 달성", eAchieveCategoryType::Event) \
    ROW(EVENT_MULTI_DUNGEON, 106, "이벤트 - 멀티 던전 클리어 횟수 달성", eAchieveCategoryType::Event) \
    ROW(EVENT_PET_ENCHANT, 107, "이벤트 - 펫 강화 횟수", eAchieveCategoryType::Event) \
    ROW(EVENT_PET_SKILL_ENCHANT, 108, "이벤트 - 펫 스킬 강화 횟수", eAchieveCategoryType::Event) \
    ROW(EVENT_PET_EVOL, 109, "이벤트 - 펫 진화 횟수", eAchieveCategoryType::Event) \
    ROW(EVENT_PET_SUPER, 110, "이벤트 - 펫 초월 횟수", eAchieveCategoryType::Event) \
    ROW(EVENT_EQUIP_ENCHANT, 111, "이벤트 - 장비 강화 횟수", eAchieveCategoryType::Event) \
    ROW(EVENT_EQUIP_UPGRADE, 112, "이벤트 - 장비 승급 횟수", eAchieveCategoryType::Event) \
    ROW(EVENT_EXP_LOCAL_DUNGEON, 113, "이벤트 - 경험치 던전 클리어 횟수 달성", eAchieveCategoryType::Event) \
    ROW(EVENT_ELLY_LOCAL_DUNGEON, 114, "이벤트 - 엘리 던전 클리어 횟수 달성", eAchieveCategoryType::Event) \
    ROW(EVENT_DAY_LOCAL_DUNGEON, 115, "이벤트 - 요일 던전 클리어 횟수 달성", eAchieveCategoryType::Event) \
    ROW(EVENT_SEND_BUDDY_POINT, 116, "이벤트 - 우정 포인트 보내기 달성", eAchieveCategoryType::Event) \
    ROW(EVENT_FIELD_BOSS_KILL_COUNT, 117, "이벤트 - 필드 보스 잡기 달성", eAchieveCategoryType::Event) \
    ROW(EVENT_ITEM_GRINDING_COUNT, 118, "이벤트 - 장비 연마 횟수", eAchieveCategoryType::Event)

/// What an achievement counts.
struct AchieveContentType : EnumBaseTypeDic<AchieveContentType, int, std::string_view> {
    // Taken from the row's last argument. It is separate from AchieveDatas::categoryType, which
    // comes from the table's achieve_category column and is what GetAchieveDatasList groups by, so
    // changing a category in the list above doesn't move an achievement to another group. The
    // fallback in GetType sets its values by position, so a field added before this one would
    // shift them.
    eAchieveCategoryType category;
    ENUM_ROWS(AchieveContentType, ACHIEVE_CONTENT_TYPES)

    /// Never null: an unknown key gives a type with the key 0 that isn't one of the rows.
    static const AchieveContentType* GetType(int key);
};
