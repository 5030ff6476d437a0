#include "engine/device/Files.h"
#include "ground/data/db/OrvaneDataManager.h"

#include <gtest/gtest.h>
#include <filesystem>
#include <map>
#include <regex>

// A question without an answer goes by its type's neutral value, and of two answers the linker's order picks one:
// neither is heard of otherwise.

namespace {

/// All code of the client, without comments.
const std::map<std::string, std::string>& Code() {
    static const std::map<std::string, std::string> code = [] {
        std::map<std::string, std::string> read;
        for (const auto& file : std::filesystem::recursive_directory_iterator("src"))
            if (file.path().extension() == ".cpp" || file.path().extension() == ".h")
                read[file.path()] = std::regex_replace(ReadFile(file.path()), std::regex("//.*"), "");
        return read;
    }();
    return code;
}

/// By what the first group holds: the files where it stands.
std::map<std::string, std::vector<std::string>> Find(const std::string& pattern) {
    const std::regex sought(pattern);
    std::map<std::string, std::vector<std::string>> found;
    for (const auto& [file, text] : Code())
        for (std::sregex_iterator each(text.begin(), text.end(), sought), end; each != end; ++each)
            found[(*each)[1]].push_back(file);
    return found;
}

void ExpectOne(const std::string& name, const std::vector<std::string>& answers) {
    EXPECT_EQ(answers.size(), 1u) << name << " has its answers in: " << testing::PrintToString(answers);
}

} // namespace

TEST(Answers, EachQuestionToAHigherLibraryHasOne) {
    const auto answers = Find(R"(ANSWER\((?:\w+::)*(\w+),)");
    int questions = 0;
    for (const auto& [names, files] : Find(R"(constinit FromAbove<[^;]*>\s+([\w,\s]+);)")) {
        std::stringstream list(names);
        for (std::string name; list >> std::ws && std::getline(list, name, ',');) {
            if (name == "MakeTableManager") continue; // the next test's
            questions++;
            ExpectOne(name, answers.contains(name) ? answers.at(name) : std::vector<std::string>());
        }
    }
    EXPECT_GT(questions, 10);
}

TEST(Answers, EachTableManagerIsMadeByOneFile) {
    auto makers = Find(R"(\nTABLE_MANAGER\((\w+)\))");
#define EXPECT_MAKER(name, Class, step) ExpectOne(#Class, makers[#Class]);
    TABLE_MANAGERS(EXPECT_MAKER)
#undef EXPECT_MAKER
}
