#include "engine/Rigidbody.h"
#include "engine/Scene.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/items/bag/CommonOptionText.h"
#include "features/items/improve/CommonResultPopup.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/OptionDataManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/OrvaneUIWidget.h"
#include "ground/ui/widgets/effects/LineManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "tests/support/ground/Player.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"
#include "user/slots/UserItemSlot.h"
#include "user/slots/lists/CommonSlotListView.h"
#include "user/slots/lists/CommonSlotPanel.h"
#include "user/slots/lists/DetailItemListUIView.h"
#include "user/slots/lists/SlotListUI.h"

// Provided by the address sanitizer, which all tests use.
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
    Ref<T> InPopup(const std::string& child, int width = 560) {
        const Json json = Json::Parse(R"({"like": "Kit/Popup", "$title": 260101, "OrvaneUIPopup": {},
            "$width": )" + std::to_string(width) + R"(, "children": {"Part": )" + child + "}}");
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

TEST_F(SlotListsTest, TabbedListReportsClicksAndLeavesChangesToItsOwner) {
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

TEST_F(SlotListsTest, RefilledListKeepsItsScrollPosition) {
    const auto list = InPopup<SlotListUI>(R"({"like": "Kit/SlotList"})");
    list->SetTabViews({"Arms"});
    std::vector<CommonSlot::Item> swords(60);
    std::ranges::generate(swords, [] { return Sword(0); });
    const auto fill = [&] {
        std::vector<CommonSlot::Showable> slots;
        for (const auto& sword : swords) slots.push_back(std::make_shared<UserItemSlot>(sword));
        list->SetShowingSlots(slots, 0, true);
    };
    fill();
    const auto area = list->Object().GetInChildren<Kit2dUIScrollableArea>();
    area->SetValue(0.5f);
    fill();
    EXPECT_NEAR(area->Value(), 0.5f, 1e-4);
    // A slot can be selected by other data for the same item.
    list->ChangeSelection(std::make_shared<UserItemSlot>(swords[31]), true);
    EXPECT_TRUE(list->SlotList()[31]->m_bSelect());
    list->ChangeSelection(std::make_shared<UserItemSlot>(Sword(0)), true);
    EXPECT_EQ(std::ranges::count_if(
                  list->SlotList(), &CommonSlot::m_bSelect, [](auto& each) -> auto& { return *each; }),
              1);

    int clicks = 0;
    const auto widget = Instantiate(Ref(BuildTemplate(Json::Parse(R"({"like": "Kit/Touchable", "$sprite": "help",
        "MyUIBounds": {"alignDirLength": 40}, "ButtonWidget": {"uiItem": ".", "buttonSprite": "."}})"), "Help")));
    widget->Get<ButtonWidget>()->Init([&](auto...) { clicks++; });
    list->AddWidget(1, widget->Get<ButtonWidget>());
    Tap("Help");
    EXPECT_EQ(clicks, 1);
    Picture("slot-list-scrolled");
}

TEST_F(SlotListsTest, IdleWindowsRebuildNoTextAndAllocateNothing) {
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

TEST_F(SlotListsTest, CircularListShowsAnyNumberOfItems) {
    const auto ring = InPopup<CommonSlotListViewObject>(R"({"like": "Kit/SlotRing", "Cell": {"size": [525, 300]}})");
    ring->Init(70, 40, CommonSlotListView::FillingType::None, Axes::YAxis);
    ring->SetData(Numbers(1003));
    const auto scroll = ring->Object().Get<Kit2dUIScrollableArea>();
    for (const auto& [value, text] : {std::pair{1.f, "#1002"}, {0.5f, "#500"}, {0.f, "#14"}}) {
        scroll->SetValue(value);
        WaitFor(text);
    }
    EXPECT_EQ(ring->Object().GetAllInChildren<CommonSlot>(true).size(), 20u);
    Picture("slot-ring");
}

TEST_F(SlotListsTest, ShortRingIsPaddedAsConfigured) {
    using enum CommonSlotListView::FillingType;
    const auto ring = InPopup<CommonSlotListViewObject>(R"({"like": "Kit/SlotRing"})");
    for (const auto& [filling, shown] : {std::pair{None, 7u}, {LastRowOnly, 10u}, {Maximum, 20u}}) {
        ring->Init(70, 60, filling, Axes::YAxis);
        ring->SetData(Numbers(7));
        EXPECT_EQ(ring->Object().GetAllInChildren<CommonSlot>().size(), shown);
    }
}

TEST_F(SlotListsTest, StripShowsAtMostSixItemsAndRestoresTheirSize) {
    const auto strip = InPopup<CommonSlotPanel>(
        R"({"Cell": {"size": [501, 96]}, "children": {"Strip": {"like": "Kit/SlotStrip", "at": [-202, 0, -2]}}})", 560);
    int touched = 0;
    strip->Init(std::vector(8, ItemDataManager::Instance()->GetItemData(1004)), [&](auto) { touched++; });
    ASSERT_EQ(strip->SlotList().size(), 6u);
    EXPECT_EQ(strip->GetAddSize(), (Vector2{501 / 7.5f, 96 / 7.5f}));
    const auto last = strip->SlotList().back();
    Tap(last);
    EXPECT_EQ(touched, 1);
    Picture("slot-strip");
    strip->RemoveSlotList();
    EXPECT_EQ(last->Object().LocalScale(), (Vector3{1, 1, 1}));
}

struct SwordListView : DetailItemListUIView<CommonSlot::Item> {
    Ref<CommonSlot> CreateSlot(const CommonSlot::Item& item) override {
        const auto slot = TakeCommonSlot();
        slot->Init(item, [this, item](Ref<CommonSlot> touched) {
            ShowDesc(item);
            currentSelectedSlot = touched;
            currentSelectedSlot->SetSelect(true);
            descPanelSlot->Init(item);
            nameText->SetText(item->GetName());
        });
        return slot;
    }
};
COMPONENT(SwordListView);

TEST_F(SlotListsTest, ListMovesAsideForItemDetails) {
    const auto view = InPopup<SwordListView>(R"({"like": "Kit/DetailItemList", "SwordListView": {}})", 836);
    view->Init();
    view->ShowList(std::vector(11, Sword(2)));
    EXPECT_NEAR(view->scroll->ContentLength(), 3 * (12.5333 + 1.1), 0.01);
    const auto slot = view->slots[7];
    const float x = PlaceOf(slot).x;
    Tap(slot);
    EXPECT_LT(PlaceOf(slot).x, x - 100);
    EXPECT_TRUE(Sees(Sword(2)->GetName()));
    Picture("slot-detail");
    view->HideDesc();
    EXPECT_EQ(PlaceOf(slot).x, x);
    EXPECT_FALSE(Sees(Sword(2)->GetName()));
}

TEST_F(SlotListsTest, ComparisonColoursChangesAndShowsFractionsOnlyIfNeeded) {
    using enum CommonOptionText::eFloatType;
    const auto line = InPopup<CommonOptionText>(R"({"like": "Kit/OptionText"})");
    const auto after = line->Object().Find("One/After")->Get<CustomTextMesh>();
    for (const auto& [was, now, type, text] : {std::tuple{1.f, 2000.f, Normal, "Luck 1 2,000"},
                                               {1.5f, 2.f, Normal, "Luck 1.5 2.0"},
                                               {2.5f, 2.4f, Pecent, "Luck 2.5% 2.4%"}}) {
        line->Init("Luck", was, now, type);
        Wait(0.1);
        EXPECT_EQ(Read(line), text);
        EXPECT_EQ(after->FontColorTop().g > after->FontColorTop().r, now > was) << text;
    }
}

TEST_F(SlotListsTest, EachResultTypeShowsItsOwnLines) {
    using enum E_COMMON_RESULT_TYPE;
    const auto sword = [](int16_t option, uint8_t step) {
        const auto item = Sword(0);
        item->m_BasicOptionDataList[0] = {option, step, OptionDataManager::Instance()->GetOptionData(option)};
        return CommonSlotData(item);
    };
    const auto pip = [](int16_t experience) {
        const auto data = std::make_shared<UserPetData>(0, 9001);
        data->m_nLevelExp = experience;
        return CommonSlotData(data);
    };
    const CommonSlotData pet = pip(0), grown = pip(30'000), blade = sword(1501, 1), enchanted = sword(1501, 1);
    enchanted.m_Data_Item->m_nEnchantCount = 1;
    const struct {
        E_COMMON_RESULT_TYPE type;
        CommonSlotData before, after;
        int title;
        size_t lines;
    } cases[] = {
        {Item_Enchant, blade, enchanted, 262761, 1},
        {Item_Enchant, blade, blade, 106077, 1}, // the item gained only experience, so it looks the same
        {Item_Upgrade, sword(1501, 1), sword(1501, 3), 262765, 2},
        {Item_Compose, sword(1501, 1), sword(1502, 1), 263088, 1},
        {Item_OptionChange, sword(1501, 1), sword(1502, 1), 263095, 1},
        {Item_Dyeing, sword(1501, 1), sword(1501, 1), 262767, 0},
        {Pet_LevelUp, pet, grown, 262769, 1},
        {Pet_LevelUp, pet, pet, 106077, 1},
        {Pet_Enchant, pet, pet, 106077, 1},
        {Pet_Upgrade, pet, pet, 262771, 1},
        {Pet_SuperLevelUp, pet, pet, 262773, 1},
    };
    for (const auto& each : cases) {
        const std::string name = "result-" + std::to_string(static_cast<int>(each.type));
        const auto popup = OrvaneUIManager::OpenUIControl(
            std::make_shared<Game_Popup_CommonResult>(each.type, each.before, each.after, true));
        WaitFor(each.title);
        EXPECT_EQ(popup->Object().GetAllInChildren<CommonOptionText>().size(), each.lines) << name;
        Picture(name);
        Tap("YesButton");
    }
}

TEST_F(SlotListsTest, GrindingResultMentionsTheTicketOnlyIfItMattered) {
    for (const auto& [count, success, note] : {std::tuple{3, true, true}, {2, false, false}, {1, false, true}}) {
        Grind(Sword(count), success);
        EXPECT_EQ(Read(Target("One/After").Nth(0)), std::to_string(count) + "x");
        EXPECT_EQ(Sees("protection ticket"), note);
        EXPECT_TRUE(Scene::Find<CommonResultPopup>());
        if (success) Picture("result");
        Tap("YesButton");
        EXPECT_FALSE(Scene::Find<CommonResultPopup>());
    }
}

TEST_F(SlotListsTest, DestroyedItemShakesAndBursts) {
    const auto item = Sword(2);
    item->m_bRemoved = true;
    const auto popup = Grind(item, false);
    Wait(0.8);
    EXPECT_EQ(popup->Object().GetAllInChildren<CommonSlot>().size(), 1u);
    Wait(0.45);
    const auto pieces = popup->Object().GetAllInChildren<CommonSlot>();
    ASSERT_EQ(pieces.size(), 4u);
    Picture("result-burst", {"Object"});
    const Vector3 flying = pieces[0]->Object().Position();
    Wait(1.5);
    EXPECT_LT(pieces[0]->Object().Position().x, flying.x - 5);
    EXPECT_EQ(pieces[0]->Object().Position().z, flying.z);
    for (const auto& piece : pieces) EXPECT_LT(piece->Object().Position().y, -32) << "fallen off the screen";
    Back();
}

TEST_F(SlotListsTest, LineConnectsItsEndsAndIsReused) {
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
