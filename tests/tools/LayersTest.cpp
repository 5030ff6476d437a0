#include "tests/tools/Layers.h"
#include "tests/tools/SourceNames.h"

#include <gtest/gtest.h>
#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

// The linker finds calls into a higher layer, but not headers that are included only for a constant or a type.
TEST(Layers, NoFileIncludesAHigherLayer) {
    const std::regex include("#include \"(\\w+/.*)\".*");
    int read = 0;
    for (size_t layer = 0; layer < Layers.size(); layer++) {
        for (const auto& file : std::filesystem::recursive_directory_iterator("src/" + Layers[layer])) {
            if (!file.is_regular_file()) continue;
            read++;
            std::ifstream text(file.path());
            std::smatch match;
            for (std::string line; std::getline(text, line);)
                if (std::regex_match(line, match, include))
                    EXPECT_LE(LayerOf(match[1]), layer)
                        << file.path() << " includes a header of a higher layer: " << line;
        }
    }
    EXPECT_GT(read, 100);
}

/// The folders in each layer are ordered, too: each folder includes only headers from those before it.
static const std::vector<std::string> FolderOrder = {
    "user/badges", "user/requests", "user/records", "user/character", "user/chat", "user/saved", "user/services",
    "user/goods", "user/items", "user/pets", "user/house", "user/account", "user/slots",
    "game/effects", "game/hub", "game/Window.h", "game/world", "game/hud", "game/director", "game/skills",
    "game/guild", "game/character", "game/friends", "game/party", "game/duel", "game/gauges",
    "game/monster", "game/pets", "game/gathering", "game/autoplay", "game/quest", "game/events", "game/dungeon",
    "game/npc", "game/travel", "game/tutorial", "game/chat", "game/menu", "game/field",
    "features/detail", "features/looks", "features/shop", "features/gacha", "features/dungeon", "features/travel",
    "features/growth", "features/market", "features/items", "features/pet", "features/pvp", "features/costume",
    "features/craft", "features/tutorial", "features/housing", "features/guild", "features/marriage",
    "features/social", "features/events", "features/quests", "features/advice", "features/sharing",
};

/// These folders may include headers from later ones, as they depend on each other: a hero has items and pets, and
/// these refer to the hero.
static const std::set<std::string> MutuallyDependent = {"user/character"};

TEST(Layers, FoldersIncludeOnlyEarlierFolders) {
    const auto placeOf = [](const std::string& path) {
        const auto holds = [&](const std::string& folder) { return path == folder || path.starts_with(folder + "/"); };
        return std::ranges::find_if(FolderOrder, holds) - FolderOrder.begin();
    };
    const std::regex include("#include \"((?:user|game|features)/.*)\".*");
    for (const char* layer : {"src/user", "src/game", "src/features"}) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(layer)) {
            if (!file.is_regular_file() || file.path().extension() == ".md") continue;
            const std::string path = file.path().string().substr(4);
            const auto place = placeOf(path);
            ASSERT_LT(place, std::ssize(FolderOrder)) << path << " is in a new folder: add it to FolderOrder";
            if (MutuallyDependent.contains(FolderOrder[place])) continue;
            std::ifstream text(file.path());
            std::smatch match;
            for (std::string line; std::getline(text, line);)
                if (std::regex_match(line, match, include))
                    EXPECT_LE(placeOf(match[1]), place) << path << " includes a header of a later folder: " << line;
        }
    }
}

namespace {

/// All source files and the names that they declare.
struct Sources {
    std::map<std::string, std::vector<SourceName>> names;
    std::map<std::string, std::set<std::string>> features; // the .cpp files that a build may compile as one
    Sources() {
        std::vector<std::string> headers, files;
        for (const char* folder : {"src", "sample", "tests", "tools"})
            for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
                if (file.path().extension() == ".h") headers.push_back(file.path());
                if (file.path().extension() == ".cpp" && file.path().filename() != "main.cpp")
                    files.push_back(file.path());
            }
        for (const std::string& each : headers) names[each] = reader.Of(each);
        for (const std::string& each : files) {
            names[each] = reader.Of(each);
            features[FeatureOf(each)].insert(each);
        }
    }
    /// All headers that these files include, directly or indirectly.
    std::set<std::string> HeadersOf(const std::set<std::string>& files) {
        std::set<std::string> headers;
        std::vector<std::string> open(files.begin(), files.end());
        while (!open.empty()) {
            const std::string file = open.back();
            open.pop_back();
            for (const std::string& each : IncludedBy(file))
                if (headers.insert(each).second) open.push_back(each);
        }
        return headers;
    }

private:
    SourceNames reader;
    std::map<std::string, std::vector<std::string>> included;

    /// Must match `join` in CMakeLists.txt.
    static std::string FeatureOf(const std::filesystem::path& file) {
        if (*file.begin() == "tests") return file.parent_path();
        std::filesystem::path feature;
        for (const auto& part : file.parent_path())
            if (std::distance(feature.begin(), feature.end()) < 3) feature /= part;
        return feature;
    }
    const std::vector<std::string>& IncludedBy(const std::string& file) {
        const auto [known, isNew] = included.try_emplace(file);
        std::ifstream text(isNew ? file : "");
        for (std::string line; std::getline(text, line);) {
            if (!line.starts_with("#include \"")) continue;
            const std::string header = line.substr(10, line.find('"', 10) - 10);
            for (const std::string& path : {"src/" + header, header})
                if (names.contains(path)) known->second.push_back(path);
        }
        return known->second;
    }
};

bool Clash(const SourceName& one, const SourceName& other) {
    const bool areBrought = one.meaning.starts_with("namespace ") && other.meaning.starts_with("namespace ");
    return !areBrought && (one.meaning.empty() || one.meaning != other.meaning);
}

void ExpectApart(const std::string& file, const SourceName& name, const std::string& otherFile,
                 const SourceName& other) {
    if (file == otherFile || !Clash(name, other)) return;
    ADD_FAILURE()
        << file << " and " << otherFile << " both declare `" << name.name << "` outside of functions. Files of a "
        << "feature are compiled as one, so: make one of the names more specific, move shared code into a header, or "
        << "move the `using` into the functions that need it.";
}

} // namespace

// Otherwise, adding or removing a file could break the build of other files.
TEST(Layers, FilesOfAFeatureCouldCompileAsOne) {
    Sources sources;
    std::map<std::string, std::map<std::string, const SourceName*>> types; // types declared in headers, by name
    for (const auto& [file, names] : sources.names)
        for (const SourceName& each : names)
            if (each.isType && file.ends_with(".h")) types[each.name].emplace(file, &each);

    int compared = 0;
    for (const auto& [feature, files] : sources.features) {
        const std::set<std::string> headers = sources.HeadersOf(files);
        std::map<std::string, std::pair<std::string, const SourceName*>> taken;
        for (const std::string& file : files)
            for (const SourceName& each : sources.names[file]) {
                if (each.name == "EnumName") continue; // each enum declares a function with this name for itself
                compared++;
                const auto& [otherFile, other] = taken.try_emplace(each.name, file, &each).first->second;
                ExpectApart(file, each, otherFile, *other);
                const bool isAnnounced = each.isType && each.meaning.empty() && !each.isPrivate; // declared in a header
                if (isAnnounced || !types.contains(each.name)) continue;
                for (const auto& [header, type] : types.at(each.name))
                    if (headers.contains(header)) ExpectApart(file, each, header, *type);
            }
    }
    EXPECT_GT(compared, 5000);
}
