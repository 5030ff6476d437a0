#pragma once
#include "game/tutorial/GuideTutorials.h"

/// The conditions for a guide tutorial, which starts when the feature's window opens or with its quest.
struct GuideTutorialData {
    eGuideTutorial id;
    // the hero's level that unlocks the feature; 0: the guide doesn't depend on the level
    int level = 0;
    int notification_id = 0;               // text id of the notice about the feature
    int quest_id = 0;                      // main quest that starts the guide
    bool (*TutoPassCondition)() = nullptr; // whether the player already knows the feature
    bool CanSkipByOption = true;

    static const std::vector<GuideTutorialData>& All(); // call only after the tables are loaded
    /// Returns the first entry with this value, or null.
    template <class T>
    static const GuideTutorialData* With(T GuideTutorialData::*field, std::type_identity_t<T> value) {
        const auto found = std::ranges::find(All(), value, field);
        return found == All().end() ? nullptr : &*found;
    }
    static const GuideTutorialData* Of(eGuideTutorial key) { return With(&GuideTutorialData::id, key); }

    static void OnOpenedAlone(eGuideTutorial key); // call if the feature's window opened where its guide couldn't start
};

int LevelOfHero(); // 1 if no hero is being played
