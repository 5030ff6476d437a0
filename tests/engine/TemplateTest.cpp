/*
 * Checks how JSON files become templates and how templates become live copies. A test writes files
 * into a temporary folder, Resources::Load or BuildTemplate turns them into objects, and
 * Instantiate copies these into the scene, where OnWake runs. The components below list their
 * fields in NameFields, which is the link between a JSON key and a member. Problems in a file are
 * logged instead of thrown, so the fixture gathers the log and the tests compare it with the
 * expected messages. The last tests cover loading in the background and releasing resources.
 */
#include "engine/Template.h"

#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/Fields.h"
#include "engine/Json.h"
#include "engine/Scene.h"
#include "engine/device/AppFolders.h"
#include "tests/support/ground/LoggedErrors.h"

#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>

namespace {

enum class Align : int8_t { Left, Middle, Right };
// Checks both ends because the type is signed; a value outside the names gives "" instead of
// reading past the array.
std::string_view EnumName(Align value) {
    static constexpr std::string_view names[] = {"Left", "Middle", "Right"};
    return value >= Align::Left && value <= Align::Right ? names[static_cast<int>(value)] : "";
}

// The default "-" makes a text that no template has set visible in the results.
struct Label : Component {
    std::string text = "-";
    Align align = Align::Left;
    void NameFields(Fields& f) override {
        f("text", text);
        f("align", align);
    }
};
COMPONENT(Label);

struct SkinSetting : DataAsset {
    int shade = 0;
    void NameFields(Fields& f) override { f("shade", shade); }
};

// A plain struct, not a component: it shows that a list of such structs can be read, including
// references inside them.
struct Tab {
    Ref<Label> label;
    Color32 color;
    void NameFields(Fields& f) {
        f("label", label);
        f("color", color);
    }
};

// Has a field of each kind that the tests read. The defaults that aren't zero, such as count 7 and
// the 9 in offset, show whether a missing or refused value leaves the member alone.
struct Panel : Component {
    Ref<Label> title;
    Ref<SceneObject> close, slot;
    std::vector<Tab> tabs;
    std::vector<int> ids;
    float speed = 1;
    uint8_t count = 7;
    Vector3 offset{0, 0, 9};
    Rect area;
    Color color;
    Quaternion turn;
    Ref<SkinSetting> skin;
    std::shared_ptr<TextResource> help;
    std::string seenOnWake;
    void NameFields(Fields& f) override {
        f("title", title);
        f("close", close);
        f("slot", slot);
        f("tabs", tabs);
        f("ids", ids);
        f("speed", speed);
        f("count", count);
        f("offset", offset);
        f("area", area);
        f("color", color);
        f("turn", turn);
        f("skin", skin);
        f("help", help);
    }
    // Tells three cases apart: "" if OnWake hasn't run, "nothing" if it ran before title was
    // linked or without one, and otherwise the title's text.
    void OnWake() override { seenOnWake = title ? title->text : "nothing"; }
};
COMPONENT(Panel);

// Its name starts with a small letter, like the keys for an object's own properties, yet a
// template has to take it as a component.
struct smallName : Component {};
COMPONENT(smallName);

// Gives each test an empty folder and an empty log. The receiver holds `this`, so the destructor
// removes it before the members go; the engine is destroyed after that, when nothing may write to
// `log` any more.
class TemplateTest : public testing::Test {
protected:
    TemplateTest() {
        std::filesystem::remove_all(folder);
        AppFolders::Set(folder);
        PlatformLog::SetReceiver([this](LogKind, std::string_view line) { log += std::string(line) + "\n"; });
    }
    ~TemplateTest() override {
        PlatformLog::SetReceiver(nullptr);
        std::filesystem::remove_all(folder);
    }
    // The name may contain folders, which are created first. The stream is a temporary, so the
    // file is complete and closed when Write returns.
    void Write(const std::string& name, const std::string& text) {
        const std::filesystem::path file = folder + "/" + name;
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << text;
    }
    const std::string folder = testing::TempDir() + "templates";
    std::string log;
    Engine engine;
};

// Refers to its parts in several ways: "Head/Title" is a path, "Close" is a bare name found deeper
// down, and "@Prefabs/Slot" is another template. The offset gives two of three numbers, so z keeps
// its default 9.
const char* const window = R"({
    "Panel": {"title": "Head/Title", "close": "Close", "slot": "@Prefabs/Slot", "speed": 2.5, "offset": [1, 2],
              "tabs": [{"label": "First", "color": "#ff000080"}, {"label": "Second"}], "ids": [3, 4], "count": 200,
              "area": [1, 2, 3, 4], "color": "#ffffff", "turn": 90, "skin": "Settings/Skin", "help": "Help"},
    "children": {
        "Head": {"position": [0, 5], "scale": [-1, 1, 1], "rotation": 90, "layer": 3, "children": {
            "Title": {"Label": {"text": "Hello", "align": "Middle"}},
            "Close": {"active": false}
        }},
        "First": {"Label": [{"enabled": false, "text": "1"}, {"text": "one more"}]},
        "Second": {"Label": {"text": "2"}}
    }
})";

TEST_F(TemplateTest, CopyHasTheFieldsAndRefersToItsOwnParts) {
    Write("UI/Window.json", window);
    Write("Prefabs/Slot.json", R"({"Label": {"text": "slot"}})");
    Write("Settings/Skin.json", R"({"shade": 5})");
    Write("help.txt", "How to");
    // The file is UI/Window.json: capital letters in a path make no difference, and the object is
    // still named after the file, not after the request.
    const auto original = Resources::Load<Panel>("ui/WINDOW");
    ASSERT_TRUE(original) << log;
    EXPECT_EQ(original->seenOnWake, ""); // OnWake isn't called for templates
    // A template isn't part of the scene, not even when inactive objects are included.
    EXPECT_TRUE(Scene::All(true).empty());

    // a copy of the template, and a copy of the copy
    const auto first = Instantiate(original), panel = Instantiate(first);
    EXPECT_EQ(log, "");
    EXPECT_EQ(panel->seenOnWake, "Hello");
    EXPECT_EQ(panel->Object().name, "Window");
    ASSERT_NE(panel, first);
    for (const auto& each : {first, panel}) {
        const auto object = Ref(&each->Object());
        // Looks the parts up below the copy's own root, so a reference that still pointed into the
        // template or into the other copy would fail here.
        EXPECT_EQ(each->title, object->Find("Head/Title")->Get<Label>());
        EXPECT_EQ(each->close, object->Find("Head/Close"));
        EXPECT_FALSE(each->close->ActiveSelf());
        ASSERT_EQ(each->tabs.size(), 2u);
        EXPECT_EQ(each->tabs[0].label, object->Find("First")->Get<Label>());
        // "First" has two labels and the reference takes the first, although that one is disabled.
        EXPECT_FALSE(each->tabs[0].label->Enabled());
        EXPECT_EQ(object->Find("First")->GetAll<Label>().size(), 2u);
        EXPECT_EQ(object->Find("Head")->layer, 3);
        EXPECT_EQ(object->Find("Head")->LocalScale(), Vector3(-1, 1, 1));
    }
    EXPECT_EQ(panel->title->align, Align::Middle);
    EXPECT_EQ(panel->slot, Resources::Load<SceneObject>("Prefabs/Slot")); // references to other templates don't change
    // The last two digits are the alpha: 0x80 is 128.
    EXPECT_EQ(panel->tabs[0].color, Color32(255, 0, 0, 128));
    EXPECT_EQ(panel->ids, (std::vector{3, 4}));
    EXPECT_EQ(panel->count, 200);
    EXPECT_EQ(panel->offset, Vector3(1, 2, 9));
    EXPECT_EQ(panel->area, Rect(1, 2, 3, 4));
    EXPECT_NEAR(panel->turn.EulerAngles().z, 90, 1e-3);
    EXPECT_EQ(panel->skin->shade, 5);
    EXPECT_EQ(panel->help->text, "How to");
}

// A template stands outside the scene, so a search that asked whether objects are active in the
// scene would find nothing in it. Both have to give the same answer: the label in "on" is found
// and the one in "off" is skipped.
TEST_F(TemplateTest, SearchWorksTheSameInATemplateAndItsCopies) {
    Write("a.json", R"({"children": {"off": {"active": false, "Label": {}}, "on": {"smallName": {}, "Label": {}}}})");
    const auto original = Resources::Load<SceneObject>("a");
    for (const auto& each : {original, Instantiate(original)}) {
        EXPECT_TRUE(each->GetInChildren<smallName>());
        EXPECT_EQ(each->GetAllInChildren<Label>().size(), 1u);
    }
    EXPECT_EQ(log, "");
}

// One bad value costs only itself: the rest of the template is still built and can be copied.
// Messages start with the name given to BuildTemplate, here "Odd", followed by the path of the
// field.
TEST_F(TemplateTest, UnknownFieldsAreLoggedAndSkipped) {
    SceneObject* top = BuildTemplate(Json::Parse(R"({"Ghost": {}, "color": 1, "position": "up", "Panel": {
        "title": "Nowhere", "close": ".", "slot": "@None", "speed": "fast", "count": 300, "wings": 2, "skin": "None",
        "ids": [1, "two", 3], "color": "#12", "tabs": {}}, "Label": {"text": 5, "align": "Above"}})"), "Odd");
    const auto panel = Instantiate(Ref(top))->Get<Panel>();
    EXPECT_FALSE(panel->title);
    // "." stands for the object that has the component.
    EXPECT_EQ(panel->close, &panel->Object());
    // 300 doesn't fit uint8_t, so the default stays instead of the wrapped value 44.
    EXPECT_EQ(panel->count, 7);
    // The refused element keeps its place as 0, so the ones after it don't move up.
    EXPECT_EQ(panel->ids, (std::vector{1, 0, 3}));
    for (const char* line :
         {"Odd: no component type Ghost", "Odd has no field color", "Odd.position: can't take \"up\"",
          "Odd: Panel.title: no object Nowhere", "no template None", "Odd: Panel.speed: can't take \"fast\"",
          "Odd: Panel.count: can't take 300", "Odd: Panel has no field wings", "Odd: Panel.ids[1]: can't take \"two\"",
          "Odd: Panel.color: can't take \"#12\"", "Odd: Panel.tabs: can't take {}", "Odd: Label.text: can't take 5",
          "Odd: Label.align: can't take \"Above\""})
        EXPECT_NE(log.find(line), log.npos) << line << " is missing in this log:\n" << log;
}

TEST_F(TemplateTest, TemplatesCanReferToEachOther) {
    // A needs B, and B needs A while A is still loading, so the load has to end without starting A
    // again. "@ui/a" is A itself in other letters and has to give the same object, not a second
    // one.
    Write("UI/A.json", R"({"Panel": {"slot": "@B", "close": "@ui/a"}})");
    Write("B.json", R"({"Panel": {"slot": "@UI/A"}})");
    const auto a = Resources::Load<Panel>("UI/A"), b = Resources::Load<Panel>("B");
    EXPECT_EQ(a->slot, &b->Object());
    EXPECT_EQ(a->close, &a->Object());
    EXPECT_EQ(b->slot, &a->Object());
    EXPECT_EQ(log, "");
}

TEST_F(TemplateTest, DerivedTemplateOverridesOnlySomeValues) {
    // Names with $ are values that a template takes from whoever uses it. With null as its
    // default, the caption leaves Label's own "-" in place.
    Write("Kit/Button.json", R"({"$caption": null, "children": {"Text": {"Label": {"text": "$caption"}}}})");
    // speed comes to 8 / -2 + 7 = 3. "inside" names the node that receives the children a derived
    // template adds, which is why More ends up in Row.
    Write("Kit/Box.json", R"({"$caption": "box", "$n": 8, "Panel": {"speed": "$n/-2+7", "count": 1}, "inside": "Row",
        "children": {"Row": {"children": {
        "Ok": {"like": "Kit/Button", "$caption": "$caption"}, "No": {"like": "Kit/Button"}, "Gone": {},
        "Title": {"position": [1, 2], "Label": {"text": "old", "align": "Right"}, "smallName": {}}}}}})");
    // "change" reaches nodes of the base by name or path. An object there replaces just the values
    // it lists, and null removes a component or a whole node.
    Write("Mine.json", R"({"like": "Kit/Box", "$caption": "mine", "Panel": {"count": 2, "close": "No"}, "change": {
        "Title": {"Label": {"text": "new"}, "smallName": null}, "Gone": null,
        "No/Text": {"Label": {"align": "Middle"}}},
        "children": {"More": {"like": "Kit/Button", "$caption": "more"}}})");
    const auto panel = Instantiate(Resources::Load<Panel>("Mine"));
    EXPECT_EQ(log, "");
    std::string texts;
    for (const auto& each : panel->Object().GetAllInChildren<Label>()) texts += each->text + " ";
    // In order: Ok gets "mine" handed down through Box, No has no caption, Title is changed to
    // "new", and More is added last.
    EXPECT_EQ(texts, "mine - new more ");
    EXPECT_EQ(panel->speed, 3);
    EXPECT_EQ(panel->count, 2);
    EXPECT_EQ(panel->close->GetInChildren<Label>()->align, Align::Middle);
    EXPECT_FALSE(panel->Object().Find("Row/Gone"));
    EXPECT_TRUE(panel->Object().Find("Row/More"));
    // No template sets the field `title`, so it points to the node with this name.
    EXPECT_EQ(panel->title->align, Align::Right);
    EXPECT_EQ(panel->title->Object().LocalPosition(), Vector3(1, 2, 0));
    EXPECT_FALSE(panel->title->Object().Get<smallName>());
    // slot is set by no template and matches no node's name, so it is the one field reported as
    // loose.
    EXPECT_THAT(LooseFields(panel->Object()), testing::ElementsAre(testing::EndsWith("Panel.slot")));
    // The changes belong to Mine; the base template keeps its own text.
    EXPECT_EQ(Resources::Load<Panel>("Kit/Box")->title->text, "old");
}

// Offers an event and an action that templates can connect by name. rope is optional, so leaving
// it empty doesn't make it a loose field.
struct Bell : Component {
    Signal<int> OnRing;
    Ref<SceneObject> rope;
    int answered = 0;
    void Answer() { answered++; }
    void NameFields(Fields& f) override {
        f.Event("OnRing", OnRing);
        f.Action("Answer", &Bell::Answer);
        f.Optional("rope", rope);
    }
};
COMPONENT(Bell);

TEST_F(TemplateTest, WiredEventCallsTheActionInTheSameCopy) {
    const Ref top = BuildTemplate(Json::Parse(R"({"Bell": {}, "on": {"OnRing": "Answer"}})"), "Door");
    const auto first = Instantiate(top)->Get<Bell>(), second = Instantiate(first);
    // Answer takes no argument, so the 5 is dropped. A connection copied together with its old
    // target would raise first's count instead.
    second->OnRing(5);
    EXPECT_EQ(first->answered, 0);
    EXPECT_EQ(second->answered, 1);
    EXPECT_TRUE(LooseFields(*top).empty());
}

// Each case is written as Bad0, Bad1 and so on, and its log has to name both the problem and that
// file. The files are written before the first load.
TEST_F(TemplateTest, ErrorNamesTheBadFile) {
    std::string deep = "{}";
    // 70 levels inside one file, which has to be refused before recursion uses up the stack.
    for (int i = 0; i < 70; i++) deep = R"({"children": {"a": )" + deep + "}}";
    Write("Twice0.json", "{}");
    // Each file uses the one before it twice, so Twice20 would have 2^21 - 1 = 2,097,151 nodes. It
    // is only 20 levels deep, so a limit on depth alone wouldn't stop it.
    for (int i = 1; i <= 20; i++) {
        const std::string half = R"({"like": "Twice)" + std::to_string(i - 1) + "\"}";
        Write("Twice" + std::to_string(i) + ".json", R"({"children": {"a": )" + half + R"(, "b": )" + half + "}}");
    }
    const std::pair<std::string, std::string> cases[] = {
        {R"({"Panel": {"tabs": [{"label": "."}], "tabs": [{}, {}, {}]}})", "\"tabs\" twice"},
        {R"({"Label": {}, "Label": {}})", "\"Label\" twice"},
        {R"({"layer": 40})", "no layer 40"},
        {R"({"like": "Nothing"})", "no template Nothing"},
        {R"({"like": "Bad4"})", "too deep"},
        {deep, "too deep"},
        {R"({"like": "Twice20"})", "too large"},
        {R"({"like": "Twice1", "change": {"c": {}}})", "no node c"},
        {R"({"like": "Twice1", "$tilte": 1})", "nothing uses $tilte"},
        {R"({"Label": {"text": "$what"}})", "no value $what"},
        {R"({"Bell": {}, "on": {"OnKnock": "Answer"}})", "no event OnKnock"},
    };
    for (size_t i = 0; i < std::size(cases); i++) Write("Bad" + std::to_string(i) + ".json", cases[i].first);
    for (size_t i = 0; i < std::size(cases); i++) {
        // Without this, a message from an earlier case could satisfy a later one.
        log.clear();
        Resources::Load<SceneObject>("Bad" + std::to_string(i));
        EXPECT_NE(log.find(cases[i].second), log.npos) << log;
        EXPECT_NE(log.find("Bad" + std::to_string(i)), log.npos) << log;
        LoggedErrors().Take();
    }
}

TEST_F(TemplateTest, SavedFieldsReadBackTheSame) {
    Panel panel;
    panel.tabs.resize(1);
    panel.speed = 0.1f;
    panel.ids = {1, -2};
    panel.color = {0.5f, 0, 1, 1};
    const Json saved = ToJson(panel);
    // The shortest text that reads back as the same float, not the digits of 0.1f widened to a
    // double.
    EXPECT_EQ(saved["speed"].Dump(), "0.1");
    Panel read;
    FromJson(read, saved, "saved");
    // Compares the two as JSON, which covers the fields listed in NameFields.
    EXPECT_EQ(ToJson(read), saved);
}

TEST_F(TemplateTest, PositionIsSetBeforeOnWake) {
    struct Where : Component {
        Vector3 woken;
        void OnWake() override { woken = Object().Position(); }
    };
    auto parent = SceneObject::Create("parent"), original = SceneObject::Create("original");
    parent->SetLocalPosition({10, 0, 0});
    original->Add<Where>();
    // The position given here is in world space: the parent stands at x = 10, yet the copy wakes
    // at x = 1.
    EXPECT_EQ(Instantiate(original, {1, 2, 3}, {}, parent)->Get<Where>()->woken, Vector3(1, 2, 3));
    original->SetLocalPosition({1, 0, 0});
    // Without a position the copy keeps its local one below the new parent, so x is 10 + 1 = 11.
    EXPECT_EQ(Instantiate(original, parent)->Get<Where>()->woken, Vector3(11, 0, 0));
    EXPECT_FALSE(Instantiate(Ref<SceneObject>()));
}

// The callbacks run inside engine.Frame, in the order of the requests. A missing file still calls
// back, with null, while a request whose owner has been destroyed is dropped.
TEST_F(TemplateTest, AsyncLoadArrivesInALaterFrameUnlessItsOwnerIsGone) {
    Write("Text.txt", "text");
    auto owner = SceneObject::Create("owner"), gone = SceneObject::Create("gone");
    std::string seen;
    const auto note = [&](const std::shared_ptr<TextResource>& loaded) { seen += loaded ? loaded->text : "none"; };
    Resources::LoadAsync<TextResource>("text", owner.Get(), note);
    Resources::LoadAsync<TextResource>("missing", owner.Get(), note);
    Resources::LoadAsync<TextResource>("text", gone.Get(), note);
    DestroyNow(gone);
    EXPECT_EQ(seen, "");
    engine.Frame();
    EXPECT_EQ(seen, "textnone");
}

TEST_F(TemplateTest, OnlyUnusedResourcesAreReleased) {
    Write("A.txt", "a");
    Write("B.txt", "b");
    Write("T.json", "{}");
    const auto a = Resources::Load<TextResource>("A");
    // Only a weak pointer is kept, so nothing but the cache holds B when ReleaseUnused runs.
    const std::weak_ptr<TextResource> b = Resources::Load<TextResource>("B");
    const auto top = Resources::Load<SceneObject>("T");
    EXPECT_EQ(Resources::Load<TextResource>("a"), a);
    Resources::ReleaseUnused();
    EXPECT_TRUE(b.expired());
    EXPECT_TRUE(top);
    // The same pointer shows that A stayed in the cache, while B is read from its file again.
    EXPECT_EQ(Resources::Load<TextResource>("A"), a);
    EXPECT_EQ(Resources::Load<TextResource>("B")->text, "b");
}

} // namespace
