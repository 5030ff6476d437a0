/*
 * Tests two object pools and a pager that asks for pages on demand. The template pool hands out
 * rows made from an original, while the array pool makes objects in batches through a callback.
 * The pager tests play both sides: Ask notes the requested page and hands out a subject, and the
 * test answers later through that subject, with a held clock so that waiting times are exact.
 */
#include "engine/Clock.h"
#include "ground/core/util/ArrayObjectPool.h"
#include "ground/core/util/Pager.h"
#include "ground/core/util/TemplateObjectPool.h"
#include "tests/support/ground/LoggedErrors.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct ListRow : Component {};

TEST(TemplateObjectPoolTest, FreeRowsAreReusedOldestFirstAndDestroyedOnesSkipped) {
    Engine engine;
    TemplateObjectPool<ListRow> pool;
    EXPECT_THROW(pool.Instantiate(), AbsentError);
    const auto original = SceneObject::Create("row")->Add<ListRow>();
    original->Object().SetActive(false);
    pool.SetTargetObject(original);
    const auto a = pool.Instantiate(), b = pool.Instantiate(), c = pool.Instantiate();
    EXPECT_TRUE(a->ActiveAndEnabled());
    // The order of return decides reuse: c, then b, as a is destroyed while waiting and skipped.
    // With no free row left, a new one is made.
    for (const auto& row : {c, a, b}) pool.Destroy(row);
    EXPECT_FALSE(c->Object().ActiveSelf());
    DestroyNow(&a->Object());

    EXPECT_EQ(pool.Instantiate(), c);
    EXPECT_EQ(pool.Instantiate(), b);
    EXPECT_TRUE(b->ActiveAndEnabled());
    EXPECT_THAT(pool.Instantiate(), testing::Not(testing::AnyOf(original, b, c, nullptr)));
}

TEST(ArrayObjectPoolTest, GrowsInLargeStepsAndReturnsEachObjectOnce) {
    int made = 0;
    std::vector<int> reset;
    ArrayObjectPool<int> pool;
    pool.CreateObject = [&] { return ++made; };
    pool.RecycleObject = [&](int item) { reset.push_back(item); };
    const auto free = [&] { return pool.end() - pool.begin(); };

    // The first batch makes 1 to 32 and requests take from the end: 32, then 29 to 31, then 28.
    // The 22 after that leave 1 to 5.
    EXPECT_EQ(pool.Request(), 32);
    EXPECT_THAT(pool.RequestAmount(3), ElementsAre(29, 30, 31));
    EXPECT_EQ(pool.Request(), 28);
    pool.RequestAmount(22);
    pool.ForceAllocate();
    EXPECT_EQ(free(), 5 + 224);
    EXPECT_EQ(pool.Request(), 5); // the oldest free object first

    pool.Recycle(std::vector{31, 32});
    EXPECT_THAT(reset, ElementsAre(31, 32));
    EXPECT_EQ(pool.Request(), 32);
    pool.Clear();
    pool.Request();
    EXPECT_EQ(free(), 511);
    pool.Release();
    EXPECT_EQ(pool.RequestAmount(40).size(), 40u);
    EXPECT_EQ(free(), 256 - 40);
}

class PagerTest : public testing::Test {
protected:
    PagerTest() { Clock::Hold(); }
    Observable<Page<int>> Ask(int page) {
        asked.push_back(page);
        return answers.emplace_back();
    }

    Engine engine;
    std::vector<int> asked;
    // A deque, because adding a subject at the end leaves the earlier ones in place.
    std::deque<Subject<Page<int>>> answers;
    // Declared last and so destroyed first, before the members its function uses.
    std::unique_ptr<Pager<int>> pager = std::make_unique<Pager<int>>(2, [this](int page) { return Ask(page); });
};

TEST_F(PagerTest, PagesArriveOneByOneUntilTheLast) {
    std::string seen;
    pager->OnPageRefreshed().Subscribe(
        nullptr, [&](const auto& pages) { seen += std::to_string(pages.size()); }, {}, [&] { seen += " end"; });
    pager->RequestNextPage();
    // True announces a further page; the false below ends the pager, and no later request is sent.
    answers[0].Next({true, {1, 2}});
    Clock::Advance(1.9);
    pager->RequestNextPage(); // too soon after the last request
    EXPECT_THAT(asked, ElementsAre(0));
    Clock::Advance(0.2);
    pager->RequestNextPage();
    answers[1].Next({false, {3}});
    Clock::Advance(5);
    pager->RequestNextPage();
    EXPECT_THAT(asked, ElementsAre(0, 1));
    EXPECT_THAT(pager->Pages(), ElementsAre(ElementsAre(1, 2), ElementsAre(3)));
    EXPECT_EQ(seen, "12 end");
}

TEST_F(PagerTest, SlowPageIsntRequestedTwiceButAFailedOneIs) {
    ExpectError("nobody took a failure");
    pager->RequestNextPage();
    Clock::Advance(60);
    pager->RequestNextPage();
    EXPECT_THAT(asked, ElementsAre(0));
    answers[0].Fail(TimeOutError("no answer"));
    // A failure frees the pager to ask again for the page it still lacks, here page 0.
    pager->RequestNextPage();
    EXPECT_THAT(asked, ElementsAre(0, 0));
}

TEST_F(PagerTest, PagerCanBeDestroyedDuringItsCallback) {
    // The pager goes away in the middle of its own notification, so it must not touch its members
    // afterwards.
    pager->OnPageRefreshed().Subscribe(nullptr, [&] { pager.reset(); });
    pager->RequestNextPage();
    answers[0].Next({false, {1}});
    EXPECT_FALSE(pager);
}

} // namespace
