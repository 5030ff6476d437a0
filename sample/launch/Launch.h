#pragma once
#include "engine/Engine.h"
#include "engine/draw/Screen.h"
#include "ground/core/edition/ProjectType.h"
#include "sample/services/SamplePhone.h"

#include <optional>

struct Language;

/// The options on a program's command line.
struct LaunchOptions {
    int frames = 0; // 0: until the player quits
    const Language* language = nullptr;
    ProjectType edition{};
    Screen::Settings::Place place{};
    bool verbose = false, minigame = false, veteran = false, noTutorial = false;
    std::string shot, taps, server, saves, store;

    /// Prints the usage and ends the program if an option is unknown.
    static LaunchOptions Read(const std::vector<std::string>& arguments);
};

/// One run of the app on this machine, in a window or without a display. src/main.cpp plays the game in it, the
/// workbench runs its tools.
class Launch {
public:
    explicit Launch(const LaunchOptions& options);

    /// Shows the title. Without a display, returns once the title waits for the player. With --veteran, continues into
    /// the town. Returns false if one of these steps fails.
    bool OpenGame();
    /// Runs until the player quits. Without a display: performs the taps from the options, then draws the frames and
    /// saves the screenshot. It is saved even if a tap failed, to show why.
    bool Play();

    /// Without a display: lets game time pass, with 20 frames per second.
    void Pass(double seconds);
    void Frame(double seconds); // advances the clock by that time, then draws one frame

private:
    const LaunchOptions options;
    Engine engine;
    std::optional<SamplePhone> phone; // the services of other companies, simulated
    bool movesClock = false;          // whether each frame advances the game's clock
    double ahead = 0;                 // how far the game's clock got ahead of real time during the title, in seconds
};
