/*
 * Checks the meshes behind texts: when they are rebuilt, how many vertices they have, and where
 * the quads and colours end up. Drawn reads the renderer's mesh directly, and
 * CustomTextMesh::RebuildCount shows whether a change was applied in place or needed a rebuild.
 * Several tests compare the mesh before and after ForceRebuild, because both routes must give the
 * same result. The later tests cover what sits on top of the mesh: fades, size groups, shrinking
 * labels, text ids and styles.
 */
#include "engine/Resources.h"
#include "engine/draw/Font.h"
#include "engine/draw/MeshRenderer.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/text/CustomTextMeshGroup.h"
#include "ground/ui/widgets/text/styles/ButtonStyle.h"
#include "ground/ui/widgets/text/styles/CommonButtonStyle.h"
#include "tests/ground/ui/text/TextTest.h"

namespace {

using TextMeshTest = TextTest;
using Style = E_COMMON_TEXTLAYOUT_STYLE;

const Mesh& Drawn(const Ref<CustomTextMesh>& text) { return *text->TextRenderer()->mesh; }

TEST_F(TextMeshTest, RebuildsOncePerFrameAndOnlyWhenChanged) {
    const auto text = MakeText("a");
    // Lets the rebuild caused by creation happen first, so that it is not counted below.
    Frame();
    // Returns how many rebuilds one change causes, including those in the frame after it. The
    // counter is shared by all texts, so the difference matters, not its value.
    const auto rebuildsIn = [&](auto change) {
        const int before = CustomTextMesh::RebuildCount();
        change();
        Frame();
        return CustomTextMesh::RebuildCount() - before;
    };
    // The same text, a new colour and a width query on an unchanged mesh need no rebuild.
    EXPECT_EQ(rebuildsIn([&] {
                  text->SetText("a");
                  text->SetColor({1, 0, 0});
                  text->GetTextMeshWidth();
              }),
              0);
    // Three changes before the same frame are merged into one rebuild.
    EXPECT_EQ(rebuildsIn([&] {
                  text->SetText("ab");
                  text->SetText("abc");
                  text->SetSize(0.2f);
              }),
              1);
    EXPECT_EQ(Drawn(text).VertexCount(), 12);
    // Asking for the width rebuilds at once, as the caller needs the new value; the following
    // frame must not do it again.
    EXPECT_EQ(rebuildsIn([&] {
                  text->SetText("a");
                  text->GetTextMeshWidth();
              }),
              1);
    // A hidden text postpones its rebuild. The next check relies on this pending change, which is
    // made up for when the object becomes active.
    EXPECT_EQ(rebuildsIn([&] {
                  text->Object().SetActive(false);
                  text->SetText("ab");
              }),
              0);
    EXPECT_EQ(rebuildsIn([&] { text->Object().SetActive(true); }), 1);

    const float line = text->GetTextMeshHeight();
    text->SetText("");
    // An empty text has no width or quads but keeps the height of one line.
    EXPECT_EQ(text->GetTextMeshWidth(), 0);
    EXPECT_EQ(text->GetTextMeshHeight(), line);
    EXPECT_EQ(Drawn(text).VertexCount(), 0);
}

TEST_F(TextMeshTest, CopyHasItsOwnMesh) {
    const auto text = MakeText("a");
    Instantiate(text)->SetText("abc");
    Frame();
    // The original still has the four vertices of its single character, although the copy now
    // shows three.
    EXPECT_EQ(Drawn(text).VertexCount(), 4);
}

TEST_F(TextMeshTest, ShadowOutlineAndCharactersHaveSeparateColours) {
    constexpr Color32 top{255, 0, 0}, bottom{0, 255, 0}, shadow{0, 0, 255}, outline{255, 255, 0};
    const struct {
        const char* fields;
        int shadows, outlines;
    } cases[] = {
        {"", 0, 0},
        {R"("enableShadow": true)", 1, 0},
        {R"("enableOutline": true)", 0, 4},
        {R"("enableShadow": true, "enableOutline": true)", 4, 4},
        {R"("enableShadow": true, "enableOutline": true, "highQualityOutline": true)", 8, 8},
    };
    for (const auto& each : cases) {
        const auto text = MakeText("a b", each.fields);
        text->SetColor(top, bottom);
        text->SetShadowColor(shadow);
        text->SetOutlineColor(outline);
        // The two letters have four vertices each, so every layer has 8, and the space has none.
        // Shadows come first, then outlines, then the letters, whose vertices are two bottom and
        // two top ones. A high quality outline with a shadow thus gives 64 + 64 + 8 vertices.
        std::vector<Color32> expected(8 * each.shadows, shadow);
        expected.insert(expected.end(), 8 * each.outlines, outline);
        expected.insert(expected.end(), {bottom, bottom, top, top, bottom, bottom, top, top});
        EXPECT_EQ(Drawn(text).Colors(), expected) << each.fields;
        // The colours set above were written into the existing mesh; a rebuild has to produce the
        // same ones.
        text->ForceRebuild();
        EXPECT_EQ(Drawn(text).Colors(), expected) << each.fields;
    }
}

TEST_F(TextMeshTest, ColoursFromTagsStayAndFadeWithTheText) {
    constexpr Color32 red{255, 0, 0}, green{0, 255, 0};
    const auto text = MakeText("a[F00FF00F]b[/c] c");
    text->SetText("a[F00FF00F]b[/c] c"); // the same text, so nothing is rebuilt
    text->SetColor(green);
    std::vector<Color32> expected(4, green);
    expected.insert(expected.end(), 4, red);
    expected.insert(expected.end(), 4, green);
    EXPECT_EQ(Drawn(text).Colors(), expected);
    text->ForceRebuild();
    EXPECT_EQ(Drawn(text).Colors(), expected);
    // The tag keeps its own red but takes over the alpha of the text, otherwise b would stay
    // visible during a fade.
    text->SetColor({0, 1, 0, 0});
    for (const Color32& each : Drawn(text).Colors()) EXPECT_EQ(each.a, 0);
}

TEST_F(TextMeshTest, AnchorsAlignmentAndSlantPlaceTheQuads) {
    const auto text = MakeText("0000\n00");
    // This is a copy, so the original positions survive the rebuilds in shift.
    const std::vector<Vector3> plain = Drawn(text).Vertices();
    const float width = text->GetTextMeshWidth(), height = text->GetTextMeshHeight();
    const auto shift = [&](size_t vertex) {
        text->ForceRebuild();
        return Drawn(text).Vertices()[vertex] - plain[vertex];
    };
    // Anchors are numbered by row and column: the remainder by 3 is the column and the quotient
    // the row. Anchor 8 moves the text left by its full width and up by its full height. Counting
    // down ends at 0, which restores the original placement for the next loop.
    for (int anchor = 8; anchor >= 0; anchor--) {
        text->SetTextanchor(static_cast<TextAnchor>(anchor));
        EXPECT_NEAR(shift(0).x, -width * (anchor % 3) / 2, 1e-4);
        EXPECT_NEAR(shift(0).y, height * (anchor / 3) / 2, 1e-4);
    }
    for (int alignment = 2; alignment >= 0; alignment--) {
        text->SetTextalignment(static_cast<TextAlignment>(alignment));
        EXPECT_EQ(shift(0).x, 0);
        // Vertex 16 starts the second line, after four quads in the first. That line is half as
        // wide, so centring moves it by a quarter of the width and right alignment by half.
        EXPECT_NEAR(shift(16).x, width * alignment / 4, 1e-4);
    }
    text->SetText("[b]0[-][i]0[b]0");
    // Bold widens a quad by 0.25 on both sides; italics move its bottom left and its top right by
    // 0.25. The third character has both, so the shifts add up: 0.25 - 0.25 = 0 at its first
    // vertex and -0.25 - 0.25 = -0.5 at its second.
    const float slants[] = {0.25, -0.25, -0.25, 0.25, -0.25, -0.25, 0.25, 0.25, 0, -0.5, 0, 0.5};
    for (size_t i = 0; i < std::size(slants); i++) EXPECT_NEAR(shift(i).x, slants[i], 1e-4) << i;
}

TEST_F(TextMeshTest, NewFadeContinuesFromTheCurrentValue) {
    const auto text = MakeText("a");
    const auto alpha = [&] { return Drawn(text).Colors()[0].a / 255.f; };
    Frame();
    text->DOFade(0, 0.2f);
    Frame(0.1);
    EXPECT_NEAR(alpha(), 0.5, 0.01);
    // The new fade starts from 0.5 and replaces the old one, so half of its time later alpha is
    // 0.75. The last frame runs past the end and must stop at exactly 1.
    text->DOFade(1, 0.2f);
    Frame(0.1);
    EXPECT_NEAR(alpha(), 0.75, 0.01);
    Frame(0.15);
    EXPECT_EQ(alpha(), 1);
}

TEST_F(TextMeshTest, GroupGivesAllItsTextsTheSmallestSize) {
    const auto row = Make(R"({"CustomTextMeshGroup": {}, "children": {
        "Short": {"Label": {"text": "OK", "width": 100, "fit": "shrink"}, "CustomTextMesh": {"Group": "Sample"}},
        "Long": {"Label": {"text": "Yes", "width": 100, "fit": "shrink"}, "CustomTextMesh": {"Group": "Sample"}}}})");
    const auto texts = row->GetAllInChildren<CustomTextMesh>();
    ASSERT_EQ(texts.size(), 2u);
    Frame();
    const float size = texts[0]->Size(), width = texts[0]->m_fAddSize_Width;
    texts[1]->SetText("Not now, thank you");
    Frame();
    // Only the second text got longer, yet the first has to shrink with it, including its added
    // width.
    EXPECT_LT(texts[1]->Size(), size);
    EXPECT_EQ(texts[0]->Size(), texts[1]->Size());
    EXPECT_LT(texts[0]->m_fAddSize_Width, width);
    EXPECT_FALSE(row->Get<CustomTextMeshGroup>()->IsDirty());
    // The group must get through the next frame after one of its texts is gone; there is no value
    // to compare here.
    DestroyNow(Ref<SceneObject>(&texts[1]->Object()));
    Frame();
}

TEST_F(TextMeshTest, ShrunkLabelReturnsToItsSizeForAShorterText) {
    const auto text = Make(R"({"Label": {"text": "OK", "width": 100, "fit": "shrink"}})")->Get<CustomTextMesh>();
    Frame();
    const float size = text->Size();
    text->SetText("Not now, thank you");
    Frame();
    EXPECT_LT(text->Size(), size);
    text->SetText("OK");
    Frame();
    EXPECT_EQ(text->Size(), size);
}

TEST_F(TextMeshTest, LabelShowsTheTextOfItsIdUnlessAnotherWasSet) {
    AllowError("no text");
    // The objects start inactive, so a text can be set before the label is first activated. That
    // earlier text must not be overwritten by the one of the id.
    const char* json = R"({"active": false, "Label": {"id": 1}})";
    const auto untouched = Make(json), early = Make(json), late = Make(json);
    early->Get<CustomTextMesh>()->SetText("mine");
    for (const auto& each : {untouched, early, late}) each->SetActive(true);
    EXPECT_EQ(late->Get<CustomTextMesh>()->Text(), cText::GetText(1));
    late->Get<CommonTextLayout>()->SetTextFormat("{0} %s", "mine");
    Frame();
    EXPECT_EQ(untouched->Get<CustomTextMesh>()->Text(), cText::GetText(1));
    EXPECT_EQ(early->Get<CustomTextMesh>()->Text(), "mine");
    // Only {0} is a placeholder, and %s passes through unchanged.
    EXPECT_EQ(late->Get<CustomTextMesh>()->Text(), "mine %s");
}

TEST_F(TextMeshTest, StylesApplyAndFallBack) {
    const auto layout = Make(R"({"Label": {"text": "a"}})")->Get<CommonTextLayout>();
    const auto mesh = layout->g_TextMesh;
    Frame();
    layout->SetStyle(Style::PUSHBAR_TITLE, 2);
    for (const Style none : {Style::NONE, Style::NORMAL_MENU, Style{62}}) {
        // These keys have no style of their own. GetStyle falls back to COMMON_BUTTON for them,
        // but SetStyle leaves the layout as it was, which is checked after the loop.
        layout->SetStyle(none);
        EXPECT_EQ(CommonTextStyle::GetStyle(none).m_eStyle, Style::COMMON_BUTTON);
    }
    Frame();
    EXPECT_EQ(layout->g_eStyle, Style::PUSHBAR_TITLE);
    EXPECT_EQ(mesh->FontSize(), 70);
    EXPECT_FLOAT_EQ(mesh->Size(), 0.11f);
    ASSERT_EQ(Drawn(mesh).VertexCount(), 2 * 4); // one quad for the character, one for its outline
    // The outline comes first in the mesh, so vertex 4 is the first one of the character itself.
    EXPECT_EQ(Drawn(mesh).Colors()[4], (Color32{255, 255, 0}));

    using enum E_COMMON_BUTTON_STYLE;
    EXPECT_EQ(CommonButtonStyle::GetStyle(COMMON_TOGGLE_ON).m_eStyle, COMMON_YES);
    EXPECT_EQ(CommonButtonStyle::GetStyle(E_COMMON_BUTTON_STYLE{28}).m_eBlockTextStyle, Style{46});
    EXPECT_EQ(ButtonStyle::WorldMap_Town.Colored("Brookfield"), "[FF4FFF4F]Brookfield[/c]");
}

struct ThaiStylesTest : TextTest {
    ThaiStylesTest() : TextTest(Start{ProjectType::Marlowe_TH}) {}
};

TEST_F(ThaiStylesTest, EveryKeyHasAStyleAndItsFont) {
    for (int key = 1; key <= 61; key++) {
        const CommonTextStyle& style = CommonTextStyle::GetStyle(Style{key});
        // A fallback would return a style with a different key, so this shows that each key from 1
        // to 61 has its own entry.
        EXPECT_EQ(style.m_eStyle, Style{key});
        EXPECT_TRUE(Resources::Load<Font>("Font/" + std::string(style.m_strFontName))) << style.m_strFontName;
    }
    EXPECT_EQ(MakeLabel("ไทย", R"("style": "SHORT_CUT_UI")")->ShownText(), "ไทย");
}

} // namespace
