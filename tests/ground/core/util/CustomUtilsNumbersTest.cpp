/*
 * Fixes the results of the number helpers where rounding, swapped limits or an empty curve could
 * go either way. The random checks are repeated so that the share of hits can be judged, and the
 * matrix parts are read back from matrices built in the test.
 */
#include "ground/core/util/CustomUtilsNumbers.h"

#include "engine/AnimationCurve.h"

#include <gtest/gtest.h>

namespace {

using namespace CustomUtils;

TEST(CustomUtilsNumbersTest, RoundsTowardsZeroAfterAddingAHalf) {
    // The half is added first and the fraction then cut: -1.6 + 0.5 = -1.1 gives -1, and -1.2 +
    // 0.5 = -0.7 gives 0.
    const std::pair<float, int> rounded[] = {{2.5f, 3}, {-1.2f, 0}, {-1.6f, -1}, {-0.5f, 0}, {0.49f, 0}};
    for (const auto& [value, expected] : rounded) EXPECT_EQ(CustomUtils::RoundToInt(value), expected) << value;
    const std::pair<float, int> even[] = {{2.6f, 4}, {2, 2}, {-3, -2}, {-3.6f, -3}};
    for (const auto& [value, expected] : even) EXPECT_EQ(GetCloseEvenInteger(value), expected) << value;
    // With the limits swapped, the lower one is tested first: 5 is below 10 and becomes 10, while
    // 15 isn't and is cut to 1.
    EXPECT_EQ(Clamp(5, 10, 1), 10);
    EXPECT_EQ(Clamp(15, 10, 1), 1);
}

TEST(CustomUtilsNumbersTest, ChancesOfZeroAndOneHundredPercent) {
    int hits = 0;
    for (int i = 0; i < 2000; i++) {
        EXPECT_TRUE(IsPercentRangeCheck(100) && IsPermilliRangeCheck(1000));
        EXPECT_FALSE(IsPercentRangeCheck(0) || IsPermilliRangeCheck(0));
        hits += IsPercentRangeCheck(50);
    }
    // The standard deviation for 2000 even chances is about 22, so a margin of 200 is practically
    // never exceeded by luck.
    EXPECT_NEAR(hits, 1000, 200);
}

TEST(CustomUtilsNumbersTest, Curves) {
    AnimationCurve curve;
    EXPECT_EQ(GetLength(curve), -1);
    curve.keys = {{0, 1, 0, 0}, {0.25f, 2, 0, 0}, {0.4f, 0, 0, 0}};
    EXPECT_EQ(GetLength(curve), 0.4f);
    EXPECT_EQ(curve.Evaluate(-1), 1);
    EXPECT_FLOAT_EQ(curve.Evaluate(0.125f), 1.5f);
    EXPECT_EQ(curve.Evaluate(0.25f), 2);
    EXPECT_EQ(curve.Evaluate(9), 0);
    // Both slopes equal that of the line, 2, so the curve between the keys is straight: 0.3 gives
    // 0.6.
    AnimationCurve line{{{0, 0, 2, 2}, {1, 2, 2, 2}}};
    EXPECT_FLOAT_EQ(line.Evaluate(0.3f), 0.6f);
}

TEST(CustomUtilsNumbersTest, SplitsAMatrixIntoPositionRotationAndScale) {
    const Quaternion rotation = Quaternion::AngleAxis(30, {0, 0, 1});
    const Matrix4 turned = Matrix4::Placement({1, 2, 3}, rotation, {1, 1, 1});
    EXPECT_EQ(GetPosition(turned), (Vector3{1, 2, 3}));
    EXPECT_NEAR(GetRotation(turned).z, rotation.z, 1e-6);
    EXPECT_NEAR(GetRotation(turned).w, rotation.w, 1e-6);
    EXPECT_EQ(GetRotation(Matrix4()), Quaternion());
    const Vector3 scale = ExtractScaleFromMatrix(Matrix4::Placement({}, rotation, {2, 3, 4}));
    EXPECT_NEAR(scale.x, 2, 1e-5);
    EXPECT_NEAR(scale.y, 3, 1e-5);
    EXPECT_NEAR(scale.z, 4, 1e-5);
    EXPECT_NEAR(Tangent(45), 1, 1e-6);
}

} // namespace
