/*
 * Checks the settings that belong to each edition of the program and how the running edition is
 * chosen. The factory turns an edition type into a settings object, which answers questions about
 * the store, sign-in platforms, options, languages and fonts. Project::Init selects the current
 * edition from the build settings; until then the type is 0. Tests of the factory need no Init,
 * while those of Project depend on the order of their calls.
 */
#include "ground/core/edition/Project.h"

#include "engine/Engine.h"
#include "engine/Errors.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "ground/core/edition/Language.h"
#include "ground/core/edition/ProjectSettingInfoFactory.h"
#include "ground/core/edition/ProjectSettings.h"
#include "tests/support/ground/LoggedErrors.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace {

class ProjectTest : public testing::Test {
protected:
    Engine engine;
};

TEST_F(ProjectTest, EachEditionHasItsSettings) {
    // One expected row per edition, compared field by field with what the factory creates.
    struct Case {
        ProjectType type;
        eStoreType store;
        std::string download;
        bool webShop;
        // The option flags as one number, so a row such as 30 stands for 2 + 4 + 8 + 16 being set
        // together.
        int options;
        // Compared as a vector, so the order of the sign-in platforms matters, not only which ones
        // are present.
        std::vector<ePlatformType> signIn;
        // Must not be empty, because the loop uses the first entry to look up the font.
        std::vector<int> languages;
        std::string firstFont;
    };
    using enum ePlatformType;
    // A new edition needs a row here, since the loop visits only what is listed.
    const Case cases[] = {
        {ProjectType::Tessary_KR,
         eStoreType::GOOGLE,
         "market://details?id=example.tessary.client.kr",
         false,
         3,
         {GUEST_LOGIN, EMAIL, GOOGLE_PLAY},
         {1},
         "NANUMBARUNGOTHICBOLD"},
        {ProjectType::Tessary_KR_OneStore,
         eStoreType::T_STORE,
         "onestore://common/product/0000000000?view_type=3",
         false,
         3,
         {GUEST_LOGIN, EMAIL, GOOGLE_PLAY},
         {1},
         "NANUMBARUNGOTHICBOLD"},
        {ProjectType::Pollworth_TW,
         eStoreType::GOOGLE,
         "market://details?id=example.pollworth.client.tw",
         false,
         12,
         {POLL_WORTH},
         {1, 3},
         "NANUMBARUNGOTHICBOLD"},
        {ProjectType::Pollworth_TW_WebShop,
         eStoreType::POLL_WORTH,
         "https://download.pollworth.example/",
         true,
         12,
         {POLL_WORTH},
         {1, 3},
         "NANUMBARUNGOTHICBOLD"},
        {ProjectType::Tessary_ENG,
         eStoreType::GOOGLE,
         "market://details?id=example.pollworth.client.tw",
         false,
         12,
         {GUEST_LOGIN, EMAIL, GOOGLE_PLAY},
         {1, 2},
         "NANUMBARUNGOTHICBOLD"},
        {ProjectType::Tessary_JPN,
         eStoreType::GOOGLE,
         "market://details?id=example.pollworth.client.tw",
         false,
         12,
         {GUEST_LOGIN, EMAIL, GOOGLE_PLAY},
         {5, 1},
         "NotoSansCJKkr-Bold"},
        {ProjectType::Marlowe_TH,
         eStoreType::GOOGLE,
         "market://details?id=example.marlowe.client.th",
         false,
         30,
         {GUEST_LOGIN, GOOGLE_PLAY, FACE_BOOK, LINE},
         {6},
         "NotoSansThai-SemiCondensedLight"},
        {ProjectType::Castor_Global,
         eStoreType::GOOGLE,
         "market://details?id=example.castor.client.global",
         false,
         8,
         {GUEST_LOGIN, GOOGLE_PLAY, FACE_BOOK},
         {1, 8, 7, 2},
         "NotoSansCJKkr-Bold"},
        {ProjectType::Halden_Japan,
         eStoreType::GOOGLE,
         "market://details?id=example.halden.client.jp",
         false,
         0,
         {GUEST_LOGIN, GOOGLE_PLAY, FACE_BOOK, LINE, TWITTER},
         {5},
         "FOT-SeuratPro-DB"},
    };
    for (const Case& each : cases) {
        // Adds the edition's name to a failure, which would otherwise show only the line inside
        // the loop.
        SCOPED_TRACE(EnumName(each.type));
        const ProjectSettingInfo info = ProjectSettingInfoFactory::Create(each.type);
        EXPECT_EQ(info.store, each.store);
        EXPECT_EQ(info.downloadURL, each.download);
        EXPECT_EQ(info.isWebShop, each.webShop);
        EXPECT_EQ(static_cast<int>(info.projectOptionType), each.options);
        EXPECT_EQ(info.GetPlatformTypes(), each.signIn);
        EXPECT_EQ(info.GetLanguageList(), each.languages);
        EXPECT_EQ(info.GetFontName(each.languages[0]), each.firstFont);
        // A choice of language is needed only from two languages up, so the editions with a single
        // one expect false.
        EXPECT_EQ(info.NeedMultiLanguage(), each.languages.size() > 1);
    }
}

TEST_F(ProjectTest, UnbuiltEditionCantStart) {
    // Two editions have a name but no settings, and two values have no name at all. The message
    // shows the number for the latter, as in 0 and 99.
    for (const auto& [type, name] : {std::pair{ProjectType::Marlowe_SEA, "Marlowe_SEA"},
                                     {ProjectType::Pollworth_HK, "Pollworth_HK"},
                                     {ProjectType{}, "0"},
                                     {ProjectType{99}, "99"}})
        try {
            ProjectSettingInfoFactory::Create(type);
            // Reached only if Create returned normally. An exception of another type isn't caught
            // here and makes GoogleTest fail the test.
            ADD_FAILURE() << name;
        } catch (const ArgumentError& error) {
            EXPECT_EQ(error.what(), std::string("wrong projectType : ") + name);
        }
}

TEST_F(ProjectTest, QuestionsToTheSettings) {
    const auto thai = ProjectSettingInfoFactory::Create(ProjectType::Marlowe_TH);
    EXPECT_EQ(thai.GetPlatformType(3), ePlatformType::LINE);
    // The list has four platforms, at 0 to 3. An index outside it gives NONE instead of an error,
    // on both sides.
    EXPECT_EQ(thai.GetPlatformType(5), ePlatformType::NONE);
    EXPECT_EQ(thai.GetPlatformType(-1), ePlatformType::NONE);
    // One match among the arguments is enough: EMAIL is missing in this edition, LINE is present.
    EXPECT_TRUE(thai.ContainPlatform(ePlatformType::EMAIL, ePlatformType::LINE));
    EXPECT_FALSE(thai.ContainPlatform(ePlatformType::EMAIL));
    EXPECT_TRUE(thai.IsCheckOption(ProjectOptionType::ShareLine | ProjectOptionType::ShareFacebook));
    // All the requested flags must be set, so asking for none of them is true.
    EXPECT_TRUE(thai.IsCheckOption(ProjectOptionType::NOTHING));
    // ShareLine is set, as shown above, so the missing Achievement alone makes the answer false.
    EXPECT_FALSE(thai.IsCheckOption(ProjectOptionType::Achievement | ProjectOptionType::ShareLine));
    // Language 1 isn't part of this edition, and an unknown language gives an empty name.
    EXPECT_EQ(thai.GetFontName(1), "");
    EXPECT_EQ(thai.GetWrappedLanguageList(), std::vector<const Language*>{Language::THAI});
    // Adding a language again doesn't replace its font.
    EXPECT_EQ(ProjectSettingInfo().Add(1, "first").Add(1, "second").GetFontName(1), "first");
}

TEST_F(ProjectTest, BuildSettingsChooseTheEditionOnce) {
    // Before Init the type is 0 and matches no edition, so an early question gets a plain false.
    EXPECT_EQ(Project::currentType(), ProjectType{});
    EXPECT_FALSE(Project::ContainProjectType(ProjectType::Castor_Global));
    Project::Init();
    const auto info = Project::curProjectInfo();
    // Stops the test here, since the checks below make sense only with an edition.
    ASSERT_TRUE(info);
    EXPECT_TRUE(Project::ContainProjectType(ProjectType::Halden_Japan, ProjectType::Castor_Global));
    EXPECT_EQ(ProjectSettings::Get()->currentType(), Project::currentType());
    Project::Init();
    // A second Init keeps the settings already chosen, so an info taken earlier remains the
    // current one.
    EXPECT_EQ(Project::curProjectInfo(), info);
}

TEST_F(ProjectTest, WithoutSettingsThereIsNoEdition) {
    ExpectError("no ProjectSettings");
    // Has to come before Init, which looks for the settings in these folders. Nothing is found
    // there, so an error is logged and the type stays 0.
    AppFolders::Set(testing::TempDir() + "nothing");
    Project::Init();
    EXPECT_EQ(Project::currentType(), ProjectType{});
    // Access through the absent info throws instead of reading a null pointer, so callers get an
    // error they can catch.
    EXPECT_THROW(Project::curProjectInfo()->NeedMultiLanguage(), AbsentError);
}

} // namespace
