#include "engine/Engine.h"
#include "engine/Resources.h"
#include "engine/SceneObject.h"
#include "engine/Text.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Font.h"
#include "engine/draw/PlainText.h"
#include "engine/draw/Screen.h"

#include <gtest/gtest.h>

namespace {

struct FontTest : testing::Test {
    Engine engine;
    Ref<PlainText> line;

    FontTest() {
        Screen::Open({.width = 128, .height = 32, .visible = false});
        SceneObject::Create("camera")->Add<Camera>()->Object().SetLocalPosition({0, 0, -10});
        line = SceneObject::Create("line")->Add<PlainText>();
        line->lineHeight = 10;
    }
    std::vector<Color32> Show(const std::string& text) {
        line->text = text;
        line->Refresh();
        engine.Frame();
        return Screen::Shot().pixels;
    }
};

struct Sample {
    const char *font, *text;
};

// A sample of each language, in the fonts that its editions use.
const Sample samples[] = {
    {"NANUMBARUNGOTHICBOLD", "한글"},
    {"NotoSansCJKkr-Bold", "한글"},
    {"NotoSansCJKkr-Bold", "繁體"},
    {"NotoSansCJKkr-Bold", "简体"},
    {"NotoSansCJKkr-Bold", "En"},
    {"NotoSansCJKkr-Bold", "日ほ"},
    {"FOT-SeuratPro-DB", "日ほ"},
    {"NotoSansThai-SemiCondensedLight", "ไท"},
    {"NotoSans-Regular", "çà"},
    {"NotoSans-Regular", "ßÄ"},
    {"NotoSans-Regular", "한語"}, // only the default font has these
    {"NANUMBARUNGOTHICBOLD", "ไ简"},
};

} // namespace

TEST_F(FontTest, ShowsEveryLanguage) {
    const auto blank = Show("");
    for (const Sample& sample : samples) {
        line->fontName = sample.font;
        const std::u32string characters = Text::Codes(sample.text);
        const auto first = Show(Text::FromCode(characters[0])), second = Show(Text::FromCode(characters[1]));
        EXPECT_NE(first, blank) << sample.text;
        EXPECT_NE(second, blank) << sample.text;
        EXPECT_NE(first, second) << sample.text;
    }
}

TEST_F(FontTest, MeasuresCharacters) {
    const auto font = Resources::Load<Font>("Font/NotoSans-Regular");
    font->Request("g ", 40);
    const Glyph* g = font->Find('g', 40);
    ASSERT_TRUE(g);
    EXPECT_EQ(g->size, 40);
    EXPECT_LT(g->minY, 0); // extends below the baseline
    EXPECT_EQ(g->maxY - g->minY, g->height);
    EXPECT_NEAR(g->advance, g->width, 6);
    EXPECT_GT(g->upperRight.x, g->lowerLeft.x);
    EXPECT_GT(g->upperRight.y, g->lowerLeft.y);
    EXPECT_EQ(font->Find(' ', 40)->width, 0);
    EXPECT_GT(font->Find(' ', 40)->advance, 0);
    EXPECT_FALSE(font->Find('g', 41)); // never requested
    font->Request("\U0010FFFF", 40);
    EXPECT_FALSE(font->Find(0x10FFFF, 40));
    // Hebrew and Arabic letters, and characters that change the text direction
    font->Request("□\u05D0\u0628\u200F\u202E", 40);
    for (const char32_t letter : {0x05D0, 0x0628})
        EXPECT_EQ(font->Find(letter, 40)->width, font->Find(U'□', 40)->width);
    EXPECT_FALSE(font->Find(0x200F, 40) || font->Find(0x202E, 40));
}

TEST_F(FontTest, TextsSurviveRebuildsOfTheirTexture) {
    const auto before = Show("Aé한");
    const auto font = Font::Default();
    int rebuilds = 0;
    Font::OnTextureRebuilt().Add(nullptr, [&](const Font& which) { rebuilds += &which == font.get(); });
    for (int size = 200; size < 260; size += 2) { // more than fit into the largest texture
        std::string many;
        for (char32_t c = 0x4E00; c < 0x4E00 + 20; c++) many += Text::FromCode(c);
        font->Request(many, size);
    }
    EXPECT_GT(rebuilds, 3);
    engine.Frame();
    const auto after = Screen::Shot().pixels;
    int farthest = 0; // a larger texture is sampled at slightly different positions
    for (size_t i = 0; i < before.size(); i++) farthest = std::max(farthest, std::abs(after[i].r - before[i].r));
    EXPECT_LT(farthest, 64);
}

TEST_F(FontTest, OldGlyphsDontShowAtTheEdgesOfNewOnes) {
    const auto font = Font::Default();
    font->Request("a", 10);
    // until the texture is full and starts again
    for (int size = 1000; font->Find('a', 10); size--) font->Request("■", size);
    font->Request("ab", 500);
    const Picture texture = font->material->MainTexture()->Pixels();
    const Glyph& glyph = *font->Find('a', 500);
    const int x = static_cast<int>(glyph.lowerLeft.x * texture.width);
    const int y = static_cast<int>(glyph.lowerLeft.y * texture.height);
    int inked = 0;
    for (int i = 0; i < glyph.width; i++) inked += texture.At(x + i, y + glyph.height).a > 0;
    EXPECT_EQ(inked, 0);
}

TEST_F(FontTest, HugeFontSizeDoesntAffectOtherTexts) {
    const auto font = Font::Default();
    font->Request("a", 10);
    font->Request("■", 9000);
    EXPECT_FALSE(font->Find(U'■', 9000));
    EXPECT_TRUE(font->Find('a', 10));
}
