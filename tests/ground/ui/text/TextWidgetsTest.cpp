#include "engine/BoxCollider.h"
#include "engine/Pixels.h"
#include "engine/draw/Screen.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/ui/framework/layout/MyUILayout.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "ground/ui/widgets/effects/TimerTextWidget.h"
#include "tests/ground/ui/text/TextTest.h"
#include "tests/support/ground/Player.h"

#include <SDL.h>

// Provided by the address sanitizer, which all tests use.
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*onMalloc)(const volatile void*, size_t),
                                                         void (*onFree)(const volatile void*));

namespace {

struct TextWidgetsTest : Playing<TextTest> {
    const Ref<OrvaneUIManager> windows = OrvaneUIManager::Instance();

    /// Creates these objects on a panel in the UI.
    Ref<SceneObject> Show(const std::string& children) {
        const auto panel =
            Make(R"({"Kit2dSlicedSprite": {"sprite": "panel", "size": [420, 440]}, "children": {)" + children + "}}");
        panel->SetParent(windows->uiRoot, false);
        panel->SetLayerOfTree(windows->uiRoot->layer);
        Frame();
        return panel;
    }
};

// Buttons in texts

TEST_F(TextWidgetsTest, TaggedTextIsAButton) {
    windows->g_bCanLoad = true;
    const auto panel = Show(R"("Line": {"at": [0, 0, -1], "Label": {"width": 300, "text":
        "Isa has found [18DF18DF][t]Iron Sword[/t][/c] in the meadow.\n)"
        R"(Will you [p]join her\nparty[/p] now?[t][/t]"}})");
    const auto line = panel->GetInChildren<CustomTextMesh>();
    EXPECT_EQ(line->GetCommonButtons("joinherparty").size(), 2u);
    EXPECT_FALSE(line->GetCommonButton(3));
    const auto sword = line->GetCommonButtons("IronSword");
    ASSERT_EQ(sword.size(), 1u);
    EXPECT_NEAR(sword[0]->m_collButton->size.x, WidthOf("Iron Sword") * line->Size(), 1e-3);
    Picture("text_buttons");

    int taps = 0;
    sword[0]->Init(nullptr, [&] { taps++; });
    const auto placeOf = [&](int character) {
        const auto& corners = line->Geometry().vertices;
        return line->Object().Matrix().Point((corners[4 * character] + corners[4 * character + 2]) / 2).XY() *
               PixelsPerUnit;
    };
    for (const auto& [character, expected] : {std::pair{10, 0}, {11, 1}, {19, 2}, {20, 2}}) {
        TapAt(placeOf(character));
        EXPECT_EQ(taps, expected) << character;
    }

    line->SetText("No buttons");
    Frame();
    EXPECT_TRUE(panel->GetAllInChildren<CommonButton>().empty());
}

TEST_F(TextWidgetsTest, CommandPlacesItsTargetOnceResourcesAreLoaded) {
    const auto panel = Show(R"("Icon": {"at": [0, 100, -2]}, "Line": {
        "Label": {"text": "[t]0[/t]0[t]00[/t]", "anchor": "MiddleLeft"},
        "CommonTextLayout": {"CommandList": [{"index": 1, "target": "Icon"}]}})");
    const auto icon = panel->Find("Icon");
    EXPECT_EQ(icon->LocalPosition().x, 0);
    windows->g_bCanLoad = true;
    BundlePatchManager::Instance()->OnDownloadEndAssetBundles();
    const float width = panel->GetInChildren<CustomTextMesh>()->GetTextMeshWidth();
    EXPECT_NEAR((icon->LocalPosition() - Vector3{width * 3 / 4, 0, -2}).Length(), 0, 1e-3);

    icon->SetLocalPosition({});
    BundlePatchManager::Instance()->OnDownloadEndAssetBundles();
    EXPECT_EQ(icon->LocalPosition().x, 0);
}

TEST_F(TextWidgetsTest, LineLayoutFollowsItsTexts) {
    const auto line = Show(R"("Line": {"MyUILayout": {"lineLengthType": "Infinite"}, "children": {
        "Name": {"Label": {"text": "Isa"}, "MyUIBounds": {"useCustomTextMeshBound": true}},
        "Badge": {"MyUIBounds": {"alignDirLength": 15}}}})")->Find("Line");
    const auto name = line->GetInChildren<CustomTextMesh>();
    name->SetText("Elder Tobin");
    Frame();
    EXPECT_NEAR(line->Find("Badge")->LocalPosition().x, name->GetTextMeshWidth() + 1, 1e-3);
}

// Countdown

TEST_F(TextWidgetsTest, CountdownShowsWholeSecondsAndEndsOnce) {
    const auto timer = Show(R"("Timer": {"TimerTextWidget": {"textMesh": "."}, "MyUIBounds": {}, "Label": {}})")
                           ->GetInChildren<TimerTextWidget>();
    int ends = 0;
    timer->Init([&](int id, std::type_index type, const std::any&) {
        ends += id == timer->WidgetID && type == typeid(TimerTextWidget);
    });
    timer->SetText("{hour}:{minute}:{second}", 3725.4f);
    EXPECT_EQ(timer->textMesh->Text(), "01:02:05");
    EXPECT_EQ(timer->WidgetBounds()->alignDirLength, timer->textMesh->GetTextMeshWidth());
    timer->SetText("{minute}:{second}", 3725, TimerTextWidget::TimeTextType::MinuteSecond);
    EXPECT_EQ(timer->textMesh->Text(), "62:05");
    timer->SetText("{second}", -1);
    EXPECT_EQ(timer->textMesh->Text(), "-01");
    Wait(2);
    EXPECT_EQ(ends, 0);

    timer->SetText("{second}", 5);
    Wait(2);
    EXPECT_EQ(ends, 0);
    Frame(60); // the app was in the background when the countdown reached 0
    Wait(3);
    EXPECT_EQ(ends, 1);
}

// Input field

struct InputTest : TextWidgetsTest {
    Ref<CustomInputText> name, secret;
    int changes = 0;

    InputTest() {
        const auto panel = Show(R"(
            "Name": {"like": "Kit/Input", "at": [0, 60, -1], "CustomInputText": {"emptyDisplayText": "Your name"}},
            "Secret": {"like": "Kit/Input", "at": [0, -150, -1], "CustomInputText": {"isPasswordField": true}})");
        name = panel->Find("Name")->Get<CustomInputText>();
        secret = panel->Find("Secret")->Get<CustomInputText>();
        name->maxCharacterLength = 60;
        name->OnTextChange.Add(nullptr, [this](Ref<CustomInputText>) { changes++; });
    }
    void Keys(std::string_view text) {
        OnScreenKeyboard::Type(text);
        Wait(0.1);
    }
    void Send(SDL_Event event) {
        SDL_PushEvent(&event);
        Wait(0.1);
    }
    void Key(SDL_Keycode key, Uint16 modifiers = 0, SDL_Scancode place = SDL_SCANCODE_UNKNOWN) {
        SDL_Event event{.type = SDL_KEYDOWN};
        event.key.keysym = {place, key, modifiers, 0};
        Send(event);
    }
    static void Push(SDL_EventType type, const char* text) {
        SDL_Event event{.type = type};
        std::strcpy(type == SDL_TEXTINPUT ? event.text.text : event.edit.text, text);
        SDL_PushEvent(&event);
    }
    void Enter(SDL_EventType type, const char* text) {
        Push(type, text);
        Wait(0.1);
    }
};

TEST_F(InputTest, TheFocusFollowsTheTaps) {
    EXPECT_TRUE(Sees("Your name"));
    Tap("Name");
    EXPECT_FALSE(Sees("Your name"));
    Keys("[b]Rowan");
    Tap("Secret");
    Keys("a[😀한");
    EXPECT_TRUE(secret->IsFocus() && !name->IsFocus());
    EXPECT_EQ(name->inputLabel->ShownText(), "[b]Rowan");
    EXPECT_EQ(secret->inputLabel->ShownText(), "****");
    EXPECT_EQ(secret->Text(), "a[😀한");
    Picture("text_input");

    name->SetText("");
    EXPECT_TRUE(Sees("Your name"));
    TapAt({0, 180});
    EXPECT_FALSE(secret->IsFocus() || OnScreenKeyboard::Visible());
    EXPECT_EQ(changes, 1);
}

TEST_F(InputTest, LengthLimitCutsWholeCharactersAndReportsRealChanges) {
    const std::tuple<bool, const char*, const char*> cases[] = {
        {false, "abcde", "abcd"}, {false, "abc😀", "abc"}, {false, "한글한글한", "한글한글"}, {true, "ab한c", "ab한"},
        {true, "abc한", "abc"}};
    Tap("Name");
    name->maxCharacterLength = 4;
    for (const auto& [bytes, typed, kept] : cases) {
        name->isMaxCharacterLengthToByte = bytes;
        name->SetText("");
        changes = 0;
        Keys(typed);
        Keys("😀");
        EXPECT_EQ(name->Text(), kept);
        EXPECT_EQ(changes, 1);
    }
    OnScreenKeyboard::Press(OnScreenKeyboard::Key::Backspace);
    Wait(0.1);
    EXPECT_EQ(name->Text(), "ab");
}

TEST_F(InputTest, LongTextShowsItsEndWithTheCursorBehindIt) {
    Tap("Name");
    const std::string text = "The [wedding] dress of the seven [meadows] of old";
    Keys(text);
    const std::string shown = name->inputLabel->ShownText();
    EXPECT_TRUE(text.ends_with(shown) && shown.size() > 10 && shown != text) << shown;
    EXPECT_NEAR(name->cursor->Position().x, name->inputLabel->DrawnBounds().Max().x, 0.3);
    name->SetAutoLineChange(true);
    name->Change();
    EXPECT_EQ(name->inputLabel->ShownText(), text);
}

TEST_F(InputTest, SupportsTypingComposingAndPasting) {
    Picture("text_input_empty");
    Tap("Name");
    name->StartRoutine(name->PollKeyboard());
    Enter(SDL_TEXTINPUT, "a");
    Enter(SDL_TEXTEDITING, "ㅎ");
    Enter(SDL_TEXTEDITING, "하");
    Key(SDLK_BACKSPACE); // handled by the input method
    EXPECT_EQ(name->Text(), "a하");
    Enter(SDL_TEXTINPUT, "한");
    EXPECT_EQ(name->Text(), "a한");
    Key(SDLK_BACKSPACE);
    SDL_SetClipboardText("b\nc");
    Key(SDLK_v, KMOD_LCTRL);
    EXPECT_EQ(name->Text(), "abc");
    Key(U'м', KMOD_LCTRL, SDL_SCANCODE_V); // on a Russian layout
    Enter(SDL_TEXTINPUT, "м");
    EXPECT_EQ(name->Text(), "abcbc");
    Key(U'с', KMOD_LCTRL | KMOD_CAPS, SDL_SCANCODE_C);
    Enter(SDL_TEXTINPUT, "С");
    EXPECT_EQ(name->Text(), "abcbc") << "Caps Lock is on";
    Key(U'м', 0, SDL_SCANCODE_V);
    Enter(SDL_TEXTINPUT, "м");
    EXPECT_EQ(name->Text(), "abcbcм");
    Key(SDLK_RETURN);
    EXPECT_FALSE(name->IsFocus());

    secret->inputKeyboardType = KeyboardType::NumberPad;
    Type("Secret", "1a2");
    EXPECT_EQ(secret->Text(), "12");
}

TEST_F(InputTest, SyllableIsKeptOnceInTheFieldWhereItWasTyped) {
    Screen::Open({.visible = false}); // without a window there are no events
    const auto handOver = [this](const char* syllable) {
        Push(SDL_TEXTEDITING, "");
        Enter(SDL_TEXTINPUT, syllable);
    };
    Tap("Name");
    Enter(SDL_TEXTEDITING, "가");
    Tap("Name"); // doesn't end the syllable
    handOver("가");
    Enter(SDL_TEXTEDITING, "나");
    Key(SDLK_RETURN); // arrives before the syllable
    EXPECT_FALSE(OnScreenKeyboard::Visible() || name->cursor->ActiveSelf());
    EXPECT_EQ(name->Text(), "가나");

    Tap("Name");
    handOver("나");
    Enter(SDL_TEXTEDITING, "나"); // the same syllable again
    handOver("나");
    EXPECT_EQ(name->Text(), "가나나");
    Enter(SDL_TEXTEDITING, "마");
    Push(SDL_TEXTINPUT, " "); // ends the syllable, but arrives before it does
    handOver("마");
    Push(SDL_TEXTINPUT, "!");
    Push(SDL_TEXTEDITING, "바");
    Push(SDL_TEXTEDITING, "");
    Push(SDL_TEXTINPUT, "바");
    Enter(SDL_TEXTEDITING, "사"); // all these events arrive in one slow frame
    EXPECT_EQ(name->Text(), "가나나마 바!사");
    handOver("사");

    name->SetText("가나나");
    name->maxCharacterLength = 3;
    Enter(SDL_TEXTEDITING, "다"); // doesn't fit
    Tap("Secret");
    handOver("다");
    Enter(SDL_TEXTEDITING, "라"); // isn't shown yet
    Tap("Name");
    name->maxCharacterLength = 60;
    handOver("라");
    EXPECT_EQ(name->Text(), "가나나");
    EXPECT_EQ(secret->Text(), "라");
}

TEST_F(InputTest, IdleTextIsntRebuiltAndAllocatesNothing) {
    static thread_local int allocations = 0;
    ASSERT_TRUE(__sanitizer_install_malloc_and_free_hooks([](const volatile void*, size_t) { allocations++; },
                                                          [](const volatile void*) {}));
    const std::string caption = "A caption that its owner sets again in every frame";
    const auto label = MakeLabel(caption, R"("style": "COMMON_TITLE", "width": 200)");
    Tap("Name");
    Keys("A line too long for a short string");
    const int rebuilds = CustomTextMesh::RebuildCount();
    // A second round, because one-time work that depends on real time may happen in the first.
    for (int round = 0; round < 2; round++) {
        allocations = 0;
        for (int frame = 0; frame < 20; frame++) {
            label->SetText(caption);
            Frame(0.02);
        }
        if (allocations == 0) break;
    }
    EXPECT_EQ(allocations, 0);
    EXPECT_EQ(CustomTextMesh::RebuildCount(), rebuilds);
}

TEST_F(InputTest, InterfaceMovesUpForTheKeyboard) {
    const Vector3 home = windows->uiRoot->Position();
    OnScreenKeyboard::SetHeight(300);
    Tap("Name");
    Wait(0.2);
    EXPECT_EQ(windows->uiRoot->Position(), home);

    Tap("Secret");
    Wait(0.2);
    const float bottom = PlaceOf("Secret").y - secret->GetCustomInputHeight() * PixelsPerUnit / 2;
    EXPECT_NEAR(bottom, 300 / 1.5 - 240, 1);
    secret->Object().SetActive(false);
    EXPECT_EQ(windows->uiRoot->Position(), home);
}

} // namespace
