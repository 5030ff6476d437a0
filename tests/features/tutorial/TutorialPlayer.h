#pragma once
#include "features/tutorial/scripts/main/MainTutorialStepController.h"
#include "game/tutorial/TutorialGameWorldUI.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "sample/server/tutorial/FirstSteps.h"
#include "tests/support/FieldTest.h"
#include "tests/support/Pad.h"

/// A player who does exactly what the tutorial asks: taps where it points, reads its dialogs, and moves the joystick as
/// the finger shows.
template <class World>
class Following : public World {
protected:
    using World::World, World::CanTap, World::TryTap, World::Tap, World::TapAt, World::Wait, World::Press, World::Move, World::Lift,
        World::Picture;
    static TutorialManager& Tutorial() { return *TutorialManager::Instance(); }
    static Ref<TutorialGameWorldUI> Overlay() { return Tutorial().OpenTutorialUI(); }

    /// Does the next thing that the tutorial asks for, if there is any.
    void Follow() {
        for (const char* answer : {"Complete", "Accept", "Next"})
            if (TryTap(answer)) return;
        if (!Overlay()) return;
        if (Overlay()->HasFakeButton() && CanTap(Overlay()->FakeButtonItem())) {
            if (takesPictures) TakePicture();
            return Tap(Overlay()->FakeButtonItem());
        }
        if (!Overlay()->IsMasking() && Tutorial().tutorialStep() == 8) return WatchTheDraw();
        if (TryTap("npcTouch")) return;
        if (Overlay()->IsFingerShown()) return Push({0, 40}, 0.2);
        if (const auto person = Overlay()->Object().Find("npcTouch"); person->ActiveSelf())
            Push({person->Position().x > 0 ? 40.f : -40.f, 0}, 1); // walks towards the person, who is off the screen
    }
    void WatchTheDraw() {
        PullTheLever(*this);
        Wait(0.2);
        TapAt({0, -60});
        Wait(0.2);
        TryTap("Show all");
    }
    void Push(Vector2 way, double seconds) { PushPad(*this, way, seconds); }
    /// Only the overlay's buttons are checked, as the rest is blocked on purpose.
    void TakePicture() {
        std::vector<std::string> behind{"BattleFieldUI"};
        for (const auto& each : OrvaneUIManager::Instance()->ItemList(OrvaneUIManager::normal))
            behind.push_back(each->Object().name);
        Picture(pictureName + "-" + std::to_string(Tutorial().tutorialStep()) + "-" + std::to_string(++pictures),
                behind);
    }
    bool FollowUntil(double seconds, const std::function<bool()>& holds) {
        for (; seconds > 0; seconds -= 0.25) {
            if (holds()) return true;
            Follow();
            Wait(0.25);
        }
        return holds();
    }
    bool takesPictures = false;
    std::string pictureName = "step";
    int pictures = 0;
};

/// A player who starts in the field, at any step of the tutorial.
class TutorialPlayer : public Following<FieldTest> {
protected:
    using Following<FieldTest>::Following;
    /// Joins with a new character whose account has reached that step; `more` gives the items of the earlier steps.
    void JoinAtStep(int step, Hero hero = {}) {
        hero.more = [step, more = hero.more](::User& user, OwnedCharacter& made) {
            FirstSteps::Of(user).step = step;
            FirstSteps::Undress(user, made);
            if (more) more(user, made);
        };
        Join(hero);
    }
};
