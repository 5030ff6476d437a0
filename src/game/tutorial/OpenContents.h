#pragma once
#include "engine/Ref.h"

class TutorialButton;
enum class eGuideTutorial : int;
enum class TutorialTag : int;

/// Features open with the character's level, the house with its guide. The menu's buttons show it, and are asked.
struct OpenContents {
    /// If not, a popup may say so.
    static bool GetOpenContents(eGuideTutorial key, bool showPopup);
    static int GetOpenContentsLevel(eGuideTutorial key);
    static void SetDisableBattleFieldMenu(); // the menu's buttons show what is open
    static void SetDisableBattleFieldMenu(eGuideTutorial key);
    /// The button of the newest open feature that the player hasn't looked into stands out.
    static void ResetGuideTutorialExistEffect();
    static void ClearBattleFieldMenuFX();
    static Ref<TutorialButton> FindTutorialButton(TutorialTag tag); // of the field's display
    static Ref<TutorialButton> FindTutorialButton(eGuideTutorial key);
};
