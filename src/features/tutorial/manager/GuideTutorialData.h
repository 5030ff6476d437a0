#pragma once
#include "features/tutorial/TutorialManager.h"

/// What a guide depends on. Those without a level open with their window.
struct GuideTutorialData {
    eGuideTutorial id;
    int level = 0;           // of the character, at which its feature opens
    int notification_id = 0; // the text that tells so
    int quest_id = 0;        // the main quest that starts it
    bool (*TutoPassCondition)() = nullptr; // the player knows the feature already
    bool CanSkipByOption = true;

    static const std::vector<GuideTutorialData>& All(); // once the tables are read
};
