#pragma once
#include "ground/core/EnumBaseType.h"

#define NOTIFICATION_TYPES(ROW) \
    ROW(NONE, 0, "NONE") \
    ROW(ITEM, 1, "아이템 획득") \
    ROW(ITEM_FORCE, 1, "아이템 획득 (획득표기 조건 패스)") \
    ROW(PET, 2, "펫 획득") \
    ROW(QUEST, 3, "퀘스트") \
    ROW(FIELDRAID_RANKING_RESULT, 4, "필드레이드 랭킹") \
    ROW(IMPORTANT, 7, "시스템") \
    ROW(TEAM_REVIVAL, 8, "파티부활") \
    ROW(BASIC, 10, "일반") \
    ROW(BASIC_FORCE, 10, "일반 (강제 알림)") \
    ROW(ITEM_ACCEPT, 10, "아이템 수락")

/// The types of on-screen notifications. Some have the same key, so compare the rows instead of the keys.
struct NotificationType : EnumBaseType<NotificationType, uint8_t> {
    ENUM_ROWS(NotificationType, NOTIFICATION_TYPES)
    static const NotificationType* GetByKey(uint8_t key) { return GetBaseByKey(key); }
};
