#include "engine/device/Files.h"
#include "ground/data/db/OrvaneDataManager.h"
#include "tests/tools/Layers.h"

#include <gtest/gtest.h>
#include <filesystem>
#include <map>
#include <regex>

// A hook without an implementation silently returns a default value, and with two implementations the link
// order decides. Only this test reports such errors.

namespace {

/// The client's source files without comments.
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

/// Finds all matches: the text of the first group, with the files that contain it.
std::map<std::string, std::vector<std::string>> Find(const std::string& pattern) {
    const std::regex sought(pattern);
    std::map<std::string, std::vector<std::string>> found;
    for (const auto& [file, text] : Code())
        for (std::sregex_iterator each(text.begin(), text.end(), sought), end; each != end; ++each)
            found[(*each)[1]].push_back(file);
    return found;
}

void ExpectOne(const std::string& name, const std::vector<std::string>& implementations) {
    EXPECT_EQ(implementations.size(), 1u) << name
                                  << " must be implemented once, but is in: " << testing::PrintToString(implementations);
}

size_t LibraryOf(const std::string& file) { return LayerOf(file.substr(std::string("src/").size())); }

/// How often the word occurs in the code of this library.
int CountWord(size_t library, const std::string& word) {
    int count = 0;
    for (const auto& [file, text] : Code()) {
        if (LibraryOf(file) != library) continue;
        const auto goesOn = [&](size_t at) { return at < text.size() && (std::isalnum(text[at]) || text[at] == '_'); };
        for (size_t at = text.find(word); at != text.npos; at = text.find(word, at + 1))
            count += !goesOn(at - 1) && !goesOn(at + word.size());
    }
    return count;
}

} // namespace

// If caller and implementation were in the same library, a plain function would do: editors find it, and the linker
// reports if it is missing.
TEST(Hooks, EachHasOneImplementationInAHigherLibrary) {
    const auto implementations = Find(R"(IMPLEMENT_HOOK\((?:\w+::)*(\w+),)");
    int hooks = 0;
    for (const auto& [names, files] : Find(R"(constinit Hook<[^;]*>\s+([\w,\s]+);)")) {
        std::stringstream list(names);
        for (std::string name; list >> std::ws && std::getline(list, name, ',');) {
            if (name == "MakeTableManager") continue; // tested by the next test
            hooks++;
            const auto found = implementations.contains(name) ? implementations.at(name) : std::vector<std::string>();
            ExpectOne(name, found);
            const size_t caller = LibraryOf(files.front());
            EXPECT_GT(CountWord(caller, name), 1)
                << name << " is declared in " << files.front() << ", but not called in the same library";
            for (const auto& file : found)
                EXPECT_GT(LibraryOf(file), caller)
                    << file << " implements " << name << ", but isn't in a higher layer than its callers";
        }
    }
    EXPECT_GT(hooks, 10);
}

TEST(Hooks, EachTableManagerIsCreatedByOneFile) {
    auto makers = Find(R"(\nTABLE_MANAGER\((\w+)\))");
#define EXPECT_MAKER(name, Class, step) ExpectOne(#Class, makers[#Class]);
    TABLE_MANAGERS(EXPECT_MAKER)
#undef EXPECT_MAKER
}
