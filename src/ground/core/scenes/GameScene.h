#pragma once
#include "ground/core/EnumBaseType.h"

#define GAME_SCENES(ROW)                                                                           \
    ROW(Login, 0, "서버 접속, 로그인", "Scenes/LoginScene", true, false)                           \
    ROW(DataCheck, 1, "DB, 에셋 데이터 체크", "Scenes/DataCheckScene", true, false)                \
    ROW(Lobby, 2, "캐릭터 선택", "Scenes/LobbyScene", true, false)                                 \
    ROW(Tutorial, 3, "튜토리얼 씬", "Scenes/TutorialScene", false, false)                          \
    ROW(Field, 4, "게임월드(필드) 씬", "Scenes/GameWorldScene", false, true)                       \
    ROW(MultiDungeon, 5, "게임월드(던전) 씬", "Scenes/GameDungeonScene", false, true)              \
    ROW(LocalDungeon, 6, "게임월드(로컬) 씬", "Scenes/GameLocalScene", false, true)                \
    ROW(PVP, 7, "PVP난투", "Scenes/PVPScene", false, false)                                        \
    ROW(House, 8, "하우징", "Scenes/HouseScene", false, true)                                      \
    ROW(Wedding, 9, "결혼", "Scenes/WeddingScene", false, true)

/// The scenes of the game. The value is a description.
struct GameScene : EnumBaseType<GameScene> {
    std::string_view ResName; // the scene's template
    bool EnableAudio;
    bool ShowPet;
    ENUM_ROWS(GameScene, GAME_SCENES)
};
