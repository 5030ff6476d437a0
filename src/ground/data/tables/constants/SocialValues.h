/*
 * Tuning values for social motions, parties, friends, guilds and the chat. Names with TIME or
 * CYCLE hold durations, while ranges, speeds, widths and list sizes have units of their own.
 */
#pragma once
#include <cstdint>

/// Sizes and times (in seconds) for social motions, parties and the chat.
namespace Constants {

inline constexpr int16_t D_SOCIALMOTION_TEMP_SLOT_ID = 0;
inline constexpr float D_SOCIALMOTION_MARQUEE_SPEED = 8.31f;
inline constexpr float D_SOCIALMOTION_ANGLE = 1;
inline constexpr float D_SOCIALMOTION_KEEP_TIME = 0.7f;
inline constexpr int D_SOCIALMOTION_INTERACTION_RANGE = 2;
inline constexpr float D_SOCIALMOTION_RESEND_CYCLE = 1;
inline constexpr float D_SOCILMOTION_WAITING_TIME = 0.5f;
inline constexpr float D_SOCIALMOTION_ROTATION_TIME = 0.3f;

// The waiting time before inviting the same character again: LEVEL1 for the first LEVEL1_COUNT invitations, then
// LEVEL2.
inline constexpr float D_PARTY_RESEND_WAITINGTIME_LEVEL1 = 10;
// The wait applies to inviting the same character again, so invitations have to be counted for
// each character, not in total.
inline constexpr int D_PARTY_RESEND_LEVEL1_COUNT = 5;
inline constexpr float D_PARTY_RESEND_WAITINGTIME_LEVEL2 = 60;
inline constexpr float D_PARTY_RESEND_WAITINGTIME_CHATPARTY = 10;

inline constexpr float D_PARTY_PROMOTE_WAITINGTIME = 60;
inline constexpr int D_PARTY_MEMBER_MAX = 4;
// Twice the size of an ordinary party, so a list or window sized by D_PARTY_MEMBER_MAX can't hold
// a full one.
inline constexpr int D_CROP_PARTY_MEMBER_MAX = 8;
inline constexpr float D_PARTY_CHASING_UPDATE_TIME = 1;
// Ten times as often as the chasing update above, so work done at this pace should stay cheap.
inline constexpr float D_PARTY_CHECK_TARGET_UPDATE_TIME = 0.1f;
inline constexpr float D_FRIEND_REFRESH_TIME = 60;
inline constexpr float D_GUILD_REFRESH_TIME = 60;
inline constexpr int D_PARTY_CHASING_RANGE_X = 4;
inline constexpr int D_PARTY_CHASING_RANGE_Y = 2;

inline constexpr float D_CHAT_TEXT_AREA_WIDTH = 1900;
inline constexpr float D_CHAT_FLOODING_CHECK_TIME = 5;
// A count, although it is a float like the times beside it.
inline constexpr float D_CHAT_FLOODING_CHECK_COUNT = 5;
inline constexpr float D_CHAT_FLOODING_PANALTY_TIME = 10;
// Five minutes.
inline constexpr float D_CHAT_SAVE_TIME = 300;
inline constexpr int D_CHAT_MAIN_LIST_MAX = 500;
inline constexpr int D_CHAT_SUB_LIST_MAX = 100;
inline constexpr int D_CHAT_SAVE_COUNT = 10;
inline constexpr float D_CHAT_ICON_ANI_TIME = 0.2f;

} // namespace Constants
