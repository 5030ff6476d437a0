#pragma once
#include "ground/core/EnumBaseType.h"

enum class eNetworkStateType : int {
    NONE = 255,
    INTRO = 256,
    AUTH_SERVER = 257,
    AUTH_SERVER_WAITING = 258,
    GAME_SERVER = 259,
    DATA_DOWN = 260,
    ASSET_DOWN = 261,
    LOBBY = 262,
    IN_GAME = 263,
};

/// The states of the connection. A row: name, key, state, whether the server is pinged, name in the log.
#define NETWORK_STATES(ROW)                                                    \
    ROW(None, 255, NONE, false, "NONE")                                        \
    ROW(Intro, 0, INTRO, false, "인트로")                                      \
    ROW(Auth_Server, 1, AUTH_SERVER, false, "인증 서버")                       \
    ROW(Auth_ServerWaiting, 2, AUTH_SERVER_WAITING, false, "인증 서버 대기열") \
    ROW(Game_Server, 3, GAME_SERVER, true, "게임 서버")                        \
    ROW(DB_Check, 4, DATA_DOWN, true, "DB 리소스 체크")                        \
    ROW(Lobby, 6, LOBBY, true, "캐릭터 선택창")                                \
    ROW(InGame, 7, IN_GAME, true, "게임")

struct NetworkStateType : EnumBaseType<NetworkStateType, uint8_t, eNetworkStateType> {
    bool requirePingPong;
    std::string_view Desc;

    using enum eNetworkStateType;
    ENUM_ROWS(NetworkStateType, NETWORK_STATES)

    eNetworkStateType eStateType() const { return Value; }
};
