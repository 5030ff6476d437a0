#pragma once

/// Names of the events that are reported to the install-attribution services.
namespace Constants {

inline constexpr char Adbrix_SelectCharacter[] = "JoinCharacterSelect";
inline constexpr char Adbrix_CreateCharacter[] = "FirstCharactercreatoin";
inline constexpr char Adbrix_JoinGame[] = "EnterFirstCharacter";

// The offline prologue.
inline constexpr char Adbrix_LocalTutorialStep0[] = "TutorialBegin";
inline constexpr char Adbrix_LocalTutorialStep1[] = "TutorialMove";
inline constexpr char Adbrix_LocalTutorialStep2[] = "TutorialJump";
inline constexpr char Adbrix_LocalTutorialStep3[] = "TutorialAttack";
inline constexpr char Adbrix_LocalTutorialStep4[] = "TutorialSkill";
inline constexpr char Adbrix_LocalTutorialStep5[] = "TutorialPortal";
inline constexpr char Adbrix_LocalTutorialStep6[] = "TutorialEndLocal";

// The first step and the end of the main tutorial.
inline constexpr char Adbrix_TutorialStep1[] = "TutorialNpcTalk";
inline constexpr char Adbrix_TutorialStep11[] = "TutorialComplete";

} // namespace Constants
