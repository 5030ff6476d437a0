/*
 * Drives moving and timed texts with explicit frame lengths and checks positions, alpha and
 * visibility at chosen moments. The marquee test follows two copies of a text that take turns as
 * the main one. The AnimatedText tests first check the computed schedule alone, then play the same
 * two rows through an AnimatedTextShower. Since each step builds on the time already passed,
 * changing one frame length shifts the expectations after it.
 */
#include "engine/draw/ClipRect.h"
#include "ground/ui/widgets/effects/AnimatedTextShower.h"
#include "ground/ui/widgets/text/CommonMarqueeText.h"
#include "ground/ui/widgets/text/StyleView.h"
#include "tests/ground/ui/text/TextTest.h"

namespace {

using MovingTextsTest = TextTest;

constexpr auto half = E_COMMONM_MARQUEE_SPACE_TYPE::HALF_BLOCK;

TEST_F(MovingTextsTest, MarqueeRunsEndlesslyWithoutRebuilding) {
    OpenScreen(854, 480);
    const auto marquee = Make(R"({"like": "Kit/Marquee"})")->Get<CommonMarqueeText>();
    const auto first = marquee->m_textMain, second = marquee->m_textTail;
    const auto x = [](const Ref<CommonTextLayout>& copy) { return copy->Object().LocalPosition().x; };
    marquee->Init("Short", half);
    marquee->PlayAuto(50, 0);
    Frame(0.1);
    // A text that fits stays at its start position of 1, and the second copy is hidden.
    EXPECT_EQ(x(first), 1);
    EXPECT_FALSE(second->Object().ActiveSelf());

    marquee->Init("The wedding dress of the seven meadows", half);
    const float width = first->g_TextMesh->GetTextMeshWidth();
    marquee->PlayAuto(50, 1);
    Frame(0.9);
    EXPECT_EQ(x(first), 1);
    // Counted after the long text has been laid out, so the later comparison covers scrolling and
    // the swap of the copies alone.
    const int rebuilds = CustomTextMesh::RebuildCount();
    for (int frame = 0; frame < 10; frame++) Frame(0.2);
    EXPECT_LT(x(first), -5);

    const Picture shot = Save("text_marquee");
    // The start values are deliberately reversed: if nothing was drawn, left stays at the picture
    // width and right at 0, and both checks fail. Otherwise they bound the visible strip, about 3
    // to 147 pixels right of the screen centre at 427.
    int left = shot.width, right = 0;
    for (int y = 230; y < 250; y++)
        for (int at = 0; at < shot.width; at++)
            if (shot.At(at, y) != shot.At(0, 0)) {
                left = std::min(left, at);
                right = std::max(right, at);
            }
    EXPECT_NEAR(left, 427 + 3, 4);
    EXPECT_NEAR(right, 427 + 147, 4);

    for (int frame = 0; frame < 100 && marquee->TextMain() == first; frame++) Frame(0.02);
    EXPECT_EQ(marquee->TextMain(), second);
    // After the swap the first copy waits behind the second, one text width plus the gap away;
    // HALF_BLOCK makes the gap half a width plus 1.
    EXPECT_NEAR(x(first) - x(second), 1.5f * width + 1, 1e-3);
    EXPECT_EQ(CustomTextMesh::RebuildCount(), rebuilds);

    marquee->Stop();
    const float stopped = x(second);
    Frame(0.02);
    EXPECT_EQ(x(second), stopped);
    marquee->Replay();
    // No frame passes here, so Replay itself moves the text one unit to the left.
    EXPECT_NEAR(x(second), stopped - 1, 1e-4);
}

AnimatedText TwoRows(int style) {
    const AnimatedText::Style piece{
        .appearingTime = 0.2f, .disappearingTime = 0.2f, .appearingStyle = style, .timeIntervalToAppear = 0.1f};
    AnimatedText text;
    text.Add(piece, "AB");
    text.AddNewLine();
    text.Add(piece, "C", 0.3f);
    text.SetTimeIntervalToDisappear(0.1f);
    return text;
}

TEST(AnimatedTextTiming, PieceIsTimedFromTheLastCharacterBeforeIt) {
    AnimatedText text = TwoRows(AnimatedText::None);
    const auto characters = text.GetTextAnimDatas();
    ASSERT_EQ(characters.size(), 3u);
    // B appears at 0.1, one interval after A, and C follows B by its own delay of 0.3, which gives
    // 0.4. The row break adds no time.
    EXPECT_FLOAT_EQ(characters[2].timeToAppear, 0.4f);
    EXPECT_FLOAT_EQ(characters[2].timeOffsetToDisappear, 0.2f);
    EXPECT_EQ(characters[2].line, 1);
    // Appearing takes 0.6 seconds and disappearing counts as 0.3, so 0.8 is too short and is
    // refused without changing the total. A total of 2 leaves 1.1 for showing.
    EXPECT_FALSE(text.SetTotalTime(0.8f));
    EXPECT_EQ(text.TotalTime(), AnimatedText::Never);
    EXPECT_TRUE(text.SetTotalTime(2));
    EXPECT_NEAR(text.ShowingTime(), 2 - 0.6 - 0.3, 1e-5);
}

TEST_F(MovingTextsTest, CharactersAppearAndDisappearOneByOne) {
    const auto shower = Make(R"({"AnimatedTextShower": {"lineInterval": 30, "appearStartPos": [0, 15]},
        "children": {"textTemalate": {"Label": {}}}})")->Get<AnimatedTextShower>();
    const auto shown = [&] { return shower->Object().GetAllInChildren<CustomTextMesh>(); };
    Frame();
    shower->Appear(TwoRows(AnimatedText::Move | AnimatedText::AlphaFading | AnimatedText::Scailing));
    EXPECT_FLOAT_EQ(shower->Height, 8);
    EXPECT_TRUE(shown().empty());

    Frame(0.05);
    ASSERT_EQ(shown().size(), 1u);
    const auto a = shown()[0];
    // A is 0.05 into its 0.2 seconds, a quarter of the way. The rows are 4 units apart for a
    // lineInterval of 30, so the start offset of 15 is 2 units, of which three quarters, 1.5,
    // remain.
    EXPECT_NEAR(a->Geometry().colors[0].a, 0.25, 1e-3);
    EXPECT_NEAR(a->Object().LocalScale().x, 0.25, 1e-3);
    EXPECT_NEAR(a->Object().LocalPosition().y, 2 + 1.5, 1e-3);

    for (int frame = 0; frame < 20; frame++) Frame(0.1);
    ASSERT_EQ(shown().size(), 3u);
    // A begins at the left edge of the centred block, while C is alone in its row and therefore
    // sits in the middle.
    EXPECT_NEAR(a->Object().LocalPosition().x, (a->m_fcurWidth - shower->Width) / 2, 1e-3);
    EXPECT_NEAR((shown()[2]->Object().LocalPosition() - Vector3{0, -2, 0}).Length(), 0, 1e-3);

    shower->Disappear();
    Frame(0.1);
    EXPECT_NEAR(a->Object().LocalPosition().y, 2 - 1, 1e-3);
    Frame(0.15);
    // At 0.25 seconds A is done, as it needed 0.2, but B started 0.1 later and ends at 0.3. C ends
    // at 0.4, before the next check at 0.45.
    EXPECT_EQ(shown().size(), 2u);
    Frame(0.2);
    EXPECT_TRUE(shown().empty());

    // The same text objects are reused, and a line with a display time disappears automatically.
    AnimatedText again = TwoRows(AnimatedText::None);
    again.SetShowingTime(0.2f);
    shower->Appear(again);
    Frame(0.05);
    EXPECT_EQ(a->Geometry().colors[0].a, 1);
    // One template and three characters: a fourth text object would mean that the earlier ones
    // were not reused.
    EXPECT_EQ(shower->Object().ChildCount(), 4);
    for (int frame = 0; frame < 13; frame++) Frame(0.1);
    EXPECT_TRUE(shown().empty());
}

TEST_F(MovingTextsTest, StyleViewShowsOneStyle) {
    const auto view =
        Make(R"({"StyleView": {"m_StyleList": ["A", null, "C"]}, "children": {"A": {}, "C": {}}})")->Get<StyleView>();
    const auto shown = [&] {
        // Entry 1 is null in the list, so only entries 0 and 2 can be read here.
        return std::string(view->m_StyleList[0]->ActiveSelf() ? "A" : "") +
               (view->m_StyleList[2]->ActiveSelf() ? "C" : "");
    };
    view->Init();
    EXPECT_EQ(shown(), "A");
    view->ChangeStyle(2);
    // There is no entry 3, so the current style stays, even when forced.
    view->ChangeStyle(3, true);
    EXPECT_EQ(shown(), "C");
    view->m_StyleList[2]->SetActive(false);
    // Style 2 is already current, so this call does nothing and the object hidden by hand stays
    // hidden; the forced call below applies it again.
    view->ChangeStyle(2);
    EXPECT_EQ(shown(), "");
    view->ChangeStyle(2, true);
    EXPECT_EQ(shown(), "C");
    view->ChangeStyle(true);
    EXPECT_EQ(shown(), "");
}

} // namespace
