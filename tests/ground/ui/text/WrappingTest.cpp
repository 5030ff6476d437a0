#include "engine/Pixels.h"
#include "tests/ground/ui/text/TextTest.h"

namespace {

using testing::ElementsAre;

struct WrappingTest : TextTest {
    static Ref<CustomTextMesh> In(const char* mode, std::string_view text, float width, float height = 10000,
                                  const char* more = "") {
        return MakeText(text,
                        Format(R"("overflowOptions": "{0}", "textArea": [{1}, {2}]{3})", mode, width, height, more));
    }
};

TEST_F(WrappingTest, EachModeBreaksLinesCorrectly) {
    const float digit = WidthOf("0"), dots = WidthOf("..."), blank = WidthOf(" ");
    const struct {
        const char *mode, *text;
        float width;
        const char* shown;
    } cases[] = {
        {"ExpandFreely", "00 00\n00\\n0", 1, "00 00\n00\n0"},
        {"ExpandHeight", "0 0000", 3 * digit + blank, "0 00\n00"},
        {"FixedSize", "000000", 3 * digit, "000\n000"},
        {"ExpandHeight", "00", 1, "\n0\n0"},
        {"TrimExcess", "000", 3 * digit + dots, "000"},
        {"TrimExcess", "0000", 3 * digit + dots, "000..."},
        {"TrimExcess", "00\\n00", 1000, "00"},
        {"AutoScaling", "0 000 0", 3 * digit + blank, "0 \n000 \n0"},
        {"AutoScaling", "00 (0 0)", 2 * digit + WidthOf(" (0"), "00 \n(0 0)"},
        {"AutoScaling", "00 0 s", 3 * digit + blank, "00 \n0 s"},
        {"AutoScaling", "(0\n0)", 1000, "(0\n0)"},
        {"AutoScaling", "한글한글한글", 50, "한글한글한글"},
    };
    for (const auto& each : cases)
        EXPECT_EQ(In(each.mode, each.text, each.width)->ShownText(), each.shown) << each.mode << " " << each.text;
}

TEST_F(WrappingTest, ProseIsWrappedBetweenWords) {
    const float width = WidthOf("0000 0");
    const std::pair<const char*, const char*> cases[] = {
        {"00 0000 00", "00\n0000\n00"},
        {"00 0[F00FF00F]0[/c]00", "00\n0000"},
        {"0000 0 0", "0000 0\n0"},
        {"0 00000000", "0 0000\n0000"},
        {"00 [f64]00", "00\n00"},
        {"00 00\\n00", "00 00\n00"},
        {"0000 0 s", "0000\n0 s"},
        {"0000 [F00FF00F]0[/c] s.", "0000\n0 s."},
        {"0000 0 sss", "0000 0\nsss"},
    };
    for (const auto& [text, shown] : cases) {
        const auto mesh = In("ExpandHeight", text, width, 0, R"(, "prose": true)");
        EXPECT_EQ(mesh->ShownText(), shown);
        EXPECT_LE(mesh->WarppedText().maxLineLength, width);
    }
}

TEST_F(WrappingTest, CountsAndMeasuresItsLines) {
    const WrappedText lines = MakeText("0 0\n[f64]00")->WarppedText();
    EXPECT_THAT(lines.maxLineCharacterCountList, ElementsAre(3, 2));
    EXPECT_THAT(lines.lineLengthArr, ElementsAre(WidthOf("0 0"), WidthOf("0000")));
    EXPECT_EQ(lines.realCharacterCount, 4);
    EXPECT_EQ(MakeText("il", R"("useKerning": false)")->WarppedText().maxLineLength, 64);
    EXPECT_NEAR(MakeText("0000", R"("fontSize": 70)")->WarppedText().maxLineLength, WidthOf("0000") * 70 / 32, 4);

    const WrappedText unknown = MakeText("ab", R"("overflowOptions": 3)")->WarppedText();
    EXPECT_TRUE(unknown.wrappedCharacters.empty());
    EXPECT_GT(unknown.lineHeight, 0);
}

TEST_F(WrappingTest, AutoScalingShrinksPermanently) {
    const float line = MakeText("0")->WarppedText().lineHeight;
    EXPECT_FLOAT_EQ(In("AutoScaling", "0", 1000, line + 1)->Size(), 0.1f);
    EXPECT_FLOAT_EQ(In("AutoScaling", "0000", WidthOf("0000") - 1)->Size(), 0.065f);

    const auto tall = In("AutoScaling", "0\n0", 1000, 2 * line * 0.82f);
    EXPECT_NEAR(tall->Size(), 0.08f, 1e-6);
    tall->SetText("0");
    tall->ForceRebuild();
    EXPECT_NEAR(tall->Size(), 0.08f, 1e-6);
}

TEST_F(WrappingTest, LabelStaysWithinItsWidthInPixels) {
    for (const std::string fit : {"wrap", "trim", "shrink"})
        for (const int size : {17, 30}) {
            const auto label = MakeLabel("Shrinks to fit its box",
                                         Format(R"("fit": "{0}", "size": {1}, "width": {2})", fit, size, size * 7.5));
            const float width = label->DrawnBounds().Size().x * PixelsPerUnit;
            EXPECT_TRUE(width <= size * 7.5 && width > size * 5) << fit << " " << size << ": " << width;
            EXPECT_EQ(label->GetLineCount(), fit == "wrap" ? 2 : 1);
        }
    const auto shout =
        MakeLabel("Hi WWWWWWWWWWWWWWWWWWWW", R"("fit": "shrink", "size": 14, "width": 120, "height": 28)");
    EXPECT_LE(shout->DrawnBounds().Size().x * PixelsPerUnit, 120);
    EXPECT_EQ(shout->GetLineCount(), 2);
}

} // namespace
