#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <regex>

// Who works on a floor rebuilds nothing below it, and finds nothing below that knows what stands above.
TEST(Floors, NoHeaderIncludesOneOfAHigherFloor) {
    const std::map<std::string, int> floors = {{"engine", 0}, {"ground", 1}, {"game", 2}, {"app", 2}, {"features", 3}};
    const std::regex include("#include \"(\\w+)/.*");
    int headers = 0;
    for (const auto& [folder, floor] : floors) {
        for (const auto& file : std::filesystem::recursive_directory_iterator("src/" + folder)) {
            if (file.path().extension() != ".h") continue;
            headers++;
            std::ifstream text(file.path());
            std::smatch match;
            for (std::string line; std::getline(text, line);) {
                if (!std::regex_match(line, match, include) || !floors.contains(match[1])) continue;
                EXPECT_LE(floors.at(match[1]), floor) << file.path() << " has " << line;
            }
        }
    }
    EXPECT_GT(headers, 100);
}

// Nor does any file of the game know the developers' tools.
TEST(Floors, NothingIncludesTheTools) {
    for (const auto& file : std::filesystem::recursive_directory_iterator("src")) {
        if (!file.is_regular_file() || file.path().native().starts_with("src/devtools/")) continue;
        std::stringstream text;
        text << std::ifstream(file.path()).rdbuf();
        EXPECT_EQ(text.str().find("#include \"devtools/"), std::string::npos) << file.path();
    }
}
