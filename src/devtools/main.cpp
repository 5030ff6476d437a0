/*
 * Starts one development tool, chosen by name on the command line, inside a launched game or on an
 * otherwise empty stage. It exits with 2 for an unknown name, 0 after printing the list on request
 * and 1 on failure.
 */
#include "devtools/Tools.h"
#include "devtools/Workbench.h"
#include "ground/core/edition/Language.h"
#include "sample/launch/Launch.h"

#include <iostream>

int main(int count, char** arguments) try {
    std::vector<std::string> rest(arguments + 1, arguments + count);
    const auto option = std::ranges::find(rest, "--tool");
    // The distance to the end is 0 without the option and 1 if no name follows it; both leave the
    // name empty.
    const std::string name = rest.end() - option > 1 ? option[1] : "";
    const Tool* tool = FindTool(name);
    if (!tool) {
        const bool isWrong = !name.empty() && name[0] != '-'; // without a name, the list isn't an error message
        (isWrong ? std::cerr : std::cout)
            << "Usage: play --tool NAME, with the options of play. The tools are\n" << ListOfTools();
        return isWrong ? 2 : 0;
    }
    rest.erase(option, option + 2);

    LaunchOptions options = LaunchOptions::Read(rest);
    // Must be set before the Launch is built from these options.
    options.veteran = tool->place == Tool::InField;
    Launch launch(options);
    bool opened = true;
    if (options.veteran) opened = launch.OpenGame();
    else Workbench::SetStage(options.language ? *options.language : *Language::ENGLISH);
    Workbench::Open(*tool);
    // Play comes first, so the tool still runs if the game failed to open; the exit code reports
    // either failure.
    return launch.Play() && opened ? 0 : 1;
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
