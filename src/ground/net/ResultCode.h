#pragma once
#include "ground/core/EnumBaseType.h"

#include <cstdint>

/// How the connection restarts.
enum class eNetworkConnectType : int {
    DEFAULT = 0, // restarts from the title screen
    RECONNECT = 1,
    SERVER_CHANGE = 2,
    SERVER_CHANGE_MOVE = 3,
    NONE = 4, // doesn't restart
};

/// The result codes of the game server. A row: name, code, text id, whether the user sees the text, how the connection
/// restarts.
#define RESULT_CODES(ROW) \
    ROW(FAIL,                             0,   260812, true,  DEFAULT) \
    ROW(SUCCESS,                          1,   260813, false, NONE) \
    ROW(ALREADY_EXISTS,                   2,   260814, true,  NONE) \
    ROW(APPVERSION_FAIL,                  3,   260815, true,  DEFAULT) \
    ROW(LOGIN_BAD_USERNAME,               4,   260816, true,  DEFAULT) \
    ROW(LOGIN_AUTH_FAIL,                  5,   260817, true,  DEFAULT) \
    ROW(RETRY_AUTH,                       6,   260818, true,  DEFAULT) \
    ROW(SERVER_IS_BUSY,                   7,   260819, true,  DEFAULT) \
    ROW(DUPLICATION_LOGIN,                8,   260820, true,  DEFAULT) \
    ROW(USER_IS_BANNED,                   9,   260821, true,  DEFAULT) \
    ROW(GUEST_LOGIN_FAIL,                 10,  260822, true,  DEFAULT) \
    ROW(NOT_ENOUGHT_DIA,                  11,  260823, true,  NONE) \
    ROW(NOT_ENOUGHT_GOLD,                 12,  260824, true,  NONE) \
    ROW(NOT_ENOUGHT_MY_GUILD_POINT,       13,  260825, true,  NONE) \
    ROW(NOT_ENOUGHT_MORPH_SEED,           14,  269475, true,  NONE) \
    ROW(IS_MAX_SIZE,                      15,  260826, true,  NONE) \
    ROW(MY_FRIEND_COUNT_IS_FULL,          17,  260827, true,  NONE) \
    ROW(NOT_ENOUGHT_HONOR,                18,  260828, true,  NONE) \
    ROW(NOT_ENOUGHT_COUNT,                19,  260829, true,  NONE) \
    ROW(NOT_IN_PROGRESS,                  20,  260830, true,  NONE) \
    ROW(NOT_ENOUGHT_MILEAGE,              21,  260831, true,  NONE) \
    ROW(SHORT_STRING,                     22,  260832, true,  NONE) \
    ROW(NOT_EXISTS,                       23,  260833, true,  NONE) \
    ROW(IOS_SAND_BOX_RECEIPT,             24,  260833, true,  NONE) \
    ROW(NOT_USED_COMMAND,                 25,  260834, true,  NONE) \
    ROW(FRIENDS_FRIEND_COUNT_IS_FULL,     26,  260835, true,  NONE) \
    ROW(ALREADY_FRIEND,                   27,  260836, true,  NONE) \
    ROW(IAP_IOS_URUS_CRACKER,             28,  260837, true,  NONE) \
    ROW(IAP_DUPLICATE_RECEIPT,            29,  260838, true,  NONE) \
    ROW(SECESSION_DATA_CHOICE,            30,  260839, true,  NONE) \
    ROW(ALREADY_USED_COUPON,              31,  260840, true,  NONE) \
    ROW(EXPIRED_COUPON,                   32,  260841, true,  NONE) \
    ROW(BAD_ACCOUNT_NAME,                 33,  260842, false, NONE) \
    ROW(NOT_SELL_ITEM,                    34,  262511, true,  NONE) \
    ROW(DAILY_TRY_LIMIT,                  35,  260844, true,  NONE) \
    ROW(WEDDING_HALL_EXIST,               36,  263994, true,  NONE) \
    ROW(DAY_DUNGEON_ALREADY_CLEAR,        37,  260846, true,  NONE) \
    ROW(NOT_CLEAR_PORTAL_QUEST,           38,  260847, true,  NONE) \
    ROW(NOT_CLEAR_HIDDEN_QUEST,           39,  260848, true,  NONE) \
    ROW(IAP_PRODUCT_CODE_ERROR,           40,  260849, true,  NONE) \
    ROW(OVER_DAILY_QUEST_COUNT,           41,  260850, true,  NONE) \
    ROW(HOUSE_MAP_COUNT_OVER,             42,  260851, false, NONE) \
    ROW(HOUSE_MAP_SERVER_OVER,            43,  260852, true,  NONE) \
    ROW(CHARGE_SKILL_ERROR,               44,  260853, true,  NONE) \
    ROW(NOTHING_HOUSE,                    45,  240144, false, NONE) \
    ROW(IAP_DEVELOPER_PAYLOAD_ERROR,      46,  260849, false, NONE) \
    ROW(IAP_ERROR,                        47,  260849, false, NONE) \
    ROW(WISPERCHAT_FAIL,                  49,  260854, true,  NONE) \
    ROW(OVER_SUB_QUEST_COUNT,             50,  260855, true,  NONE) \
    ROW(OVER_DAY_QUEST,                   51,  260856, true,  NONE) \
    ROW(LEVEL_CUT,                        52,  260857, true,  NONE) \
    ROW(LEFT_SKILL_COOL_TIME,             53,  260858, true,  NONE) \
    ROW(NOT_MANA,                         54,  260859, false, NONE) \
    ROW(I_AM_SINGLE,                      55,  260860, true,  NONE) \
    ROW(OTHER_LOAD_WAIT,                  56,  260861, true,  NONE) \
    ROW(INVITE_FAIL_NOT_FRIEND,           57,  260862, true,  NONE) \
    ROW(ACCEPT_INVITE_FAIL_NOT_ROOM,      58,  260863, true,  NONE) \
    ROW(ACCEPT_INVITE_FAIL_REQUESTCANCEL, 59,  260864, true,  NONE) \
    ROW(PLAYER_ALREADY_DIE,               60,  260865, true,  NONE) \
    ROW(REPORT_LIMIT,                     61,  269518, true,  NONE) \
    ROW(NOTOPEN_PVPZONE,                  62,  260866, true,  NONE) \
    ROW(BUY_LIMITED,                      63,  262450, false, NONE) \
    ROW(ALREADY_LINKED_PLATFORM_ACCOUNT,  65,  262498, false, NONE) \
    ROW(NOT_LIKE_SEASON,                  66,  260867, false, NONE) \
    ROW(RESULT_CODE_MESSAGE,              67,  0,      false, NONE) \
    ROW(CHAR_GUILD_NOT_FOUND,             70,  260868, true,  NONE) \
    ROW(GUILD_MEMBER_IS_FULL,             71,  260869, true,  NONE) \
    ROW(ALREADY_GUILD_MEMBER,             72,  260870, true,  NONE) \
    ROW(PERMISSION_FAIL,                  73,  260871, true,  NONE) \
    ROW(LEFT_COOL_TIME,                   74,  260871, true,  NONE) \
    ROW(PROC_GUILD_REWARD_DAY,            75,  260872, true,  NONE) \
    ROW(OTHER_ALREADY_CHOICE,             76,  260873, true,  NONE) \
    ROW(INVITE_PARTY_FAIL,                77,  260874, true,  NONE) \
    ROW(INVITE_PARTY_ACCEPT_FAIL,         78,  260875, true,  NONE) \
    ROW(HOTTIME_ASYNC_FAIL,               79,  260876, true,  NONE) \
    ROW(ALREADY_START,                    80,  261906, true,  NONE) \
    ROW(NOT_FOUND_ACCOUNTKEY_COUPON,      81,  260877, true,  NONE) \
    ROW(NOT_EXIST_EMAIL_ACCOUNT,          82,  260878, true,  NONE) \
    ROW(BAD_PASS_ACCOUNT,                 83,  260879, true,  NONE) \
    ROW(LIMIT_EMAIL_ACCOUNT,              84,  260880, true,  NONE) \
    ROW(ALREADY_LINKED_ACCOUNT,           85,  260881, true,  NONE) \
    ROW(LIMITED_GOODS,                    86,  260882, true,  NONE) \
    ROW(LEFT_RETURN_TIME,                 87,  260883, true,  NONE) \
    ROW(NOT_ENOUGH_INVENTORY,             88,  260884, true,  NONE) \
    ROW(NOT_ENOUGH_PET_INVENTORY,         89,  260885, true,  NONE) \
    ROW(ALREADY_HP_FULL,                  90,  260886, true,  NONE) \
    ROW(BINGGO_TIME_OUT,                  91,  260887, true,  NONE) \
    ROW(DUNGEON_TIME_OVER,                92,  260888, false, NONE) \
    ROW(DUNGEON_NOT_START_CONDITION,      93,  260889, false, NONE) \
    ROW(DUNGEON_CREATE_FAIL,              94,  260890, true,  NONE) \
    ROW(RESULT_NOT_JOIN_CHANNEL_CHAT,     95,  260891, true,  NONE) \
    ROW(MAKE_TIME_OUT,                    96,  260892, true,  NONE) \
    ROW(RESULT_COLLECT_LEFT_TIME,         97,  260893, false, NONE) \
    ROW(RESULT_PROTOCOL_FAIL_OK,          98,  260894, false, NONE) \
    ROW(RESULT_PROTOCOL_FAIL_ATK_COUNT,   99,  260895, false, NONE) \
    ROW(RESULT_PROTOCOL_FAIL,             100, 260896, false, NONE) \
    ROW(RESULT_COLLECT_DIFF_INDEX,        101, 262134, false, NONE) \
    ROW(NOT_VALUE,                        102, 262135, false, NONE) \
    ROW(IMPOSSIBLE,                       103, 262580, false, NONE) \
    ROW(DAY_DUNGEON_DIFF,                 104, 262581, false, NONE) \
    ROW(GUILD_CROPS_INFO_CHANGE,          105, 263442, false, NONE) \
    ROW(CREATE_ACCOUNT_IMPOSSIBLE,        106, 263441, false, NONE) \
    ROW(ALEARDY_CONSUME,                  107, 260834, false, NONE) \
    ROW(CANCEL_PAY,                       108, 260834, false, NONE) \
    ROW(GUEST_BAD_PASS,                   109, 264135, false, NONE) \
    ROW(AUTH_WAITING,                     127, 263079, false, NONE)

struct ResultCode : EnumBaseTypeDic<ResultCode, uint8_t, int> {
    bool showUserMsg;
    eNetworkConnectType reactionType;

    using enum eNetworkConnectType;
    ENUM_ROWS(ResultCode, RESULT_CODES)

    int msgID() const { return Value; }
    std::string ToString() const; // the code and its text
    /// Null for an unknown code, which is logged.
    static const ResultCode* GetByKey(uint8_t key) { return GetBaseByKey(key); }
};
