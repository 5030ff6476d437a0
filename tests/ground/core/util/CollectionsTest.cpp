/*
 * Pins down what the containers and the tuple do at their edges: missing and repeated keys,
 * indexes out of range, and changes made during a walk or around a current item. The circular list
 * tests share a fixture whose Fill stores 0, 1, 2 and so on, so an item's starting value equals
 * its index and shifts are easy to read.
 */
#include "ground/core/util/CircularList.h"
#include "ground/core/util/CustomDictionary.h"
#include "ground/core/util/ListUtil.h"
#include "ground/core/util/MDictionary.h"
#include "ground/core/util/Tuple.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

TEST(CustomDictionaryTest, WalksInTheOrderOfAdding) {
    CustomDictionary<int, std::string> map;
    for (int key : {3, 1, 2}) map.Add(key, std::to_string(key));
    EXPECT_THROW(map.Add(1, "again"), KeyError);
    map.Remove(map.KeyAt(1));
    map.Remove(9);
    EXPECT_EQ(map.Count(), 2);
    EXPECT_EQ(map.KeyAt(0), 3);
    EXPECT_EQ(map.KeyAt(1), 2);
    EXPECT_EQ(map.KeyAt(2), 0);
    EXPECT_EQ(map.ElementAt(-1), "");
    map[3] = "three";
    EXPECT_THROW(map[1], KeyError);
    std::vector<std::string> seen;
    // Key 2 is removed while its value is still ahead, so the walk has to notice the change and
    // end after the first value.
    for (const std::string& value : map.Values()) {
        seen.push_back(value);
        map.Remove(2);
    }
    EXPECT_THAT(seen, ElementsAre("three"));
}

struct CircularListTest : testing::Test {
    CircularList<int> list;
    void Fill(int count, int current) {
        for (int i = 0; i < count; i++) list.Add(i);
        list.SetCurrentIndex(current);
    }
};

TEST_F(CircularListTest, WrapsAround) {
    list.MoveNext();
    EXPECT_TRUE(list.ToArray().empty());
    Fill(5, 4);
    list.MoveNext();
    EXPECT_EQ(list.CurrentIndex(), 0);
    // From index 0, two steps back wrap to 3 in a list of five, and ToArray starts at that item.
    list.DecrementIndex(2);
    EXPECT_EQ(list.GetCurrent(), 3);
    EXPECT_THAT(list.ToArray(), ElementsAre(3, 4, 0, 1, 2));
}

TEST_F(CircularListTest, ChangesBeforeTheCurrentItemKeepItCurrent) {
    Fill(6, 2);
    // The item 2 moves from index 2 to 3, and the current index has to move with it.
    list.Insert(0, 9);
    EXPECT_EQ(list.GetCurrent(), 2);
    list.RemoveAt(0);
    list.Remove(1);
    EXPECT_EQ(list.GetCurrent(), 2);
    list.RemoveCurrent();
    EXPECT_EQ(list.GetCurrent(), 3);
    EXPECT_EQ(list.RemoveAll([](int item) { return item != 4; }), 3);
    EXPECT_EQ(list.GetCurrent(), 4);
    list.RemoveCurrent();
    EXPECT_EQ(list.CurrentIndex(), 0);
}

TEST_F(CircularListTest, RemoveRangeAcrossTheCurrentItem) {
    Fill(6, 3);
    // Index 3 lies inside the removed items 1 to 4, so the current index falls to 1, where 5 now
    // stands. The second call is cut off at the end of the list and leaves nothing at index 1,
    // hence 0.
    list.RemoveRange(1, 4);
    EXPECT_EQ(list.CurrentIndex(), 1);
    EXPECT_THAT(std::vector(list.begin(), list.end()), ElementsAre(0, 5));
    list.RemoveRange(1, 99);
    EXPECT_EQ(list.CurrentIndex(), 0);
}

TEST(MDictionaryTest, TwoAndThreeKeys) {
    MDictionary<int, std::string, int> two;
    two.Add(1, "b", 1);
    two.Add(1, "b", 2);
    EXPECT_EQ(two.Get(1, "b"), 2);
    EXPECT_THAT(two.Values(), ElementsAre(2));
    two.Remove(1, "b");
    EXPECT_FALSE(two.ContainsKey(1, "b"));
    // The first key stays known even after its last inner entry is gone.
    EXPECT_TRUE(two.contains(1));
    EXPECT_THROW(two.Get(1, "b"), OutOfRangeError);

    MDictionary<int, int, int, int> three;
    three.Add(1, 2, 3, 4);
    EXPECT_EQ(three.Get(1, 2, 3), 4);
    // An unknown first key gives the default value, while an unknown last key under known ones
    // throws.
    EXPECT_EQ(three.Get(9, 2, 3), 0);
    EXPECT_THROW(three.Get(1, 2, 9), OutOfRangeError);
}

TEST(ListUtilTest, SortedAddKeepsEqualElementsInOrder) {
    std::vector<std::pair<int, char>> list = {{1, 'a'}, {5, 'a'}, {9, 'a'}};
    ListUtil::SortedAdd(list, std::pair(5, 'b'), [](const auto& a, const auto& b) { return a.first < b.first; });
    ListUtil::SortedAdd(list, std::pair(10, 'b'));
    EXPECT_THAT(list, ElementsAre(std::pair(1, 'a'), std::pair(5, 'a'), std::pair(5, 'b'), std::pair(9, 'a'),
                                  std::pair(10, 'b')));
}

TEST(TupleTest, PrintsFlatAndComparesByIdentity) {
    const auto tuple = Tuple<>::Create(1, "a", std::shared_ptr<int>(), true, 2.5f, 6, 7, 8);
    EXPECT_EQ(tuple->ToString(), "(1, a, , True, 2.5, 6, 7, 8)");
    EXPECT_EQ(tuple->Size(), 8);
    EXPECT_EQ(tuple->Item2(), std::string("a"));
    EXPECT_EQ(Tuple<>::Create(5)->ToString(), "(5)");
    EXPECT_NE(Tuple<>::Create(5), Tuple<>::Create(5));
    // The product is taken before the exclusive or: pair(1, 2) is 33 ^ 2 = 35.
    const auto pair = [](int a, int b) { return a * 33 ^ b; };
    EXPECT_EQ(Tuple<>::CombineHashCodes({1, 2, 3, 4, 5, 6, 7}),
              pair(pair(pair(1, 2), pair(3, 4)), pair(pair(5, 6), 7)));
}

} // namespace
