/*
 * Tests the markup of text meshes: which bracketed tags vanish, which stay visible, and how styles
 * stack per character. Hand-written cases pin exact results. Seeded random strings, built from a
 * shared table of pieces, then look for inconsistent meshes and for player text that is not shown
 * as typed. Several tests repeat their texts in different overflow modes, which are JSON fragments
 * passed to MakeText.
 */
#include "engine/Text.h"
#include "tests/ground/ui/text/TextTest.h"

#include <random>

namespace {

using MarkupTest = TextTest;

// The huge area keeps wrapping, trimming and shrinking from changing the shown text, so one
// expected string serves several modes.
const std::string wide = R"(, "textArea": [100000, 100000])";
// The last entry changes how tags are recognised, so tests that expect ordinary parsing take the
// first five through std::span.
const std::string modes[] = {R"("overflowOptions": "ExpandFreely")", R"("overflowOptions": "ExpandHeight")",
                             R"("overflowOptions": "ExpandHeight", "prose": true)",
                             R"("overflowOptions": "TrimExcess")", R"("overflowOptions": "AutoScaling")",
                             R"("overflowOptions": "AutoScaling", "DeActivePairTokenization": true)"};

TEST_F(MarkupTest, TagsDisappearAndInvalidOnesAreShown) {
    // Tag names ignore case. [-] closes the open styles, so a [/b] after it has nothing to close
    // and is shown, like other unmatched or incomplete tags. [[], []] and [\] print the character
    // inside, so the n after [\] stays a plain letter.
    const std::pair<const char*, const char*> cases[] = {
        {"[b]a[/b][I]b[/I][u][s]c[-]", "abc"},
        {"[F00F0F0F]a[/c][f24]b[/F]", "ab"},
        {"[/b][/c][/f][/t][/p][/E]", "[/b][/c][/f][/t][/p][/E]"},
        {"[b][-][/b]", "[/b]"},
        {"[F00F]x [F00F0F0G]y [f2]z [x]", "[F00F]x [F00F0F0G]y [f2]z [x]"},
        {"[t]a[/e]b[/t]", "a[/e]b"},
        {"[[]b] []] [\\]n", "[b] ] \\n"},
        {"a\\rb\\c\\", "ab\\c\\"},
        {"ends in [b", "ends in [b"},
        {"a😀b", "ab"},
    };
    for (const std::string& mode : std::span(modes, 5))
        for (const auto& [text, shown] : cases) EXPECT_EQ(MakeText(text, mode + wide)->ShownText(), shown) << mode;
}

TEST_F(MarkupTest, StylesNest) {
    // Two [b] need two [/b], so the second letter is still bold. [/c] after e returns to the
    // colour of d, and [-] drops colour, size and italics together, leaving h blue with size 32.
    const auto text =
        MakeText("[b][b]a[/b]b[/b]c[F00F0F0F]d[A00FA00F]e[/c]f[f24][i]g[-]h", R"("fontColorTop": "#0000ff")");
    const auto& shown = text->WarppedText().wrappedCharacters;
    ASSERT_EQ(shown.size(), 8u);
    EXPECT_TRUE(shown[0].bold && shown[1].bold && !shown[2].bold);
    EXPECT_EQ(shown[3].top, (Color{1, 0, 0, 1}));
    EXPECT_EQ(shown[3].bottom, (Color{0, 1, 0, 1}));
    // The hex digit A is 10 and yields (10 + 1) / 16; in the same way F reaches exactly 1, while 0
    // stays 0.
    EXPECT_EQ(shown[4].top.r, 11 / 16.f);
    EXPECT_EQ(shown[5].bottom, shown[3].bottom);
    EXPECT_TRUE(shown[6].italic && shown[6].size == 24);
    EXPECT_TRUE(!shown[7].italic && shown[7].size == 32 && shown[7].top == (Color{0, 0, 1, 1}));
}

TEST_F(MarkupTest, WithoutGroupingOnlyTagsAtTheStartOfAWordCount) {
    EXPECT_EQ(MakeText("[b][i]bold in[b]side", modes[5] + wide)->ShownText(), "bold in[b]side");
}

TEST(Markup, SkipsStyleTagsAndReadsColours) {
    const std::pair<const char16_t*, int> cases[] = {
        {u"x[b]", 4},   {u"x[/C]", 5}, {u"x[f12]", 6}, {u"x[F00FF00F]", 11},
        {u"x[t]", 1},   {u"x[/p]", 1}, {u"x[[]", 1},   {u"x[b", 1}};
    for (const auto& [text, after] : cases) {
        int index = 1;
        // A skipped tag moves the index past its closing bracket: [F00FF00F] has ten characters,
        // so 1 becomes 11. Otherwise the index must stay where it was.
        EXPECT_EQ(Markup::AdvanceSymbol(text, index), after != 1);
        EXPECT_EQ(index, after);
    }
    // With fewer than eight characters after the offset the result is opaque black. The last two
    // need not be hex digits, and alpha comes out as 1.
    EXPECT_EQ(Markup::ParseColor32(u"#FF8000zz", 1), (Color{1, 128 / 255.f, 0, 1}));
    EXPECT_EQ(Markup::ParseColor32(u"#FF8000F", 1), (Color{0, 0, 0, 1}));
    EXPECT_EQ(Markup::ParseColor32(u"F", 9), (Color{0, 0, 0, 1}));
}

std::string RandomText(std::mt19937& random, std::span<const char* const> pieces) {
    std::string text;
    for (auto count = random() % 24; count > 0; count--) text += pieces[random() % pieces.size()];
    return text;
}

// The order matters: PlayersTextIsShownAsTypedWithoutStyles cuts off the last seven entries by
// count, so a new piece that can be shown as typed belongs before them.
constexpr const char* pieces[] = {
    "[", "]", "\\", "/", "n", "r", "b", " ", "(", ")", "{", "}", "한", "人", "[b]", "[/b]", "[i]", "[-]", "[t]", "[/t]",
    "[p]", "[/p]", "[/E]", "[f99]", "[f00]", "[/f]", "[F00F0F0F]", "[/c]", "[[]", "[]]", "[\\]", "\\n", "\\r",
    // The following can't be shown as they are.
    "\n", "\t", "😀", "\xF0\x9F", "\xED\xA0\xBD", "\x80", "ั"};

TEST_F(MarkupTest, RandomMarkupAlwaysGivesAValidMesh) {
    std::mt19937 random(7);
    for (const std::string& mode : modes) {
        const auto mesh = MakeText("", mode + R"(, "enableShadow": true)");
        for (int round = 0; round < 300; round++) {
            mesh->SetText(RandomText(random, pieces));
            mesh->SetSize(0.1f);
            mesh->textArea = {static_cast<float>(random() % 200), 100};
            ASSERT_TRUE(std::isfinite(mesh->GetTextMeshWidth())) << mesh->Text();
            // Each real character has four vertices for its own quad and four for its shadow.
            ASSERT_EQ(mesh->GetVertexCount(), 2 * 4 * mesh->WarppedText().realCharacterCount) << mesh->Text();
            ASSERT_EQ(std::ranges::count(mesh->ShownText(), '\n') + 1, mesh->GetLineCount()) << mesh->Text();
        }
    }
}

TEST_F(MarkupTest, PlayersTextIsShownAsTypedWithoutStyles) {
    std::mt19937 random(11);
    for (const std::string& mode : std::span(modes, 5)) {
        const auto mesh = MakeText("", mode + wide);
        for (int round = 0; round < 200; round++) {
            const std::string typed = RandomText(random, std::span(pieces, std::size(pieces) - 7));
            // A typed tag that StripSymbols let through would vanish from the shown text or change
            // one of the styles checked below.
            mesh->SetText("[0F0F0F0F]" + CustomTextMesh::StripSymbols(typed) + "[/c]");
            ASSERT_EQ(mesh->ShownText(), typed) << mode;
            for (const CharOutput& each : mesh->WarppedText().wrappedCharacters)
                ASSERT_TRUE(!each.bold && each.size == 32 && each.top == (Color{0, 1, 0, 1})) << typed;
        }
    }
}

} // namespace
