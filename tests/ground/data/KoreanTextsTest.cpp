#include "engine/Numbers.h"
#include "engine/Text.h"
#include "engine/device/Files.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <regex>

// Korean is the language of the first editions, so every text needs a Korean version next to the English one.

namespace {

/// A text without words, such as "{count}", is the same in all languages.
bool HasWord(const std::string& text) {
    static const std::regex placeholder("[{<][^}>]*[}>]");
    return std::ranges::any_of(std::regex_replace(text, placeholder, ""),
                               [](unsigned char c) { return std::isalpha(c); });
}

/// Lists the texts of a file that have no Korean version, one per line.
std::string Lacking(const std::string& file) {
    std::string lacking;
    for (const std::string& line : Text::Split(ReadFile(file), "\n")) {
        std::vector<std::string> cells = Text::Split(line, "|");
        cells.resize(3);
        int id;
        if (TryParse(Text::Trim(cells[0]), id) && Text::IsBlank(cells[2]) && HasWord(cells[1]))
            lacking += Format("  {0} in {1}: {2}\n", id, file, Text::Trim(cells[1]));
    }
    return lacking;
}

TEST(KoreanTextsTest, EveryTextHasAKoreanVersion) {
    std::string lacking = Lacking("sample/data/EMAIN/LanguageData.txt") + Lacking("sample/data/EMAIN/ScenarioData.txt");
    for (const char* folder : {"sample/data/EMAIN/LanguageData", "assets/LocalLanguageTable.texts"})
        for (const auto& file : std::filesystem::directory_iterator(folder)) lacking += Lacking(file.path());
    EXPECT_TRUE(lacking.empty()) << "These texts have no Korean version. Write `id | English | Korean`:\n" << lacking;
}

} // namespace
