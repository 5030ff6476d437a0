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
The game goes on where the last run left it. What is played with --veteran, --no-tutorial, --minigame, --frames, --shot or
--taps is kept only if --world is there.
  --new           begin anew; the old world is put aside
  --world FOLDER  where the world lies, in place of ~/.local/share/orvane
  --frames N      without a display: wait until the title waits for the player, draw N frames, then end
  --shot FILE     save the last of them as a PNG picture (of 60 if not said)
  --taps LIST     before those frames, tap each of these as it comes: "Term1,Term2,Accept,Touch to start"
                  ("inputTxt=Rowan" also types; "..." puts aside what greets a hero in town)
  --language XX   KR, EN, TW, CH, JP, TH, FR or DE
  --edition N     1 to 12 (5, 6 and 10 were never built); 11 if not said
  --veteran       start in town, as a hero of level 60 who has something to try in every feature
  --no-tutorial   a new hero begins in town, and nobody is led
  --two           a second client, in the same world
  --minigame      slow downloads, and the game that is played meanwhile (arrow keys and space)
  --verbose       print the whole log, not only its errors
The sample server adds:
  --server FILE   settings in place of those of assets/OrvaneServerInfo.json
  --saves FOLDER  where the client keeps its files
  --store FOLDER  where a stand-in for the app store keeps what was paid
  --side SIDE     left or right: where the window stands beside another player's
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
