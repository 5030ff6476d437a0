#pragma once
#include "game/tutorial/GuideTutorials.h"

/// What a guide depends on. Those without a level open with their window.
struct GuideTutorialData {
    eGuideTutorial id;
    int level = 0;                         // of the character, at which its feature opens
    int notification_id = 0;               // the text that tells so
    int quest_id = 0;                      // the main quest that starts it
    bool (*TutoPassCondition)() = nullptr; // the player knows the feature already
    bool CanSkipByOption = true;

    static const std::vector<GuideTutorialData>& All(); // after the tables are read
    /// The first with that value; null if there is none.
    template <class T>
    static const GuideTutorialData* With(T GuideTutorialData::*field, std::type_identity_t<T> value) {
        const auto found = std::ranges::find(All(), value, field);
        return found == All().end() ? nullptr : &*found;
    }
    static const GuideTutorialData* Of(eGuideTutorial key) { return With(&GuideTutorialData::id, key); }

    static void OnOpenedAlone(eGuideTutorial key); // its window, where no guide could come
};

int LevelOfHero(); // of the playing character; 1 without one
