#pragma once

/// What the window of social motions is opened with.
struct Game_Popup_SocialMotion {
    static void Open();
};
