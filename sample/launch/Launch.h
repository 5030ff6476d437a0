#pragma once
#include "engine/Engine.h"
#include "engine/draw/Screen.h"
#include "ground/core/edition/ProjectType.h"
#include "sample/services/SamplePhone.h"

#include <optional>

struct Language;

/// What a program's command line asks for.
struct LaunchOptions {
    int frames = 0; // 0: until the player quits
    const Language* language = nullptr;
    ProjectType edition{};
    Screen::Settings::Place place{};
    bool verbose = false, minigame = false, veteran = false, noTutorial = false;
    std::string shot, taps, server, saves, store;

    /// What is unknown prints the usage and ends the program.
    static LaunchOptions Read(const std::vector<std::string>& arguments);
};

/// One run of the app on this machine, in a window or without a display. src/main.cpp plays the game in it, the
/// workbench its tools.
class Launch {
public:
    explicit Launch(const LaunchOptions& options);

    /// The title. Without a display it returns once that waits for the player; a veteran goes on into the town. False
    /// if there is no way on.
    bool OpenGame();
    /// Until the player quits. Without a display: the taps, then the frames and the picture, which are drawn also after
    /// a tap that failed, to show why.
    bool Play();

    /// Without a display: some time of the game, a frame for each twentieth of a second.
    void Pass(double seconds);
    void Frame(double seconds); // one, that much later

private:
    const LaunchOptions options;
    Engine engine;
    std::optional<SamplePhone> phone; // what other companies offer, against the sample server
    bool movesClock = false;          // after it is held, it is moved by hand
    double ahead = 0;                 // seconds that it has gained while the title passed
};
