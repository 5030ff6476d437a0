#include "engine/device/Files.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <regex>

// Otherwise one picture would overwrite the other, and nobody would see it.
TEST(PictureNames, EachPictureHasADifferentName) {
    const std::regex picture("\\bPicture\\(\"([^\"]+)\"[,)]");
    std::map<std::string, std::string> owners;
    for (const auto& file : std::filesystem::recursive_directory_iterator("tests")) {
        if (file.path().extension() != ".cpp") continue;
        const std::string text = ReadFile(file.path());
        for (std::sregex_iterator found(text.begin(), text.end(), picture), end; found != end; ++found) {
            const auto [owner, isNew] = owners.try_emplace((*found)[1], file.path());
            EXPECT_TRUE(isNew) << "the picture name " << (*found)[1] << " is used in " << owner->second << " and "
                               << file.path();
        }
    }
    EXPECT_GT(owners.size(), 100u);
}
