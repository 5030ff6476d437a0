/*
 * Checks helpers that accept many kinds of argument: callbacks and signals, pointers and
 * references, and different map types. Two tests change a thing while it is in use: a callback
 * clears itself, and loops add to or erase from their own collection. Recorded numbers and log
 * lines show not just that a call happened but how often and in which order.
 */
#include "ground/core/util/CustomUtils.h"

#include "engine/Log.h"
#include "engine/Signal.h"

#include <gmock/gmock.h>

namespace {

using namespace CustomUtils;
using testing::ElementsAre;

TEST(CustomUtilsTest, ExecuteSkipsEmptyCallbacks) {
    std::function<void(int, float)> callback;
    Execute(callback, 1, 2.f);
    float sum = 0;
    callback = [&](int a, float b) { sum = a + b; };
    Execute(callback, 1, 2.5f);
    EXPECT_EQ(sum, 3.5f);
    Signal<int> event;
    Execute(event, 1);
    event.Add(nullptr, [&](int a) { sum = a; });
    Execute(event, 7);
    EXPECT_EQ(sum, 7);
    Execute(std::function<void()>());
    EXPECT_THROW(Execute([] { throw KeyError("x"); }), KeyError);
}

TEST(CustomUtilsTest, CallbackCanReplaceItself) {
    std::function<void()> callback;
    std::string seen;
    callback = [&, text = std::string(100, 'x')] {
        // Clearing the variable destroys the function it holds, captured text included. Execute
        // has to run something that outlives this, or the next line would read a destroyed string;
        // 100 characters keep the text out of the string's own small buffer.
        callback = nullptr;
        seen = text;
    };
    Execute(callback);
    EXPECT_EQ(seen, std::string(100, 'x'));
    EXPECT_FALSE(callback);
}

// Writes its number to a shared list on disposal, so the list shows order and repeats; that list
// must outlive the object.
struct Disposable {
    std::vector<int>* order;
    int number;
    void Dispose() const { order->push_back(number); }
};

TEST(CustomUtilsTest, DisposesNonNullObjectsInOrder) {
    std::vector<int> order;
    const Disposable first{&order, 1}, second{&order, 2};
    std::vector<const Disposable*> list = {&first, nullptr, &second};
    DisposeNullChk(first);
    DisposeNullChk(list[1]);
    DisposeAllClear(list);
    EXPECT_THAT(order, ElementsAre(1, 1, 2));
    EXPECT_TRUE(list.empty());
}

TEST(CustomUtilsTest, WalksWhileTheCollectionChanges) {
    std::vector<int> list = {1, 2}, seen;
    for (const int number : Iter(list)) {
        // Adding can move the elements, which would leave a plain range loop with dangling
        // iterators; this walk goes on and still reaches 3.
        if (number == 1) list.push_back(3);
        seen.push_back(number);
    }
    EXPECT_THAT(seen, ElementsAre(1, 2, 3));
    std::map<int, int> map = {{1, 10}, {2, 20}};
    for (const auto& [key, value] : Iter(map)) map.erase(key);
    EXPECT_TRUE(map.empty());
}

TEST(CustomUtilsTest, Collections) {
    const std::vector<int> seven = {1, 2, 3, 4, 5, 6, 7};
    EXPECT_THAT(splitList(seven, 3), ElementsAre(ElementsAre(1, 2, 3), ElementsAre(4, 5, 6), ElementsAre(7)));
    // A piece size of 0 acts like 1.
    EXPECT_EQ(splitList(seven, 0).size(), 7u);
    EXPECT_TRUE(splitList(std::vector<int>(), 3).empty());

    EXPECT_FALSE(IsNull(std::pair(1, 0)));
    EXPECT_TRUE(IsNull(std::pair<int, std::shared_ptr<int>>()));
    EXPECT_TRUE(IsNullOrEmpty(std::shared_ptr<std::vector<int>>()) && IsNullOrEmpty(std::string()));

    const std::map<int, int> one = {{1, 1}, {2, 2}};
    EXPECT_TRUE(DicEquals(one, std::unordered_map<int, int>{{2, 2}, {1, 1}}));
    EXPECT_FALSE(DicEquals(one, std::map<int, int>{{1, 1}, {2, 3}}));
    EXPECT_TRUE(IsNotKeyOrNull(std::map<int, const int*>{{1, nullptr}}, 1));
    EXPECT_FALSE(IsNotKeyOrNull(one, 1));

    std::map<int, int> target = {{3, 0}};
    EXPECT_THROW(AddRange(target, std::map<int, int>{{1, 1}, {3, 3}, {4, 4}}), KeyError);
    // Keys are added in order up to the duplicate: 1 stays, 3 keeps its old value and 4 isn't
    // reached.
    EXPECT_EQ(target, (std::map<int, int>{{1, 1}, {3, 0}}));
}

TEST(CustomUtilsTest, GetValueOrDefaultLogsAMissOnlyForAPlainDefault) {
    std::vector<std::string> lines;
    PlatformLog::SetReceiver([&](LogKind, std::string_view text) { lines.emplace_back(text); });
    const std::map<int, std::string> map = {{1, "one"}};
    // Throws when called, which proves that a default function isn't run if the key is found.
    const auto fail = []() -> std::string { throw std::logic_error("called"); };
    EXPECT_EQ(GetValueOrDefault(map, 1, fail), "one");
    EXPECT_EQ(GetValueOrDefault(map, 2, [] { return std::string("made"); }), "made");
    EXPECT_TRUE(lines.empty());
    EXPECT_EQ(GetValueOrDefault(map, 2, "none"), "none");
    PlatformLog::SetReceiver(nullptr);
    EXPECT_THAT(lines, ElementsAre("The given key was not present in the dictionary. (2)"));
}

} // namespace
