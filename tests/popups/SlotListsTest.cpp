#include "data/tables/items/ItemDataManager.h"
#include "data/user/items/UserItemData.h"
#include "tests/Player.h"
#include "ui/framework/manager/OrvaneUIManager.h"
#include "ui/framework/manager/UIControlType.h"
#include "ui/widgets/effects/LineManager.h"
#include "ui/widgets/lists/CommonSlotListView.h"
#include "ui/widgets/lists/DetailItemListUIView.h"
#include "ui/widgets/lists/SlotListUI.h"
#include "ui/widgets/popups/CommonResultPopup.h"

// Of the address sanitizer, which all tests run with.
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*onMalloc)(const volatile void*, size_t),
                                                         void (*onFree)(const volatile void*));

namespace {

struct Numbered : ISlotShowableData {
    explicit Numbered(int number) : number(number) {}
    TextStyle GetCenterTextStyle() const override { return {"#" + std::to_string(number)}; }
    int number;
};

class SlotListsTest : public Playing<SampleWorld> {
protected:
    SlotListsTest() { OrvaneUIManager::Instance()->g_bCanLoad = true; }
    template <class T>
    Ref<T> InPopup(const std::string& child) {
        const Json json = Json::Parse(R"({"like": "Kit/Popup", "$title": 260101, "OrvaneUIPopup": {},
                                          "children": {"Part": )" + child + "}}");
        const auto window = Instantiate(Ref(BuildTemplate(json, "Sample")))->Get<OrvaneUIControl>();
        window->UIType = UIControlType::WINDOW_ITEM;
        window->Init(nullptr, true);
        return window->Object().GetInChildren<T>();
    }
    static std::vector<CommonSlot::Showable> Numbers(int count) {
        std::vector<CommonSlot::Showable> list;
        for (int i = 0; i < count; ++i) list.push_back(std::make_shared<Numbered>(i));
        return list;
    }
    static int NumberOf(const CommonSlot::Showable& data) { return static_cast<Numbered&>(*data).number; }
    static CommonSlot::Item Sword(uint8_t grinding) {
        const auto item = std::make_shared<UserItemData>(ItemDataManager::Instance()->GetItemData(1004));
        item->m_nGrindingCount = grinding;
        return item;
    }
    static Ref<OrvaneUIControl> Grind(CommonSlot::Item after, bool success) {
        return OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_CommonResult>(
            E_COMMON_RESULT_TYPE::Item_Grinding, CommonSlotData(Sword(2)), CommonSlotData(after), success, true));
    }
};

TEST_F(SlotListsTest, ATabbedListReportsAndLeavesChangesToItsOwner) {
    const auto list = InPopup<SlotListUI>(R"({"like": "Kit/SlotList"})");
    std::vector<int> heard;
    list->onChangeTab = [&](int tab) { heard.push_back(tab); };
    list->onClickSlot = [&](auto data) { heard.push_back(NumberOf(data)); };
    list->onEmptyList = [&] { heard.push_back(-1); };
    list->SetTabViews({"Arms", "Armour", "Other"});
    list->SetEmptyNotificationSetting(true, "Nothing here", true, "Shop");
    list->SetShowingSlots(Numbers(12), 20);
    EXPECT_EQ(list->SlotList().size(), 20u);
    Tap("Tab3");
    Tap(list->SlotList()[7]);
    Picture("slot-list");
    list->SetShowingSlots({}, 20);
    EXPECT_TRUE(list->SlotList().empty());
    WaitFor("Nothing here");
    EXPECT_THAT(heard, testing::ElementsAre(0, 2, 7, -1));
}

TEST_F(SlotListsTest, QuietWindowsRebuildNoTextAndAllocateNothing) {
    static thread_local int allocations = 0;
    ASSERT_TRUE(__sanitizer_install_malloc_and_free_hooks([](const volatile void*, size_t) { allocations++; },
                                                          [](const volatile void*) {}));
    InPopup<SlotListUI>(R"({"like": "Kit/SlotList"})")->SetShowingSlots(Numbers(28), 30);
    Grind(Sword(3), true);
    Wait(1);
    const int rebuilds = CustomTextMesh::RebuildCount();
    allocations = 0;
    for (int frame = 0; frame < 20; frame++) Frame(0.02);
    EXPECT_EQ(allocations, 0);
    EXPECT_EQ(CustomTextMesh::RebuildCount(), rebuilds);
}

TEST_F(SlotListsTest, ARingOfSlotsShowsAListOfAnyLength) {
    const auto ring = InPopup<CommonSlotListViewObject>(R"({"like": "Kit/SlotRing", "Cell": {"size": [525, 300]}})");
    ring->Init(70, 40, CommonSlotListView::FillingType::None, Axes::YAxis);
    ring->SetData(Numbers(1003));
    const auto scroll = ring->Object().Get<Kit2dUIScrollableArea>();
    for (const auto& [value, text] : {std::pair{1.f, "#1002"}, {0.5f, "#500"}, {0.f, "#14"}}) {
        scroll->SetValue(value);
        WaitFor(text);
    }
    EXPECT_EQ(ring->Object().GetAllInChildren<CommonSlot>(true).size(), 20u);
}

TEST_F(SlotListsTest, AGrindingResultTellsOfTheTicketOnlyWhenItMattered) {
    for (const auto& [count, success, note] : {std::tuple{3, true, true}, {2, false, false}, {1, false, true}}) {
        Grind(Sword(count), success);
        WaitFor("2x → " + std::to_string(count) + "x");
        EXPECT_EQ(Sees("protection ticket"), note);
        EXPECT_TRUE(CommonResultPopup::IsUIShowing());
        if (success) Picture("result");
        Tap("YesButton");
        EXPECT_FALSE(CommonResultPopup::IsUIShowing());
    }
}

TEST_F(SlotListsTest, ADestroyedItemTremblesAndBursts) {
    const auto item = Sword(2);
    item->m_bRemoved = true;
    const auto popup = Grind(item, false);
    Wait(0.8);
    EXPECT_EQ(popup->Object().GetAllInChildren<CommonSlot>().size(), 1u);
    Wait(0.5);
    EXPECT_EQ(popup->Object().GetAllInChildren<CommonSlot>().size(), 4u);
    Back();
}

TEST_F(SlotListsTest, ALineIsAsLongAsItsEndsAreApartAndIsUsedAgain) {
    const auto draw = [](E_LINE_OPTION option) {
        return LineManager::Instance()->DrawLine(E_LINE_TYPE::E_LINE_GOLD, {}, {8, 0, 0}, nullptr, option, 10);
    };
    const auto line = draw(E_LINE_OPTION::E_LINE_OPTION_NONE).at(0);
    EXPECT_EQ(line->spriteSliced->Dimensions(), (Vector2{60, 10}));
    LineManager::Instance()->DestroyLine(line);
    const auto arrows = draw(E_LINE_OPTION::E_LINE_OPTION_ARROW_ONLY);
    ASSERT_EQ(arrows.size(), 3u);
    EXPECT_EQ(arrows[0], line);
    EXPECT_NEAR(arrows[2]->Object().LocalPosition().x, 4, 0.01);
}

}
