#include "engine/Template.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/steps/ProcessExecutingBehaviour.h"
#include "ground/ui/widgets/controls/QuantityPickers.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "ground/ui/widgets/popups/SimpleTextListPopupUI.h"
#include "tests/support/OnlineTest.h"
#include "tests/support/ground/Player.h"

using Manager = OrvaneUIManager;

namespace {

class AskingTest : public Playing<SampleWorld> {
protected:
    template <class T>
    Ref<T> InPopup(const std::string& name) {
        if (!content) {
            const auto request = std::make_shared<CommonPopup_Yes_Normal>("How many?");
            const auto popup = Manager::OpenUIControl(UIControlType::COMMON_POPUP_YES_NORMAL, request);
            for (SceneObject* node : popup->Object().Tree(true))
                if (node->name == "Content") content = node;
        }
        return Instantiate(Resources::Load<SceneObject>(name), content)->Get<T>();
    }
    Ref<SceneObject> content;
    std::string heard;
};

TEST_F(AskingTest, InputPopupReportsTextOrCancelButNotTheBackKey) {
    const auto open = [&] {
        const auto request = std::make_shared<CommonPopup_InputText>(
            "Whisper", "To whom?", [&](const std::string& text) { heard += text; }, [&] { heard += "!"; }, 0, 5);
        Manager::OpenUIControl(UIControlType::COMMON_POPUP_INPUT_TEXT, request);
    };
    open();
    Type("inputText", "Isabella");
    Picture("popup-input");
    Tap("YesButton");
    open();
    Tap(261025);
    open();
    Back();
    EXPECT_EQ(heard, "Isabe!");
    EXPECT_FALSE(Sees("To whom?"));
}

TEST_F(AskingTest, RepeatedMessagesDontStack) {
    for (const char* words : {"Sold", "Bought", "Bought", "Bought"}) {
        Manager::OpenUIControl(UIControlType::COMMON_POPUP_INFOR_POPUP, std::make_shared<CommonPopup_Infor>(words, 2));
        Wait(0.3);
    }
    EXPECT_EQ(Manager::Instance()->CountActiveUIItem(), 2);
    EXPECT_TRUE(Sees("Bought"));
    Wait(3);
    EXPECT_EQ(Manager::Instance()->CountActiveUIItem(), 0);
}

TEST_F(AskingTest, TextListShowsOnlyTheButtonsWithACaption) {
    using List = SimpleTextListPopupUI;
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_TEXT_LIST);
    request->Put(List::VIEW_SETTING,
                 List::ViewSetting{"Bonuses", "Your costumes give", {}, "Fine", {"HP +5", "MP +3"}});
    request->Put(List::UI_EVENT_HANDLER,
                 List::Handler([&](List::Event event, const std::any&) { heard += std::to_string(int(event)); }));
    Manager::OpenUIControl(request);
    WaitFor("MP +3");
    Picture("popup-text-list");
    EXPECT_FALSE(CanTap("leftButton"));
    EXPECT_NEAR(PlaceOf("Fine").x, 0, 1);
    Tap("Fine");
    EXPECT_EQ(heard, "1");
    EXPECT_FALSE(Sees("Bonuses"));
}

TEST_F(AskingTest, HighlightRestoresItsTargetOnce) {
    const auto target = SceneObject::Create("target");
    const auto popup =
        Manager::OpenUIControl(std::make_shared<CommonPopup_Highlight>([&] { heard += "x"; }, target, 8));
    EXPECT_EQ(target->LocalPosition().z, -8);
    popup->Close();
    if (popup) popup->Close();
    EXPECT_EQ(target->LocalPosition().z, 0);
    EXPECT_EQ(heard, "x");
}

TEST_F(AskingTest, NumberPadStaysWithinItsLimits) {
    const auto pad = InPopup<NumberPadUI>("Kit/NumberPad");
    pad->Init([&](NumberPadUI::Event, const std::any& value) { heard += std::to_string(std::any_cast<int>(value)); });
    pad->Show(0, 1, 5000);
    for (const char* key : {"key6", "key0", "key0", "key0"}) Tap(key);
    EXPECT_EQ(Read("numberText"), "5,000");
    for (int i = 0; i < 4; ++i) Tap("backButton");
    Tap("okButton");
    EXPECT_EQ(heard, "1");
    pad->Show(75, 1, 5000);
    for (const char* key : {"key3", "key0"}) Tap(key);
    EXPECT_EQ(Read("numberText"), "30") << "the first digits replace the initial number";
}

TEST_F(AskingTest, HeldStepperSpeedsUpAndSliderFollowsTheFinger) {
    const auto stepper = InPopup<Stepper>("Kit/Stepper");
    const auto slider = InPopup<CountStauts>("Kit/CountSlider");
    stepper->SetMaxCount(99);
    slider->Set(10, 1, 20);
    const auto plus = Target("plusButton").Nth(0);
    Tap(plus);
    EXPECT_EQ(Read("countText"), "1/99");
    Hold(plus, 3);
    EXPECT_EQ(stepper->Count(), 99);
    EXPECT_EQ(slider->Count(), 10);
    Drag("sliderButton", {-88, 0});
    EXPECT_EQ(slider->Count(), 5);
    Picture("pickers");
}

}
