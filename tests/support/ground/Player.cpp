#include "tests/support/ground/Player.h"

#include "engine/Rects.h"
#include "engine/Scene.h"
#include "engine/device/Input.h"
#include "engine/device/OnScreenKeyboard.h"
#include "engine/draw/Screen.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"
#include "tests/support/ground/GivenScreen.h"
#include "tests/support/ground/Sight.h"

using namespace Sight;

static double GivenFrameTime() {
    const char* const perSecond = std::getenv("FPS");
    return 1 / std::max(1.0, perSecond ? std::atof(perSecond) : 30);
}
static const double FrameTime = GivenFrameTime();

Target::Target(int textId) : text(cText::GetText(textId, "text " + std::to_string(textId))) {}

Target Target::Nth(int index) const {
    Target narrowed = *this;
    narrowed.nth = index;
    return narrowed;
}

Target Target::Beside(std::string caption) const {
    Target narrowed = *this;
    narrowed.beside = std::move(caption);
    return narrowed;
}

namespace {

using Objects = std::vector<Ref<SceneObject>>;

// Texts are compared without spaces, as lines may wrap anywhere.
std::string Squeezed(std::string text) {
    std::erase_if(text, [](char each) { return each == ' ' || each == '\n'; });
    return text;
}

bool Holds(const std::string& shown, const std::string& part) {
    return Squeezed(shown).find(Squeezed(part)) != std::string::npos;
}

// Compares with the visible text and with the original one, which may contain markup or be cut off on the screen.
bool Says(const Text& text, const std::string& part) { return Holds(text.shown, part) || text.mesh->Text() == part; }

bool IsNamed(const SceneObject& object, std::string_view path) {
    const size_t slash = path.rfind('/');
    if (object.name == path) return true;
    if (slash == path.npos || object.name != path.substr(slash + 1)) return false;
    for (auto above = object.Parent(); above; above = above->Parent())
        if (IsNamed(*above, path.substr(0, slash))) return true;
    return false;
}

/// Keeps only the objects that are closest in the scene tree to this visible caption.
void KeepBeside(Objects& objects, const std::string& caption) {
    std::map<SceneObject*, int> depths;
    int deepest = 1;
    for (const Text& text : SeenTexts())
        for (const auto& each : Says(text, caption) ? objects : Objects{}) {
            int shared = 0;
            for (auto above = each; above; above = above->Parent()) shared += text.mesh->Object().IsBelow(*above);
            depths[each.Get()] = std::max(depths[each.Get()], shared);
            deepest = std::max(deepest, depths[each.Get()]);
        }
    std::erase_if(objects, [&](const auto& each) { return depths[each.Get()] < deepest; });
}

/// All nodes that the target may refer to, including hidden ones.
Objects Meant(const Target& target) {
    if (target.object.InstanceId()) return target.object ? Objects{target.object} : Objects{};
    const std::string caption = Squeezed(target.text);
    Objects found;
    for (const auto& text : Scene::FindAll<CustomTextMesh>(true)) {
        if (!text) continue;
        const bool active = text->Object().ActiveInScene();
        if (text->Text() == target.text || (active && Squeezed(text->ShownText()) == caption))
            found.push_back(&text->Object());
        for (const auto& link : text->GetCommonButtons(caption))
            if (link) found.push_back(&link->Object());
    }
    for (SceneObject* each : Scene::All(true))
        if (IsNamed(*each, target.text)) found.push_back(each);
    if (!target.beside.empty()) KeepBeside(found, target.beside);
    return found;
}

Ref<Kit2dUIItem> ItemOf(const SceneObject& object) {
    if (const auto own = object.Get<Kit2dUIItem>()) return own;
    if (const auto below = object.GetInChildren<Kit2dUIItem>(!object.ActiveInScene())) return below;
    const auto above = object.GetInParents<Kit2dUIItem>();
    // a text in a list isn't a caption of the whole list
    return above && !above->registerPressFromChildren ? above : nullptr;
}

Reach Aim(const Target& target) {
    std::vector<Ref<Kit2dUIItem>> reachable;
    std::set<std::string> refusals;
    for (const auto& object : Meant(target)) {
        const auto item = ItemOf(*object);
        std::string whyNot = item ? ReachOf(*item).whyNot : "is no button";
        if (whyNot.empty() && !object->ActiveInScene()) whyNot = "is hidden";
        if (!whyNot.empty()) refusals.insert(PathOf(item ? item->Object() : *object) + " " + whyNot);
        else if (!std::ranges::count(reachable, item)) reachable.push_back(item);
    }
    if (reachable.empty()) {
        std::string all;
        for (const std::string& each : refusals) all += (all.empty() ? "" : "; ") + each;
        return {{}, all.empty() ? "nothing has that caption or name" : all};
    }
    if (target.nth >= std::ssize(reachable)) return {{}, "only " + std::to_string(reachable.size()) + " can be tapped"};
    if (target.nth < 0 && reachable.size() > 1)
        return {{}, std::to_string(reachable.size()) + " fit, such as " + PathOf(reachable[0]->Object()) + " and " +
                        PathOf(reachable[1]->Object()) + ": say which with Nth or Beside"};
    if (!Kit2dUIManager::Instance()->InputFinalEnabled()) return {{}, "input is off, as while a reply is awaited"};
    std::ranges::stable_sort(reachable, ReadsBefore, [](const auto& item) { return TouchArea(*item); });
    return ReachOf(*reachable[static_cast<size_t>(std::max(0, target.nth))]);
}

Vector2 ToPixel(Vector2 place) { return CenterOf(WholeScreen()) + place * LayoutPixel(); }
Vector2 ToPlace(Vector2 pixel) { return (pixel - CenterOf(WholeScreen())) / LayoutPixel(); }

} // namespace

void Player::GiveUp(const std::string& why, Here here) {
    const std::string message = why + "\nOn the screen: " + testing::PrintToString(Shown());
    const auto line = static_cast<int>(here.line());
    ADD_FAILURE_AT(here.file_name(), line) << message;
    throw testing::AssertionException({testing::TestPartResult::kFatalFailure, here.file_name(), line, why.c_str()});
}

// Time

double SlowLine() {
    static const char* const delay = std::getenv("DELAY");
    return delay ? std::atof(delay) : 0;
}

void Player::Wait(double seconds) {
    if (seconds > 0.1) seconds += 2 * SlowLine(); // shorter pauses stay exact, as in a double tap
    const long frames = std::max(std::lround(seconds / FrameTime), seconds > 0 ? 1L : 0L);
    for (long i = 0; i < frames; i++) Step(FrameTime);
}

bool Player::Within(double seconds, const std::function<bool()>& done) {
    seconds += 2 * SlowLine();
    for (Step(0); !done(); seconds -= FrameTime) {
        if (seconds <= 0) return false;
        Step(FrameTime);
    }
    return true;
}

void Player::WaitFor(const Target& part, Here here) {
    if (!Within(Patience, [&] { return Sees(part); })) GiveUp("\"" + part.text + "\" doesn't show.", here);
}

void Player::WaitUntilGone(const Target& part, Here here) {
    if (!Within(Patience, [&] { return !Sees(part); })) GiveUp("\"" + part.text + "\" doesn't go.", here);
}

// Touch

std::string Player::WhyNot(const Target& target) {
    Step(0);
    return Aim(target).whyNot;
}

/// With RESIZE=1, the player has a desktop, and changes the window's shape before each tap. Returns whether it changed.
static bool ChangeShape() {
    static const bool isOn = std::getenv("RESIZE");
    if (!isOn || !Input::Touches().empty()) return false;
    constexpr std::pair<int, int> shapes[] = {{960, 720}, {1800, 720}, {1280, 720}};
    static size_t next = 0;
    const auto [longer, shorter] = shapes[next++ % std::size(shapes)];
    Screen::Height() > Screen::Width() ? Screen::Resize(shorter, longer) : Screen::Resize(longer, shorter);
    return true;
}

Vector2 Player::PlaceOf(const Target& target, Here here) {
    if (ChangeShape()) Wait(0.2); // a menu needs a few frames to arrange itself again
    Reach reach;
    const auto isThere = [&] {
        reach = Aim(target);
        return reach.whyNot.empty() && !DoubleTap::HasJustUncovered(reach.pixel);
    };
    if (!Within(Patience, isThere))
        GiveUp("Can't touch \"" + target.text + "\": " + reach.whyNot + ".", here);
    return ToPlace(reach.pixel);
}

void Player::Press(Vector2 place, int finger) {
    Input::Feed({finger, Touch::Phase::Began, fingers[finger] = ToPixel(place)});
    Step(0); // no time passes, so a moving target is still under the finger
}

void Player::Move(Vector2 place, int finger) {
    Input::Feed({finger, Touch::Phase::Moved, fingers[finger] = ToPixel(place)});
    Step(FrameTime);
}

void Player::Lift(int finger) {
    Input::Feed({finger, Touch::Phase::Ended, fingers[finger]});
    Step(0);
    Step(FrameTime); // in this frame, closed windows disappear and opened ones start
}

void Player::Tap(const Target& target, Here here) { TapAt(PlaceOf(target, here)); }

bool Player::TryTap(const Target& target) {
    Reach reach;
    const auto isDecided = [&] {
        reach = Aim(target);
        return !reach.whyNot.empty() || !DoubleTap::HasJustUncovered(reach.pixel);
    };
    if (!Within(Patience, isDecided) || !reach.whyNot.empty()) return false;
    TapAt(ToPlace(reach.pixel));
    return true;
}

void Player::Hold(const Target& target, double seconds, Here here) {
    Press(PlaceOf(target, here));
    Wait(seconds);
    Lift();
}

void Player::Swipe(Vector2 from, Vector2 by, double rest) {
    constexpr int steps = 5;
    Press(from);
    for (int i = 1; i <= steps; i++) Move(from + by * (static_cast<float>(i) / steps));
    Wait(rest);
    Lift();
}

void Player::Drag(const Target& target, Vector2 by, Here here) { Swipe(PlaceOf(target, here), by, 0.7); }
void Player::Flick(const Target& target, Vector2 by, Here here) { Swipe(PlaceOf(target, here), by, 0); }

void Player::TurnWheel(const Target& target, float notches, Here here) {
    Input::Feed(Input::Wheel{notches, ToPixel(PlaceOf(target, here))});
    Step(FrameTime);
}

void Player::ScrollTo(const Target& target, const Target& list, Vector2 step, Here here) {
    for (int drags = 0; !Sees(target) && !CanTap(target); drags++) {
        if (drags == 60) GiveUp("Scrolling \"" + list.text + "\" doesn't bring \"" + target.text + "\".", here);
        Drag(list, step, here);
    }
}

void Player::Type(const Target& field, const std::string& text, Here here) {
    Tap(field, here);
    if (!OnScreenKeyboard::Visible()) GiveUp("Tapping \"" + field.text + "\" opens no keyboard.", here);
    for (int i = 0; i < 1000; i++) OnScreenKeyboard::Press(OnScreenKeyboard::Key::Backspace);
    OnScreenKeyboard::Type(text);
    Step(FrameTime);
    OnScreenKeyboard::Press(OnScreenKeyboard::Key::Enter);
    Step(FrameTime);
}

void Player::Back() {
    Step(0);
    Input::Feed(Input::Key::Escape);
    Wait(0.2); // the key is polled, and ignored for a moment after a press
}

// Sight

std::vector<std::string> Player::Shown() {
    Step(0);
    std::vector<std::string> shown;
    for (const Text& each : SeenTexts()) shown.push_back(each.shown);
    return shown;
}

bool Player::Sees(const Target& part) {
    Step(0);
    return std::ranges::any_of(SeenTexts(), [&](const Text& each) { return Says(each, part.text); });
}

std::string Player::Read(const Target& node, Here here) {
    Step(0);
    Objects meant = Meant(node);
    if (meant.empty()) GiveUp("Can't read \"" + node.text + "\": nothing has that name.", here);
    std::vector<std::pair<Ref<SceneObject>, std::string>> read; // in reading order
    for (const Text& text : SeenTexts()) {
        const auto holder = std::ranges::find_if(meant, [&](auto& each) { return text.mesh->Object().IsBelow(*each); });
        if (holder == meant.end()) continue;
        const auto known = std::ranges::find_if(read, [&](auto& each) { return each.first == *holder; });
        if (known == read.end()) read.emplace_back(*holder, text.shown);
        else known->second += " " + text.shown;
    }
    if (node.nth < 0 && read.size() > 1)
        GiveUp("Can't read \"" + node.text + "\": several fit; say which with Nth or Beside.", here);
    const auto index = static_cast<size_t>(std::max(0, node.nth));
    return index < read.size() ? read[index].second : "";
}

void Player::UseScreen(int width, int height) {
    const GivenScreen given;
    if (width == 1280 && height == 720) Screen::Resize(given.longer, given.shorter);
    else if (width == 720 && height == 1280) Screen::Resize(given.shorter, given.longer);
    else Screen::Resize(width, height);
    Step(FrameTime);
    Step(FrameTime);
}
