/*
 * Runs the steps that wait for something or animate it. Lasting keeps the time, shows the prompts
 * and runs the callbacks, while the other steps add a condition that calls End. An interruption
 * leads to End too, so the clean-up is in one place.
 */
#include "features/gacha/show/ShowSteps.h"

#include "engine/SceneObject.h"
#include "engine/draw/DrawStats.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/sound/SoundManager.h"

namespace ShowSteps {

void Lasting::ShowPrompts(bool on) {
    for (const auto& prompt : prompts)
        if (prompt) prompt->Object().SetActive(on);
}

void Lasting::StartTask() {
    ShowPrompts(true);
    if (begin) begin();
}

void Lasting::Update(float dt) {
    time += dt;
    for (const auto& prompt : prompts) prompt->SetAlpha(pulse(time));
    if (update) update(time);
}

void Lasting::End() {
    // An interruption after the normal end must not run `end` twice.
    if (IsFinished()) return;
    SetState(ProcessState::Finish);
    ShowPrompts(false);
    if (end) end();
}

void Pull::StartTask() {
    lever->OnDown.Add(this, [this] { from = lever->Touch().position.x; });
    Lasting::StartTask();
}

void Pull::Update(float dt) {
    constexpr float way = 20; // how far the player must drag the lever, in screen pixels
    Lasting::Update(dt);
    // Before the first press `from` is infinite, so the difference can't reach the limit. A drag
    // that starts at x = 100 ends the step at 120.
    if (lever->IsPressed() && lever->Touch().position.x - from >= way) End();
}

void Pull::End() {
    if (lever) lever->OnDown.RemoveOwner(this);
    Lasting::End();
}

std::shared_ptr<Process> PicturesLoaded() {
    constexpr float longest = 3; // a broken picture never loads
    return std::make_shared<Until>([frame = 0](float time) mutable {
        // Even with nothing to load, the step lasts until its third check.
        return ++frame > 2 && (drawStats.texturesToCome == 0 || time > longest);
    });
}

std::shared_ptr<Process> TurnLever(Ref<SceneObject> lever, float seconds, std::function<float(float)> angle) {
    const auto step = std::make_shared<Until>([=](float time) { return time > seconds; });
    step->begin = [] { SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_LEVER_ROTATE); };
    step->update = [=](float time) { lever->SetLocalRotation(Quaternion::Euler(0, 0, -angle(time))); };
    step->end = [=] {
        if (lever) lever->SetLocalRotation({});
    };
    return step;
}

} // namespace ShowSteps
