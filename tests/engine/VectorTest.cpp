/*
 * Checks that rounding in a quaternion doesn't turn a z angle of 0 into nearly 360, while -0.1
 * still reads back as 359.9.
 */
#include "engine/Vector.h"

#include <gtest/gtest.h>

namespace {

TEST(VectorTest, AngleOfZeroDoesntReadBackAs360) {
    float largest = 0;
    for (float x = 0; x < 90; x += 7)
        for (float y = 0; y < 360; y += 11) largest = std::max(largest, Quaternion::Euler(x, y, 0).EulerAngles().z);
    EXPECT_LT(largest, 0.01f);
    EXPECT_NEAR(Quaternion::Euler(0, 0, -0.1f).EulerAngles().z, 359.9f, 0.001f);
}

} // namespace
