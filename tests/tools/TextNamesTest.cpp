#include "engine/device/Files.h"

#include <gtest/gtest.h>
#include <algorithm>
#include <filesystem>
#include <map>
#include <set>

/// The six-digit id at this position, or an empty string.
static std::string IdAt(const std::string& text, size_t at) {
    const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
    const std::string id = text.substr(at, 6);
    const bool isId = id.size() == 6 && std::ranges::all_of(id, isDigit) && !isDigit(text.c_str()[at + 6]);
    return isId ? id : "";
}

static std::set<std::string> TextIds() {
    std::set<std::string> ids;
    for (const std::string folder : {"assets", "sample/data"})
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
            if (file.path().extension() != ".txt") continue;
            const std::string rows = "\n" + ReadFile(file.path());
            for (size_t at = 0; (at = rows.find('\n', at)) != rows.npos;)
                if (const std::string id = IdAt(rows, ++at); rows.compare(at + id.size(), 2, " |") == 0) ids.insert(id);
        }
    return ids;
}

// Each text id has only one name in the code, so it is easy to find and to change. Tables may repeat the id.
TEST(TextNames, EachIdIsNamedInOnePlace) {
    const std::set<std::string> texts = TextIds();
    std::map<std::string, std::string> owners; // by id
    for (const auto& file : std::filesystem::recursive_directory_iterator("src")) {
        const std::string path = file.path(), extension = file.path().extension();
        const bool isGiven = file.path().filename() == "ClientText.h"; // the names in this file are fixed by a table
        if (isGiven || (extension != ".cpp" && extension != ".h")) continue;
        const std::string code = ReadFile(path);
        for (size_t at = 0; (at = code.find(" = ", at)) != code.npos;) {
            const std::string id = IdAt(code, at += 3);
            if (!texts.contains(id)) continue;
            const std::string& owner = owners.try_emplace(id, path).first->second;
            EXPECT_EQ(owner, path) << "Both files have a name for the text " << id
                                   << ". Names that several files use belong in ground/data/texts.";
        }
    }
    EXPECT_GT(owners.size(), 1000u);
}
