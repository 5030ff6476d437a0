#include "ground/ui/widgets/toolkit/DoubleTap.h"

#include "engine/Clock.h"
#include "engine/PerRun.h"
#include "engine/SceneObject.h"
#include "engine/SeenTime.h"
#include "engine/draw/Screen.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"

namespace {

// In seconds. A tap is a second half if the last tap that counted was less than Longest ago; or less than LongestBurst,
// if the previous tap was less than InBurst ago.
constexpr float Longest = 0.3f, LongestBurst = 0.5f, InBurst = 0.18f;

struct Tap {
    Vector2 pixel;
    Ref<Kit2dUIItem> item, list; // `list` contains the row that was tapped
    std::string name;
    // Seconds during which anything that this tap opened ignores touches; doesn't count down while input is off.
    float left = 0;
    float age = 0;                        // in seconds
    bool isSecond = false, isNow = false; // isNow: it is being handled at the moment

    /// Also recognises the button if its list was rebuilt meanwhile, for example after a purchase.
    bool WasOn(const Ref<Kit2dUIItem>& other) const {
        if (!other || item) return other && item == other;
        return list && other->Object().name == name && other->Object().IsBelow(list->Object());
    }
};
PerRun<Tap> last;
PerRun<float> sinceCounted; // seconds since the last tap that counted
PerRun<bool> isSecondPress; // whether the press that is being handled is a second half
PerRun<int> lastFrame;

bool FollowsInHaste(Vector2 pixel, const Ref<Kit2dUIItem>& on) {
    const bool isHasty = *sinceCounted < (last->age < InBurst ? LongestBurst : Longest);
    return isHasty && DoubleTap::IsSamePlace(pixel, last->pixel) && last->WasOn(on);
}

} // namespace

bool DoubleTap::IsSamePlace(Vector2 a, Vector2 b) {
    return (a - b).Length() < static_cast<float>(std::min(Screen::Width(), Screen::Height())) / 15;
}

void DoubleTap::NotePress(Vector2 pixel, const Ref<Kit2dUIItem>& on) { *isSecondPress = FollowsInHaste(pixel, on); }

void DoubleTap::Note(Vector2 pixel, const Ref<Kit2dUIItem>& on) {
    const auto above = on ? on->Object().Parent() : nullptr;
    const bool isSecond = FollowsInHaste(pixel, on);
    *last = {pixel, on, above ? above->GetInParents<Kit2dUIItem>() : nullptr, on ? on->Object().name : "", Longest};
    last->isSecond = isSecond;
    last->isNow = true;
    if (!isSecond) *sinceCounted = 0;
}

void DoubleTap::OnAnswered() { *isSecondPress = last->isNow = false; }

void DoubleTap::OnRowsMovedUp(const SceneObject& list) {
    const auto& hit = last->item ? last->item : last->list;
    if (hit && hit->Object().IsBelow(list)) Note(last->pixel, nullptr);
}

void DoubleTap::LetTimePass(bool isInputOn) {
    if (std::exchange(*lastFrame, Clock::FrameCount()) == Clock::FrameCount()) return;
    const float passed = SeenSeconds();
    *sinceCounted += passed;
    last->age += passed;
    if (isInputOn) last->left -= passed;
}

bool DoubleTap::IsSecondHalf() { return *isSecondPress || (last->isNow && last->isSecond); }

void DoubleTap::CountIt() {
    *isSecondPress = false;
    if (!last->isNow) return;
    last->isSecond = false;
    *sinceCounted = 0;
}

void DoubleTap::OnPressedByItself(const Kit2dUIItem& item) {
    if (!last->item || !last->item->Object().IsBelow(item.Object())) CountIt();
}

bool DoubleTap::HasJustUncovered(Vector2 pixel) {
    return last->left > 0 && IsSamePlace(pixel, last->pixel) && !last->WasOn(Kit2dUIManager::ItemAt(pixel)) &&
           // if not, the second tap hit a neighbouring button, as on a keyboard
           !last->WasOn(Kit2dUIManager::ItemAt(last->pixel));
}
