#include "engine/Text.h"
#include "ground/core/edition/Language.h"
#include "sample/launch/ChosenEdition.h"
#include "sample/launch/Launch.h"

#include <cstdlib>
#include <iostream>

namespace {

constexpr const char* usage =
    R"(Usage: play [--new] [--world FOLDER] [--two] [--edition N] [--language XX] [--veteran] [--no-tutorial]
            [--minigame] [--frames N] [--shot FILE] [--taps LIST] [--verbose]
The game continues where the last run ended. Runs with --veteran, --no-tutorial, --minigame, --frames, --shot or --taps
aren't saved unless you add --world.
  --new           start a new world; the old one is kept in another folder
  --world FOLDER  where the world is saved (default: ~/.local/share/orvane)
  --frames N      run without a display: wait for the title screen, draw N frames, then quit
  --shot FILE     the same, and save the last frame as a PNG picture (N is 60 by default)
  --taps LIST     before those frames, tap these buttons as they appear: "Term1,Term2,Accept,Touch to start"
                  ("inputTxt=Rowan" also types a text; "..." closes the popups that welcome a hero in town)
  --language XX   KR, EN, TW, CH, JP, TH, FR or DE
  --edition N     1 to 12 (5, 6 and 10 were never built); default: 11
  --veteran       start in town as a level 60 hero, with something to try in every feature
  --no-tutorial   start a new hero in town, without tutorial or guides
  --two           start a second client in the same world
  --minigame      slow down the downloads, so that you can play the minigame (arrow keys and space)
  --verbose       print the whole log, not only errors
The sample server adds:
  --server FILE   settings that replace those in assets/OrvaneServerInfo.json
  --saves FOLDER  where the client saves its files
  --store FOLDER  where the simulated app store saves purchases
  --side SIDE     left or right: the window's half of the screen, next to another player's
)";

const Language* LanguageOf(std::string_view code) {
    for (const Language& language : Language::Rows())
        if (Text::EqualsIgnoreCase(language.Code, code)) return &language;
    return nullptr;
}

} // namespace

LaunchOptions LaunchOptions::Read(const std::vector<std::string>& arguments) {
    LaunchOptions options;
    for (size_t i = 0; i < arguments.size(); i++) {
        const std::string& name = arguments[i];
        constexpr std::pair<std::string_view, bool LaunchOptions::*> flags[] = {
            {"--verbose", &LaunchOptions::verbose},
            {"--minigame", &LaunchOptions::minigame},
            {"--veteran", &LaunchOptions::veteran},
            {"--no-tutorial", &LaunchOptions::noTutorial}};
        const auto flag = std::ranges::find(flags, name, &std::pair<std::string_view, bool LaunchOptions::*>::first);
        if (flag != std::end(flags)) {
            options.*flag->second = true;
            continue;
        }
        if (name == "--help") {
            std::cout << usage;
            std::exit(0);
        }
        const std::string value = i + 1 < arguments.size() ? arguments[++i] : "";
        const int number = std::atoi(value.c_str());
        if (name == "--frames" && number > 0) options.frames = number;
        else if (name == "--shot" && !value.empty()) options.shot = value;
        else if (name == "--taps" && !value.empty()) options.taps = value;
        else if (name == "--language" && LanguageOf(value)) options.language = LanguageOf(value);
        else if (name == "--edition" && IsEdition(number)) options.edition = ProjectType(number);
        else if (name == "--server" && !value.empty()) options.server = value;
        else if (name == "--saves" && !value.empty()) options.saves = value;
        else if (name == "--store" && !value.empty()) options.store = value;
        else if (name == "--side" && value == "left") options.place = Screen::Settings::Place::Left;
        else if (name == "--side" && value == "right") options.place = Screen::Settings::Place::Right;
        else {
            std::cerr << usage;
            std::exit(2);
        }
    }
    if (!(options.shot + options.taps).empty() && !options.frames) options.frames = 60;
    return options;
}
