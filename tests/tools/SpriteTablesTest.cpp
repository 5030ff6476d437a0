#include "engine/Engine.h"
#include "engine/draw/Texture.h"
#include "engine/sprites/SpriteCollection.h"
#include "tools/pack/art/Canvas.h"
#include "tools/pack/art/SpriteTables.h"

#include <gmock/gmock.h>

namespace {

constexpr const char* halves = R"svg(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="4" data-border="1">
    <rect width="4" height="2" fill="var(--fill, #ff0000)"/></svg>)svg"; // paints only the upper left quarter

constexpr const char* icons = R"svg(<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10" data-icon="1"><defs>
    <rect id="left" width="5" height="10" fill="var(--fill, #00ff00)"/><rect id="right" x="5" width="5" height="10"/>
    </defs></svg>)svg";

struct SpriteTablesTest : testing::Test {
    Engine engine;
    std::shared_ptr<SpriteCollection> collection;

    void Pack(std::string first, std::string second = {}) {
        collection = SpriteCollection::FromBytes(
            PackSprites("Test", {{"a.txt", first}, {"b.txt", second}},
                        [](const std::string& name) { return name == "icons.svg" ? icons : halves; }));
    }
    /// The colour at x and y, from 0 to 1, from the sprite's lower left corner.
    Color32 Texel(const char* name, float x, float y) {
        const Rect uv = collection->Find(name)->uv;
        const Picture all = collection->material->MainTexture()->Pixels();
        return all.At(static_cast<int>((uv.x + x * uv.width) * all.width),
                      static_cast<int>((uv.y + y * uv.height) * all.height));
    }
};

} // namespace

TEST(CanvasTest, NearlyTransparentPixelTakesItsNeighboursColour) {
    const Picture picture = Canvas::FromSvg(R"svg(<svg xmlns="http://www.w3.org/2000/svg" width="2" height="1">
        <rect width="1.01" height="1" fill="#804020"/></svg>)svg", 1).Pixels();
    const Color32 faint = picture.At(1, 0);
    EXPECT_EQ((Color32{faint.r, faint.g, faint.b, 255}), picture.At(0, 0));
    EXPECT_GT(faint.a, 0);
}

TEST_F(SpriteTablesTest, OneDrawingCanHaveSeveralColoursAndNames) {
    Pack("red, 12 | halves.svg // a comment\n"
         "blue | halves.svg | fill=#0000ff | id=3 | border=1, 0, 2, 0\n"
         "early | late | size=20, 10\n",
         "late | red\n"
         "red | blue\n"
         "turned | red | turn=90 | hue=120\n"
         "blink | clip | frames=blue, 12 | fps=4 | once=1\n");
    EXPECT_EQ(Texel("red", 0.2f, 0.8f), (Color32{255, 0, 0, 255}));
    EXPECT_EQ(Texel("red", 0.52f, 0.8f), (Color32{255, 0, 0, 0}))
        << "a transparent pixel next to a coloured one gets the same colour";
    EXPECT_EQ(Texel("red", 0.2f, 0.2f).a, 0);
    EXPECT_EQ(Texel("blue", -0.05f, 0.8f), (Color32{0, 0, 255, 255})) << "the sprite's edge is repeated outside of it";
    EXPECT_GT(Texel("turned", 0.2f, 0.2f).g, 250);

    EXPECT_EQ(collection->Find(12)->uv, collection->Find("early")->uv);
    EXPECT_EQ(collection->Find(12)->size, (Vector2{8, 4}));
    EXPECT_EQ(collection->Find("early")->size, (Vector2{20, 10}));
    EXPECT_EQ(collection->Find("late")->border.top, 1);
    EXPECT_EQ(collection->Find(3)->border.right, 2);
    EXPECT_FALSE(collection->IsValidSpriteId(0));
    EXPECT_THAT(collection->FindClip("blink")->frames, testing::ElementsAre(3, 12));
}

TEST_F(SpriteTablesTest, IconFromADrawingHasTheCommonSize) {
    Pack("iconSize=16\nleaf | icons.svg#left\nsmall | icons.svg#left | fill=#0000ff | size=8");
    EXPECT_EQ(collection->Find("leaf")->size, (Vector2{16, 16}));
    EXPECT_EQ(collection->Find("small")->size, (Vector2{8, 8}));
    EXPECT_EQ(Texel("leaf", 0.25f, 0.5f), (Color32{0, 255, 0, 255}));
    EXPECT_EQ(Texel("small", 0.25f, 0.5f), (Color32{0, 0, 255, 255}));
    EXPECT_EQ(Texel("leaf", 0.75f, 0.5f).a, 0);
}

TEST_F(SpriteTablesTest, ErrorNamesTheLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"x", "needs a picture"},
        {"x | nothing", "no sprite nothing"},
        {"x | x", "leads back to itself"},
        {"x | fine | id=1", "id 1 is taken"},
        {"x | 🔒", "no sprite 🔒"},
        {"x | fine | size=1, 2, 3", "2 numbers"},
        {"x | halves.svg | size=0", "can't be 0 by 0"},
        {"x | halves.svg | fill=\"<", "XML"},
        {"x | icons.svg#middle", "nothing is named middle"},
    };
    for (const auto& [line, complaint] : cases)
        EXPECT_THAT([&] { Pack("fine, 1 | halves.svg", std::string("\n") + line); },
                    testing::ThrowsMessage<FormatError>(
                        testing::AllOf(testing::HasSubstr("b.txt:2"), testing::HasSubstr(complaint))));
}

TEST_F(SpriteTablesTest, SingleDrawingBecomesAPictureOfTwiceItsSize) {
    const Picture picture = Picture::FromPng(SvgToPng(halves));
    ASSERT_EQ(picture.width, 16);
    EXPECT_EQ(picture.At(7, 7), (Color32{255, 0, 0, 255}));
    EXPECT_EQ(picture.At(7, 0).a, 0);
}

TEST_F(SpriteTablesTest, DrawingCanContainOthersInTheirOwnColours) {
    const auto files = [](const std::string& name) { return name == "icons.svg" ? icons : halves; };
    const std::string both = R"svg(<svg xmlns="http://www.w3.org/2000/svg" width="20" height="10" data-density="1">
        <use href="icons.svg#left fill=#0000ff"/><use href="icons.svg#left" transform="translate(10)"/></svg>)svg";
    const Picture picture = Picture::FromPng(SvgToPng(WithDrawings(both, files)));
    EXPECT_EQ(picture.At(2, 5), (Color32{0, 0, 255, 255}));
    EXPECT_EQ(picture.At(7, 5).a, 0);
    EXPECT_EQ(picture.At(12, 5), (Color32{0, 255, 0, 255}));

    const auto itself = [&](const std::string&) { return both; };
    EXPECT_THROW(WithDrawings(both, itself), FormatError);
}
