#include "engine/Rects.h"
#include "engine/Resources.h"
#include "engine/Scene.h"
#include "engine/Template.h"
#include "engine/device/Files.h"
#include "engine/draw/DrawStats.h"
#include "game/Window.h"
#include "ground/core/time/ServerTime.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/OrvaneUIDropDownMenu.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "ground/ui/widgets/text/CountdownText.h"
#include "tests/support/ground/Player.h"
#include "user/goods/Currency.h"

namespace fs = std::filesystem;

namespace {

class KitTest : public Playing<SampleWorld> {
protected:
    Ref<OrvaneUIControl> Show(const char* text) {
        const auto window = Instantiate(Ref(BuildTemplate(Json::Parse(text), "Sample")))->Get<OrvaneUIControl>();
        window->UIType = UIControlType::WINDOW_ITEM;
        window->Init(nullptr, true);
        return window;
    }
};

// Settings are also JSON files, but contain no components.
bool IsTemplate(const Json& json) {
    return json.Has("like") || json.Has("children") ||
           std::ranges::any_of(json.Members(), [](const auto& each) { return ComponentType::ByName(each.key); });
}

TEST_F(KitTest, EveryTemplateLoadsWithoutErrorsOrLooseFields) {
    int made = 0;
    for (const char* top : {"assets", "sample/assets"})
        for (const auto& entry : fs::recursive_directory_iterator(top)) {
            if (entry.path().extension() != ".json") continue;
            const Json json = Json::Parse(ReadFile(entry.path()));
            if (!IsTemplate(json)) continue;
            EXPECT_THAT(LooseFields(*BuildTemplate(json, entry.path())), testing::IsEmpty());
            made++;
        }
    EXPECT_GT(made, 40);
}

// Draws a sheet of all pieces with their names, to be looked at. Frames that cover the screen have their own pictures.
TEST_F(KitTest, AllPiecesInOnePicture) {
    const std::set<std::string> frames{"Backing", "Blind", "Popup", "Window", "YesNoPopup", "YesPopup"};
    const std::map<std::string, std::string> samples{
        {"Amount", R"("change": {"Amount": {"Label": {"text": "12,480"}}})"},
        {"Button", R"("$caption": 260072)"},
        {"Card", R"("children": {"Name": {"like": "Kit/Text", "Label": {"text": "Card"}}})"},
        {"Countdown", R"("Label": {"text": "2 d 3 h"})"},
        {"Gauge", R"("$sprite": "bar_red")"},
        {"Goods", R"("change": {"Amount": {"Label": {"text": "12,480"}}})"},
        {"Heading", R"("Label": {"text": "Heading"})"},
        {"Grid", R"("$height": 120, "$width": 240)"},
        {"HudButton", R"("$icon": "star", "$caption": 260072)"},
        {"Key", R"("$text": "7")"},
        {"Line", R"("$name": 269003, "change": {"Value": {"Label": {"text": "25"}}})"},
        {"List", R"("$height": 120, "$width": 240)"},
        {"Panel", R"("$width": 120, "$height": 60)"},
        {"Shortcut", R"("$icon": "star", "$text": 269003)"},
        {"SortLine", R"("$caption": 269003)"},
        {"SortPicker", R"("children": {"a": {"like": "Kit/SortLine", "$caption": 269003}})"},
        {"Tab", R"("$caption": 260072)"},
        {"Text", R"("Label": {"text": "Text"})"},
    };
    std::vector<std::pair<Ref<SceneObject>, std::string>> pieces;
    SceneObject& window = Show(R"({"like": "Kit/Window", "$title": 260101, "OrvaneUIWindow": {}, "children": {
                                   "Paper": {"at": [0, 0, 1], "Cell": {"apart": true},
                                             "Kit2dSlicedSprite": {"sprite": "panel", "size": [840, 420]}},
                                   "Sheet": {"scale": [0.44, 0.44, 1], "Cell": {"apart": true}}}})")->Object();
    const auto sheet = window.Find("Body/Sheet");
    for (const auto& file : fs::directory_iterator("assets/Kit")) {
        const std::string name = file.path().stem();
        if (file.path().extension() != ".json" || frames.contains(name)) continue;
        const auto sample = samples.find(name);
        const std::string more = sample == samples.end() ? "" : ", " + sample->second;
        const Json json = Json::Parse(R"({"like": "Kit/)" + name + '"' + more + "}");
        const auto piece = Instantiate(Ref(BuildTemplate(json, name)), sheet);
        piece->SetActive(true);
        pieces.emplace_back(piece, name);
    }
    Frame();
    std::erase_if(pieces, [](const auto& each) { return !HasArea(RoomOf(*each.first)); });
    std::ranges::sort(pieces, std::greater{}, [](const auto& each) { return RoomOf(*each.first).height; });
    const Ref label = BuildTemplate(Json::Parse(R"({"like": "Kit/Text", "$size": 20, "$color": "#8c2f1d"})"), "Name");
    const float left = -124;
    Vector2 at{left, 60};
    float line = 0;
    for (const auto& [piece, name] : pieces) {
        const auto caption = Instantiate(label, sheet);
        caption->Get<CustomTextMesh>()->SetText(name);
        const Rect room = RoomOf(*piece), word = RoomOf(*caption);
        const float width = std::max(room.width, word.width);
        if (at.x + width > -left) at = {left, at.y - std::exchange(line, 0) - 5};
        line = std::max(line, room.height + word.height);
        piece->SetLocalPosition({at.x + width / 2 - CenterOf(room).x, at.y - room.Top(), -1});
        caption->SetLocalPosition({at.x + width / 2, at.y - room.height - word.height / 2, -10});
        at.x += width + 3;
    }
    UseScreen(2560, 1440);
    Picture("kit", {"Sheet"});
}

TEST_F(KitTest, AFullWindow) {
    const auto window = Show(R"({"like": "Kit/Window", "$title": 260101, "OrvaneUIWindow": {},
        "change": {"Purse": {"children": {
            "Gold": {"like": "Kit/Amount", "$sprite": "pill_dark", "$color": "#ffffff"}}}},
        "children": {
            "Left": {"like": "Kit/Column", "$space": 0, "$align": "Start", "children": {
                "Tabs": {"like": "Kit/Tabs", "children": {
                    "First": {"like": "Kit/Tab", "$caption": 269003},
                    "Second": {"like": "Kit/Tab", "$caption": 269004}}},
                "Page": {"like": "Kit/Panel", "$width": 512, "$height": 378,
                    "children": {"Slots": {"like": "Kit/Grid", "$height": 306}},
                    "change": {"Footer": {"children": {
                        "Sort": {"like": "Kit/Button", "$caption": 269006, "$sprite": "button_blue"}}}}}}},
            "Right": {"like": "Kit/Panel", "$width": 308, "children": {
                "Facts": {"like": "Kit/Well", "children": {
                    "One": {"like": "Kit/Line", "$name": 269003}, "Two": {"like": "Kit/Line", "$name": 269004}}},
                "Gauge": {"like": "Kit/Bar", "$width": 274}},
                "change": {"Footer": {"children": {
                    "No": {"like": "Kit/CancelButton", "$width": 138},
                    "Yes": {"like": "Kit/OkButton", "$width": 138}}}}}
        }})");
    SceneObject& top = window->Object();
    const Ref slot = BuildTemplate(Json::Parse(R"({"Kit2dSlicedSprite": {"sprite": "slot", "size": [62, 62]},
        "children": {"Icon": {"at": [0, 0, -1], "Kit2dSprite": {"sprite": "coin", "size": [40, 40]}},
                     "Count": {"like": "Kit/Heading", "$size": 13, "at": [18, -20, -10],
                               "Label": {"text": "25"}}}})"), "Slot");
    const auto grid = top.Find("Body/Left/Page/Content/Slots/Window/contentContainer");
    for (int i = 0; i < 42; i++) Instantiate(slot, grid);
    for (const auto& text : top.GetAllInChildren<CustomTextMesh>())
        if (text->Object().name == "Value" || text->Object().name == "Amount") text->SetText("12,480");
    top.GetInChildren<CustomUIProgressBar>()->SetValue(0.6f);
    Tap("Second");
    Picture("kit-window");
    EXPECT_LE(drawStats.drawCalls, 25);
    const int rebuilt = CustomTextMesh::RebuildCount();
    Wait(1);
    EXPECT_EQ(CustomTextMesh::RebuildCount(), rebuilt);

    UseScreen(2340, 1080);
    Picture("kit-window-wide");
    Tap("CloseButton");
    EXPECT_FALSE(OrvaneUIManager::Instance()->IsActiveUIItem());
}

TEST_F(KitTest, APopupWithAListAndTwoButtons) {
    const auto popup = Show(R"({"like": "Kit/YesNoPopup", "$title": 269006, "OrvaneUIPopup": {},
                                "children": {"List": {"like": "Kit/List"}}})");
    const Ref row = BuildTemplate(Json::Parse(R"({"like": "Kit/Card", "children": {
        "Name": {"like": "Kit/Text"}, "Price": {"like": "Kit/Amount", "$width": 100}}})"), "Row");
    const auto list = popup->Object().Find("Panel/Sheet/Body/Content/List/Window/contentContainer");
    for (int i = 1; i <= 9; i++) {
        const auto made = Instantiate(row, list);
        made->Find("Content/Name")->Get<CustomTextMesh>()->SetText(Format("Potion {0}", i));
        made->Find("Content/Price/Amount")->Get<CustomTextMesh>()->SetText(Format("{0}", i * 50));
    }
    Picture("kit-popup");
    EXPECT_FALSE(Sees("Potion 9"));
    ScrollTo("Potion 9", "List");
    Tap("Cancel");
    EXPECT_FALSE(OrvaneUIManager::Instance()->IsActiveUIItem());
}

TEST_F(KitTest, PartsOfRewardWindows) {
    OrvaneUIManager::Instance()->g_bCanLoad = true;
    DescribedUI::Instance()->CreateUIResource(false);
    NetworkManager::Instance(); // the manager closes all windows when it starts, so start it first
    Frame();
    SetServerDayTime(DateTime(2026, 3, 1).ToUnixMilliseconds(), 0);
    AccountDataManager::Instance()->SetMileage(50);
    SceneObject& top = Show(R"({"like": "Kit/Popup", "$title": 269006, "OrvaneUIPopup": {}, "children": {
        "Top": {"like": "Kit/Row", "children": {
            "Left": {"like": "Kit/Countdown", "$around": 930004},
            "Order": {"like": "Kit/SortPicker", "$start": 1, "children": {
                "one": {"like": "Kit/SortLine", "$caption": 269003},
                "two": {"like": "Kit/SortLine", "$caption": 269004}}}}},
        "Prizes": {"like": "Kit/Gifts", "$columns": 4},
        "Few": {"like": "Kit/Gifts", "$columns": 8, "$size": 40},
        "Claims": {"like": "Kit/Row", "children": {
            "NotYet": {"like": "Kit/ClaimButton", "$width": 120}, "Ready": {"like": "Kit/ClaimButton", "$width": 120},
            "Taken": {"like": "Kit/ClaimButton", "$width": 120}}},
        "Prices": {"like": "Kit/Row", "children": {
            "Cheap": {"like": "Kit/PriceButton"}, "Dear": {"like": "Kit/PriceButton"}}},
        "Gauge": {"like": "Kit/Bar"}}})")->Object();
    const auto find = [&](const char* name) { return top.Find("Panel/Sheet/Body/" + std::string(name)); };

    const auto prizes = find("Prizes")->Get<GiftSlots>();
    const std::vector<GiftData> gifts{{E_GIFT_TYPE::ITEM, 3001, 5}, {E_GIFT_TYPE::GOLD, 0, 2500},
                                      {E_GIFT_TYPE::PET, 9001, 1}, {E_GIFT_TYPE::DIA, 0, 30},
                                      {E_GIFT_TYPE::ITEM, 1002, 1}};
    prizes->Show(gifts);
    prizes->Show(gifts);
    EXPECT_EQ(prizes->Slots().size(), gifts.size());
    find("Few")->Get<GiftSlots>()->Show(
        std::vector<Goods>{std::make_shared<AdditionalMileageGoods>(40), std::make_shared<NothingGoods>()});
    int claimed = 0, sorted = -1;
    const std::map<const char*, ClaimButton::State> claims{
        {"NotYet", ClaimButton::NotYet}, {"Ready", ClaimButton::Ready}, {"Taken", ClaimButton::Taken}};
    for (const auto& [name, state] : claims) {
        const auto button = find("Claims")->Find(name)->Get<ClaimButton>();
        button->Init(nullptr, [&] { claimed++; });
        button->Show(state);
        EXPECT_EQ(CanTap(name), state == ClaimButton::Ready);
    }
    const auto dear = find("Prices/Dear")->Get<PriceButton>();
    find("Prices/Cheap")->Get<PriceButton>()->SetPrice(PayType::DIA, 0);
    dear->SetPrice(PayType::MILEAGE, 1200);
    find("Gauge")->Get<CustomUIProgressBar>()->SetValue(0.35f);
    find("Top/Order")->Get<OrvaneUIDropDownMenu>()->OnChangeSelectIndex.Add(nullptr, [&](int i) { sorted = i; });
    bool over = false;
    const auto left = find("Top/Left")->Get<CountdownText>();
    left->Last(TimeSpan(2, 3, 0, 0));

    Tap(Target("Prizes/CommonSlotUI").Nth(0));
    WaitFor("Potion Pack");
    Picture("kit-rewards");
    Tap("Claims/Ready");
    Tap("Order");
    Picture("kit-rewards-sorting");
    Tap("Order/one");
    EXPECT_EQ(std::pair(claimed, sorted), std::pair(1, 0));

    const Color shortage = dear->m_textName->FontColorTop();
    AccountDataManager::Instance()->SetMileage(1200);
    left->Last(TimeSpan(0, 1, 5), [&] { over = true; });
    Wait(64.5);
    EXPECT_NE(dear->m_textName->FontColorTop(), shortage);
    EXPECT_EQ(Read("Left"), "0:01 left");
    EXPECT_FALSE(over);
    Wait(0.6);
    EXPECT_TRUE(over);
    EXPECT_EQ(Read("Gauge"), "35%");
    DestroyNow(&top); // the slots must survive when their window is destroyed
    EXPECT_EQ(SlotPoolManager::Instance()->Object().GetAllInChildren<CommonSlot>(true).size(), gifts.size() + 1);
}

} // namespace
