#include "engine/Numbers.h"

#include "engine/Errors.h"

#include <gtest/gtest.h>

namespace {

constexpr int Smallest = std::numeric_limits<int>::min();

TEST(NumbersTest, EveryFloatConvertsToAnInteger) {
    EXPECT_EQ(ToInt(-2.9f), -2);
    EXPECT_EQ(ToInt(NAN), Smallest);
    EXPECT_EQ(ToInt(3e9f), Smallest);
    EXPECT_EQ(ToInt(-INFINITY), Smallest);
    EXPECT_EQ(ToInt(2147483647.0), 2147483647);
    EXPECT_EQ(ToInt(2147483648.0), Smallest);
    EXPECT_EQ(ToInt<int64_t>(3e9), 3'000'000'000);
    EXPECT_EQ(ToInt<uint8_t>(300.0), 44);
    EXPECT_EQ(Round(2.5), 2);
    EXPECT_EQ(Round(0.12345, 4), 0.1234);
}

TEST(NumbersTest, ReadsNumbers) {
    EXPECT_EQ(Parse(" +12 "), 12);
    EXPECT_EQ(Parse<float>("-1.5e2"), -150.f);
    for (const char* text : {"", " ", "1a", "1.5", "--1", "+-1", "2147483648", "1 2"}) {
        int value = 7;
        EXPECT_FALSE(TryParse(text, value)) << text;
        EXPECT_EQ(value, 0);
    }
    EXPECT_THROW(Parse("x"), ArgumentError);
}

TEST(NumbersTest, RandomNumbersStayInRangeAndRepeatForASeed) {
    const auto draw = [] {
        Random::SetSeed(5);
        std::vector<int> numbers;
        for (int i = 0; i < 200; i++) numbers.push_back(Random::Range(-1, 2));
        return numbers;
    };
    const auto numbers = draw();
    EXPECT_EQ(numbers, draw());
    EXPECT_EQ(std::set(numbers.begin(), numbers.end()), (std::set{-1, 0, 1}));
    EXPECT_EQ(Random::Range(3, 3), 3);
    for (int i = 0; i < 100; i++) {
        const float value = Random::Range(-2.f, 3.f);
        EXPECT_TRUE(value >= -2 && value <= 3);
        const int wide = Random::Range(Smallest, std::numeric_limits<int>::max());
        EXPECT_LT(wide, std::numeric_limits<int>::max());
    }
}

} // namespace
