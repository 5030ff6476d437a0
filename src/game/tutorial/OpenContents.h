#pragma once
#include "engine/Ref.h"

class TutorialButton;
enum class eGuideTutorial : int;
enum class TutorialTag : int;

/// Which features are unlocked. Most depend on the hero's level, houses on their guide tutorial or on owning one. The
/// colours of the menu buttons show the result, and are also used to check it.
struct OpenContents {
    /// Returns whether the feature is unlocked. If it isn't and showPopup is set, tells the player.
    static bool GetOpenContents(eGuideTutorial key, bool showPopup);
    static int GetOpenContentsLevel(eGuideTutorial key);
    static void SetDisableBattleFieldMenu(); // updates the colours of all menu buttons
    static void SetDisableBattleFieldMenu(eGuideTutorial key);
    /// Highlights the button of the latest unlocked feature whose guide hasn't been played.
    static void ResetGuideTutorialExistEffect();
    static void ClearBattleFieldMenuFX();
    static Ref<TutorialButton> FindTutorialButton(TutorialTag tag); // searches the HUD
    static Ref<TutorialButton> FindTutorialButton(eGuideTutorial key);
};
