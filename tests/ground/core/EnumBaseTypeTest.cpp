/*
 * Checks key lookup in sets of constant objects declared by a row macro. The same three rows build
 * three types, so the results differ only by how each type searches: in row order, by hash, or by
 * hash with another key type. Two rows share key 3 on purpose, because equal keys are where the
 * searches disagree.
 */
#include "ground/core/EnumBaseType.h"

#include "engine/Log.h"

#include <gtest/gtest.h>

namespace {

#define FRUITS(ROW)              \
    ROW(Apple, 3, "Text", true)  \
    ROW(Pear, 1, "", false)      \
    ROW(Second, 3, "Same key", false)

struct Fruit : EnumBaseType<Fruit> {
    bool red;
    ENUM_ROWS(Fruit, FRUITS)
    using EnumBaseType::ContainsKey, EnumBaseType::GetBaseByKey, EnumBaseType::GetBaseValues;
};
DEFINE_ENUM(Fruit, FRUITS)

struct Hashed : EnumBaseTypeDic<Hashed> {
    bool red;
    ENUM_ROWS(Hashed, FRUITS)
    using EnumByHash::GetBaseByKey;
};
DEFINE_ENUM(Hashed, FRUITS)

struct Unique : EnumBaseTypeDic<Unique, uint8_t, std::string_view> {
    bool red;
    ENUM_ROWS(Unique, FRUITS)
    using EnumByHash::GetBaseByKey;
};
DEFINE_ENUM(Unique, FRUITS)

TEST(EnumBaseTypeTest, RowsKeepTheirOrderAndTheFirstOfEqualKeysIsFound) {
    EXPECT_EQ(Fruit::GetBaseByKey(3), Fruit::Apple);
    EXPECT_TRUE(Fruit::Apple->red);
    EXPECT_EQ(Fruit::GetBaseValues().size(), 3u);
    EXPECT_EQ(&Fruit::GetBaseValues()[1], Fruit::Pear);
    EXPECT_EQ(Fruit::Apple->ToString(), "3:Text");
    EXPECT_EQ(Fruit::Pear->ToString(), "1:");
}

TEST(EnumBaseTypeTest, EqualKeysInAHashedSet) {
    // The hashed search returns the last row of key 3, where the ordered search returns Apple.
    EXPECT_EQ(Hashed::GetBaseByKey(3), Hashed::Second);
    // Key 1 belongs to Pear alone, yet its lookup throws, since the set also holds key 3 twice.
    EXPECT_THROW(Unique::GetBaseByKey(1), KeyError);
}

TEST(EnumBaseTypeTest, MissingKeyIsLoggedOnceAndReturnsNull) {
    std::vector<std::string> lines;
    PlatformLog::SetReceiver([&](LogKind, std::string_view text) { lines.emplace_back(text); });
    EXPECT_EQ(Fruit::GetBaseByKey(9), nullptr);
    EXPECT_FALSE(Fruit::ContainsKey(9));
    // The receiver refers to the local vector, so it is removed before an assertion can leave the
    // test.
    PlatformLog::SetReceiver(nullptr);
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_EQ(lines[0], "Not find key: 9, Check the static field: (anonymous namespace)::Fruit");
}

} // namespace
