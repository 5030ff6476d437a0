/*
 * Draws texts on screens of several sizes, saves the pictures and checks their pixels. The checks
 * avoid stored reference images: they compare drawn pixels with the bounds the texts report, or
 * two pictures from the same run with each other. A parameterised fixture starts the matching
 * edition for each script and checks line breaking there. Pixels that differ from the corner at 0,
 * 0 count as drawn, so that corner has to stay empty.
 */
#include "engine/Pixels.h"
#include "engine/Text.h"
#include "engine/draw/DrawStats.h"
#include "engine/draw/Font.h"
#include "tests/ground/ui/text/TextTest.h"

namespace {

using TextPicturesTest = TextTest;

// One scene with many styles, tags, anchors and ways of fitting. JSON turns each double backslash
// into a single one, which leaves [\] and \n for the markup to interpret.
const char* sampler = R"json({"children": {
    "Title": {"at": [0, 210], "Label": {"text": "Return to town", "style": "COMMON_TITLE"}},
    "Button": {"at": [-150, 175], "Label": {"text": "Equip", "style": "COMMON_BUTTON"}},
    "Blue": {"at": [-50, 175], "Label": {"text": "Sort", "style": "COMMON_OUTLINE_BLUE", "size": 18}},
    "Count": {"at": [20, 175], "Label": {"text": "412 / 520", "size": 12, "color": "#ffffff", "outline": "#000000"}},
    "Push": {"at": [220, 175], "Label": {"text": "Level up!", "style": "PUSHBAR_TITLE"}},
    "Styles": {"at": [0, 135], "Label":
        {"text": "Plain [b]bold[/b] [i]italic[/i] [b][i]both[-] [u]under[/u] [s]struck[/s]"}},
    "Colours": {"at": [0, 100], "Label": {"text":
        "[F00FF00F]red [18DF18DF]blue[/c] red[/c] [FE4FF50F][f48]fire[-] [f22]small[/f] [[]escaped[]] [\\] [/b]"}},
    "Shadow": {"at": [-130, 65], "Label": {"text": "With a shadow", "color": "#2a8a3a", "shadow": "#00000050"}},
    "Trimmed": {"at": [-40, 65], "Label":
        {"text": "Sword of the Seven Meadows", "anchor": "MiddleLeft", "width": 130, "fit": "trim"}},
    "Shrunk": {"at": [165, 65], "Label": {"text": "Shrinks to fit its box", "width": 125, "fit": "shrink"}},
    "Left": {"at": [-225, 30], "Label": {"anchor": "UpperLeft", "width": 210, "size": 15, "color": "#656259",
        "text": "Forged by Harl. Heavier than it looks, and keeps its edge for a [18DF18DF]hundred[/c] fights."}},
    "Right": {"at": [225, 30], "Label": {"anchor": "UpperRight", "width": 210,
        "text": "The meadow is full of slimes again.\\nFive should do."}},
    "Centred": {"at": [0, -100], "Label": {"width": 300, "size": 20,
        "text": "The connection to the server was lost. Would you like to try again?"}},
    "Damage": {"at": [0, -190], "Label":
        {"text": "12,480", "size": 36, "color": "#fff27a", "bottom": "#f5a623", "outline": "#5a3000"}}
}})json";

TEST_F(TextPicturesTest, AllMarkupIsDrawnInOneCall) {
    const auto texts = Make(sampler)->GetAllInChildren<CustomTextMesh>();
    // The texts are created once and have to adapt to each new screen size, including a portrait
    // one.
    for (const auto& [width, height] : {std::pair{1280, 720}, {2340, 1080}, {720, 1280}}) {
        OpenScreen(width, height);
        const Picture shot = Save(Format("text_markup_{0}x{1}", width, height));
        // All texts have to share one batch; one that could not be drawn together with the others
        // would raise the count.
        EXPECT_EQ(drawStats.drawCalls, 1);

        // All drawn pixels are inside the bounds of a text, and each text has some.
        std::vector<Rect> boxes;
        std::vector<int> ink(texts.size());
        // The margin leaves room for outlines outside the reported bounds and grows with the
        // shorter screen side: 6 pixels at 720 and 9 at 1080.
        const float outline = 4.f * std::min(width, height) / 480;
        for (const auto& text : texts) {
            const Vector2 low = camera->WorldToScreen(text->DrawnBounds().Min()) - Vector2{outline, outline};
            const Vector2 size = camera->WorldToScreen(text->DrawnBounds().Max()) + Vector2{outline, outline} - low;
            boxes.push_back({low.x, low.y, size.x, size.y});
        }
        int stray = 0;
        for (int y = 0; y < shot.height; y += 2)
            for (int x = 0; x < shot.width; x += 2) {
                // Every second pixel in both directions is tested, which is enough to find stray
                // drawing. A drawn pixel counts for the first box that contains it, and boxes and
                // ink have the same order as texts.
                if (shot.At(x, y) == shot.At(0, 0)) continue;
                const auto box =
                    std::ranges::find_if(boxes, [&](Rect each) { return each.Contains({1.f * x, 1.f * y}); });
                (box == boxes.end() ? stray : ink[box - boxes.begin()])++;
            }
        EXPECT_EQ(stray, 0);
        EXPECT_THAT(ink, testing::Each(testing::Gt(30)));
    }
}

// One language sample. The name serves as both the picture's file name and the test's name suffix,
// so it must be unique and made of letters, digits or underscores.
struct Script {
    const char* name;
    ProjectType edition;
    int language;
    std::string text;
};

struct ScriptTest : TextTest, testing::WithParamInterface<Script> {
    // The parameter is already available in the constructor, so the right edition can be started
    // before the test body runs.
    ScriptTest() : TextTest(Start{GetParam().edition}) {}
};

TEST_P(ScriptTest, WrapsAndHasAllGlyphs) {
    UserGameSettings::SetLanguageSetting(GetParam().language);
    OpenScreen(1280, 720);
    const std::string& text = GetParam().text;
    const auto plain = MakeLabel(text, R"("anchor": "LowerLeft", "width": 240, "size": 20)");
    // The outlined label is only there for the saved picture; the checks below use the plain one.
    const auto outlined = MakeLabel(text, R"("style": "COMMON_TITLE", "anchor": "UpperCenter", "width": 400)");
    outlined->Object().SetLocalPosition({0, -4, 0});
    Save(std::string("text_") + GetParam().name);

    EXPECT_GE(plain->GetLineCount(), 3);
    EXPECT_LE(plain->GetTextMeshWidth() * PixelsPerUnit, 240);
    // Wrapping may add line breaks or replace spaces with them, so both are removed before
    // comparing. A character that was dropped would still make the texts differ.
    const auto bare = [](const std::string& any) { return Text::Replace(Text::Replace(any, " ", ""), "\n", ""); };
    EXPECT_EQ(bare(plain->ShownText()), bare(text));
    for (const std::string& line : Text::Split(plain->ShownText(), "\n"))
        EXPECT_FALSE(line.starts_with("。") || line.starts_with("，") || line.starts_with("ั")) << line;
}

INSTANTIATE_TEST_SUITE_P(
    Scripts, ScriptTest,
    testing::Values(
        Script{"korean", ProjectType::Tessary_KR, 1,
               "초원에 다시 슬라임이 가득합니다. 다섯 마리만 처치해 주시겠어요? 보상은 넉넉히 드리겠습니다."},
        Script{"japanese", ProjectType::Tessary_JPN, 5,
               "草原にまたスライムがあふれています。五匹ほど退治していただけませんか？お礼は弾みます。"},
        Script{"chinese", ProjectType::Pollworth_TW, 3,
               "草原上又到處都是史萊姆了，能請你幫忙消滅五隻嗎？我们会准备丰厚的谢礼。"},
        Script{"thai", ProjectType::Marlowe_TH, 6,
               "ทุ่งหญ้าเต็มไปด้วยสไลม์อีกแล้ว ช่วยกำจัดให้สักห้าตัวได้ไหม เรามีรางวัลที่คุ้มค่าให้ผู้กล้าทุกคน"}),
    [](const auto& info) { return info.param.name; });

TEST_F(TextPicturesTest, SinglePieceOutlineLooksLikeEightCopies) {
    OpenScreen(1280, 720);
    const auto text = MakeLabel("Outline", R"("style": "COMMON_TITLE", "anchor": "MiddleLeft")");
    const Picture whole = Save("text_outline");
    // Seven letters with four vertices each, once for the outline and once for the letters
    // themselves.
    EXPECT_EQ(text->GetVertexCount(), 2 * 4 * 7);
    // The space after the tag has no quad, so the added text changes how the outline is built but
    // not what is written.
    text->SetText("Outline[f31] "); // with a second font size, the outline consists of eight copies
    const Picture copies = Save("text_outline_copies");
    EXPECT_EQ(text->GetVertexCount(), 9 * 4 * 7);
    int farthest = 0;
    for (size_t i = 0; i < whole.pixels.size(); i++)
        farthest = std::max(farthest, std::abs(whole.pixels[i].r - copies.pixels[i].r));
    // The two outlines are not identical, so the largest difference in the red channel may reach
    // 47 of 255.
    EXPECT_LT(farthest, 48);
}

TEST_F(TextPicturesTest, TextLooksTheSameAfterTheFontTextureHasGrown) {
    OpenScreen(640, 360);
    const auto text = MakeLabel("Steady", R"("size": 40)");
    Frame();
    const Picture before = Screen::Shot();
    // Remembered so that the test can prove that the texture really grew; otherwise the comparison
    // of the pictures would show nothing.
    const int side = text->GetFontType()->material->MainTexture()->Width();

    std::string many;
    // 200 different Korean syllables need as many new glyphs, which forces the font texture to
    // grow.
    for (char32_t c = 0xAC00; c < 0xAC00 + 200; c++) many += Text::FromCode(c);
    const auto crowd = MakeText(many);
    // Hidden so that it adds no pixels to the second picture; its glyphs still have to be in the
    // texture.
    crowd->Object().SetActive(false);
    Frame();

    EXPECT_GT(text->GetFontType()->material->MainTexture()->Width(), side);
    EXPECT_EQ(crowd->GetVertexCount(), 4 * 200);
    const Picture after = Screen::Shot();
    int changed = 0;
    // Growing the texture changes where the old glyphs lie relative to its size, so outdated
    // texture coordinates would show up here. Differences of up to 3 are tolerated.
    for (size_t i = 0; i < after.pixels.size(); i++) changed += std::abs(after.pixels[i].r - before.pixels[i].r) > 3;
    EXPECT_EQ(changed, 0);
}

} // namespace
