#include "engine/device/Files.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <regex>

// The later one would take the place of the other, which nobody would look at any more.
TEST(PictureNames, NoTwoPicturesHaveOne) {
    const std::regex picture("\\bPicture\\(\"([^\"]+)\"[,)]");
    std::map<std::string, std::string> owners;
    for (const auto& file : std::filesystem::recursive_directory_iterator("tests")) {
        if (file.path().extension() != ".cpp") continue;
        const std::string text = ReadFile(file.path());
        for (std::sregex_iterator found(text.begin(), text.end(), picture), end; found != end; ++found) {
            const auto [owner, isNew] = owners.try_emplace((*found)[1], file.path());
            EXPECT_TRUE(isNew) << (*found)[1] << " is a picture of " << owner->second << " and of " << file.path();
        }
    }
    EXPECT_GT(owners.size(), 100u);
}
