/*
 * Checks the real art instead of made-up data: the sprite collections load, and the sprite names
 * used by the game's tables exist. The first test also draws each collection as a contact sheet
 * and saves it as a PNG for people to look at. The folders are relative, so the tests have to run
 * from the directory that contains them.
 */
#include "engine/Resources.h"
#include "engine/device/Files.h"
#include "ground/data/tables/constants/SpriteNames.h"
#include "ground/ui/widgets/text/styles/CommonButtonStyle.h"
#include "sample/files/SampleBundles.h"
#include "tests/engine/sprites/SpriteStage.h"

#include <filesystem>

namespace {

// Mounts the sample bundles in the constructor, before a test loads its first collection.
struct ArtTest : SpriteStage {
    ArtTest() { SampleBundles::Mount(); }

    /// The paths of all sprite collections.
    static std::set<std::string> Collections() {
        // Paths lose their root and extension, which is the form Resources::Load takes. A
        // collection found under both roots appears once.
        std::set<std::string> paths;
        for (const char* root : {"assets", "sample/assets"})
            for (const auto& each : std::filesystem::recursive_directory_iterator(root))
                if (each.path().extension() == ".sprites")
                    paths.insert(each.path().lexically_relative(root).replace_extension());
        return paths;
    }
};

} // namespace

TEST_F(ArtTest, EveryCollectionLoadsAndItsPictureIsSaved) {
    constexpr int width = 1280, height = 720, cellWidth = 64, cellHeight = 48;
    OpenScreen(width, height);
    camera->background = Color32{128, 140, 150, 255};
    std::filesystem::create_directories("build/pictures");
    for (const std::string& path : Collections()) {
        collection = Resources::Load<SpriteCollection>(path);
        // Stops the whole test, because the lines below use the collection.
        ASSERT_TRUE(collection) << path;
        const auto sheet = SceneObject::Create("sheet");
        std::vector<Rect> shown;
        for (const auto& [id, each] : collection->Sprites()) {
            if (std::ranges::count(shown, each.uv)) continue; // the same picture under another name
            // Fills rows of 1280 / 64 = 20 cells from the upper left. The origin is the middle of
            // the screen, so the first cell's centre is at (-608, 336).
            const int column = std::ssize(shown) % (width / cellWidth), row = std::ssize(shown) / (width / cellWidth);
            shown.push_back(each.uv);
            const Vector2 at{(column + 0.5f) * cellWidth - width / 2, height / 2 - (row + 0.5f) * cellHeight};
            const auto sprite = NewSprite<Kit2dSlicedSprite>(each.name.c_str(), at, sheet);
            // Leaves a margin of 4 in a cell and shrinks large sprites but doesn't enlarge small
            // ones. A sprite with a left border is stretched to 60 instead, which shows how its
            // middle part stretches.
            const float fit = std::min({1.f, 60 / each.size.x, 44 / each.size.y});
            sprite->SetDimensions(each.border.left > 0 ? Vector2{60, each.size.y * fit} : each.size * fit);
            sprite->SetScale(Vector3{1, 1, 1} * collection->pixelsPerUnit / PixelsPerUnit);
        }
        EXPECT_FALSE(shown.empty()) << path;
        // The frame has to be drawn before the shot is taken, and the sheet removed afterwards, or
        // the next picture would show these sprites too.
        engine.Frame();
        WriteFile("build/pictures/sprites_" + collection->name + ".png", Screen::Shot().ToPng());
        DestroyNow(sheet);
    }
}

TEST_F(ArtTest, SpritesNamedByStylesJobsAndElementsExist) {
    std::vector<std::string> names;
    for (int key = 0; key <= 28; key++) {
        const auto& style = CommonButtonStyle::GetStyle(static_cast<E_COMMON_BUTTON_STYLE>(key));
        names.emplace_back(style.m_strBaseSpriteName);
        names.emplace_back(style.m_strBlockSpriteName);
    }
    const auto scene = Resources::Load<SpriteCollection>("Public/UIRESOURCE/A_Scene_UI");
    for (int key = 0; key <= 12; key++) {
        names.push_back(Constants::GetSpriteNameByAttribute(static_cast<AttributeType>(key)));
        names.push_back(Constants::GetAttributeSpriteName(static_cast<AttributeType>(key)));
        names.push_back(Constants::GetJopMarkIconSpriteName(static_cast<JobBaseType>(key)));
        // These names are looked up in the scene's own collection and, unlike the ones gathered in
        // `names`, may not be empty.
        EXPECT_TRUE(scene->Find(Constants::GetAttributeSpriteNameField(static_cast<AttributeType>(key))));
    }
    // An empty name is accepted as having no sprite. The failing name is printed, since the loop
    // itself doesn't tell which style or attribute it came from.
    for (const std::string& name : names) EXPECT_TRUE(name.empty() || SpriteCollection::Common()->Find(name)) << name;
}
