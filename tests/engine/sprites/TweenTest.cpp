/*
 * Checks single tweens and sequences by letting time pass and comparing the object's position and
 * the callbacks that ran. Most of them move one object linearly, so the expected place follows
 * directly from the time. The callbacks add their mark to one string, which shows their order as
 * well as their number. Tweens belong to an object's life and must end with it.
 */
#include "engine/Tween.h"
#include "tests/engine/sprites/SpriteStage.h"

namespace {

struct TweenTest : SpriteStage {
    Ref<SceneObject> object = SceneObject::Create("object");
    std::string calls;

    float X() const { return object->LocalPosition().x; }
    Tween To(float x, float seconds) { return Tweens::MoveX(object, x, seconds).SetEase(Ease::Linear); }
    auto Call(char mark) {
        return [this, mark] { calls += mark; };
    }
    /// Moves to 10 in a second, calls a, pauses for half a second, moves to 30 in a second, calls b.
    Tween TwoMoves() {
        return Tweens::Sequence(object.Life())
            .Append(To(10, 1)).AppendCallback(Call('a')).AppendInterval(0.5f).Append(To(30, 1)).OnComplete(Call('b'));
    }
};

} // namespace

TEST_F(TweenTest, EasesFollowTheirCurves) {
    using enum Ease;
    // OutCirc at 0.4 is sqrt(1 - 0.6 * 0.6) = 0.8. OutBack goes past its goal, and OutBounce first
    // touches it at 1 / 2.75.
    const std::tuple<Ease, float, float> cases[] = {
        {InQuad, 0.5f, 0.25f},    {OutQuad, 0.5f, 0.75f},    {InOutCubic, 0.25f, 0.0625f}, {OutCirc, 0.4f, 0.8f},
        {InOutSine, 0.75f, 0.854f}, {OutBack, 0.58f, 1.1f},  {OutBounce, 1 / 2.75f, 1},    {OutElastic, 1, 1},
    };
    for (const auto& [ease, t, way] : cases) EXPECT_NEAR(Eased(ease, t), way, 0.001f) << static_cast<int>(ease);
}

TEST_F(TweenTest, InASequenceEachStartsFromWhereTheLastEnded) {
    // Join runs beside the step appended last, the move to 30, which starts at 1.5 seconds. Half a
    // second into it, x is 20 and y is 4.
    const Tween moves = TwoMoves().Join(Tweens::MoveY(object, 8, 1).SetEase(Ease::Linear));
    Pass(0.5f);
    EXPECT_NEAR(X(), 5, 0.001f);
    EXPECT_EQ(calls, "");
    Pass(1.5f);
    EXPECT_NEAR(X(), 20, 0.001f);
    EXPECT_NEAR(object->LocalPosition().y, 4, 0.001f);
    Pass(0.5f);
    EXPECT_EQ(X(), 30);
    EXPECT_EQ(calls, "ab");
    EXPECT_FALSE(moves.IsActive());
}

TEST_F(TweenTest, SequenceCanBeStoppedInThreeWays) {
    // Kill stays where it is, JumpToEnd goes to the end silently, and Complete also runs the
    // callbacks passed on the way. The string isn't cleared between cases, so the one that fills
    // it must stay last.
    const std::tuple<void (Tween::*)() const, float, std::string> cases[] = {
        {&Tween::Kill, 5, ""}, {&Tween::JumpToEnd, 30, ""}, {&Tween::Complete, 30, "ab"}};
    for (const auto& [end, x, called] : cases) {
        object->SetLocalPosition({});
        const Tween moves = TwoMoves();
        Pass(0.5f);
        (moves.*end)();
        // The sequence is already over; calling this again must not repeat its callbacks.
        moves.Complete();
        Pass(3);
        EXPECT_NEAR(X(), x, 0.001f);
        EXPECT_EQ(calls, called);
    }
}

TEST_F(TweenTest, LoopsRestartReverseOrContinue) {
    for (const auto& [type, x] :
         {std::pair{LoopType::Restart, 2.5f}, {LoopType::Yoyo, 7.5f}, {LoopType::Incremental, 12.5f}}) {
        object->SetLocalPosition({});
        const Tween move = To(10, 1).SetDelay(0.5f).SetLoops(Tween::Endless, type);
        // After the delay of 0.5, this is a quarter into the second round: 2.5 from the start, 7.5
        // on the way back, or 10 + 2.5.
        Pass(1.75f);
        EXPECT_NEAR(X(), x, 0.001f);
        move.Kill();
    }
    object->SetLocalPosition({});
    TwoMoves().SetLoops(2);
    // A round takes 2.5 seconds, so the second has run for 0.5 and starts from 0 again. Callbacks
    // inside repeat with each round, while OnComplete waits for the last.
    Pass(3);
    EXPECT_NEAR(X(), 5, 0.001f);
    Pass(3);
    EXPECT_EQ(calls, "aab");
}

TEST_F(TweenTest, TweenEndsWithItsOwnerEvenDuringACallback) {
    // The first callback destroys the owner, so the next step must not run even though it is due
    // in the same frame.
    Tweens::Sequence(object.Life())
        .AppendCallback([&] { DestroyNow(object); }).AppendCallback(Call('a')).Append(To(1, 1)).OnComplete(Call('b'));
    const auto sprite = NewSprite("white");
    Tweens::Fade(sprite, 0, 1).OnComplete(Call('c'));
    EXPECT_EQ(Tweens::Count(), 2);
    Pass(0.5f);
    // No ease is set, and the default is already three quarters of the way at half time.
    EXPECT_NEAR(sprite->Color().a, 0.25f, 0.001f);
    Destroy(sprite);
    Pass(1);
    EXPECT_EQ(calls, "");
    EXPECT_EQ(Tweens::Count(), 0);
}

TEST_F(TweenTest, OnlyUnscaledTweensRunWhilePaused) {
    Clock::SetScale(0);
    To(10, 1);
    Tweens::MoveY(object, 10, 1).SetUnscaled();
    Pass(1);
    EXPECT_EQ(object->LocalPosition(), (Vector3{0, 10, 0}));
}
