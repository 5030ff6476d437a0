/*
 * Plays the flying tails, the explosion and the darkening background, and restores the slots
 * afterwards. Both Init methods go through Begin and lead to Explode, either at once or when the
 * first tail arrives; the end of the target effect's lifetime then calls Close. Lift and SendTail
 * record what they change in `lifted` and `blocked`, and PutBack undoes it from Close or
 * OnDestroy.
 */
#include "features/items/improve/UpgradeUIEffect.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Lerp.h"
#include "engine/PerRun.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/effects/EffectManager.h"
#include "game/effects/components/OrvaneUIEffect.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/slots/CommonSlot.h"

COMPONENT(UpgradeUIEffect);

using enum UpgradeUIEffect::eUpgradeFXStyle;

static constexpr float SlotThickness = 3;

static void Adorn(const OrvaneUIEffect& node, UpgradeUIEffect::eUpgradeFXStyle style) {
    static constexpr const char* names[] = {"UI_FX_UpGrade_Explosion_Blue", "UI_FX_UpGrade_Tail_Blue",
                                            "UI_FX_UpGrade_Explosion_Yellow", "UI_FX_UpGrade_Tail_Yellow",
                                            "UI_FX_UpGrade_Explosion"};
    // The enum's values index the names, so both must keep the same order. A value beyond the
    // table creates no effect.
    const auto index = static_cast<size_t>(style);
    if (index < std::size(names)) EffectManager::Instance()->CreateUIEffect(names[index], &node.Object(), false);
}

void UpgradeUIEffect::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("background", background);
    f("targetFX", targetFX);
    f("materialFX", materialFX);
}

void UpgradeUIEffect::Init(Ref<SceneObject> target, const std::vector<Ref<CommonSlot>>& mate, int mateCnt,
                           eUpgradeFXStyle style, std::function<void()> OnAction) {
    // Has to come first: it moves targetFX to the target, and SendTail reads that position as the
    // tails' destination.
    Begin(target, std::move(OnAction));
    const auto explosion = style == Material_FX_BLUE ? Target_FX_BLUE : Target_FX_YELLOW;
    materialFX->OnCurAnimAction = Bound(this, [=, this] { Explode(explosion); });
    int tails = 0;
    // Null slots are skipped without counting: with mateCnt 2 and the slots null, A, B, C, tails
    // leave from A and B.
    for (const auto& slot : mate)
        if (slot && tails < mateCnt) {
            SendTail(*slot, style);
            ++tails;
        }
    // Without a tail nothing would trigger the explosion, so it starts at once, and the fade lasts
    // only as long as the target effect.
    if (tails == 0) Explode(explosion);
    const float flight = tails == 0 ? 0 : materialFX->curAnimActiveTime;
    CoroutineManager::Instance()->AddCoroutine(this, FadeIn(flight + targetFX->lifeTime));
}

void UpgradeUIEffect::Init(Ref<SceneObject> target, std::function<void()> OnAction) {
    Begin(target, std::move(OnAction));
    Explode(Target_FX);
    CoroutineManager::Instance()->AddCoroutine(this, FadeIn(targetFX->lifeTime));
}

void UpgradeUIEffect::Begin(Ref<SceneObject> target, std::function<void()> OnAction) {
    OnFXEndEvent = std::move(OnAction);
    if (target) Lift(target, *targetFX);
}

void UpgradeUIEffect::SendTail(CommonSlot& material, eUpgradeFXStyle style) {
    const auto tail = Instantiate(materialFX, materialFX->Object().Parent());
    tail->Object().SetActive(true);
    // All tails arrive at the same time, so only the first one triggers the explosion.
    tail->OnCurAnimAction = std::exchange(materialFX->OnCurAnimAction, {});
    Lift(&material.Object(), *tail);
    material.m_btnSlot->SetBlock(true);
    blocked.push_back(material.m_btnSlot);
    // Read after Lift, which has moved the tail to the material. Both positions are local, so the
    // tail and targetFX need parents with the same local space.
    tail->curAnimStartPos = tail->Object().LocalPosition();
    tail->curAnimDestPos = targetFX->Object().LocalPosition();
    Adorn(*tail, style);
    tail->Play();
}

void UpgradeUIEffect::Explode(eUpgradeFXStyle style) {
    Adorn(*targetFX, style);
    targetFX->OnLiftTimeAction = Bound(this, [this] { Close(); });
    targetFX->Play();
}

/// Moves the slot directly behind the effect, and the effect to the slot's position.
void UpgradeUIEffect::Lift(Ref<SceneObject> slot, OrvaneUIEffect& to) {
    // With a slot at depth 40 and an effect at -10, the slot goes to -7 and the effect stays at
    // -10. Only the slot's old depth is saved, since its x and y don't change.
    const Vector3 place = slot->Position();
    lifted.push_back({slot, place.z});
    const float depth = to.Object().Position().z;
    slot->SetPosition({place.x, place.y, depth + SlotThickness});
    to.Object().SetPosition({place.x, place.y, depth});
}

// Both lists are emptied on the way, so a second call, as when OnDestroy follows Close, does
// nothing.
void UpgradeUIEffect::PutBack() {
    for (const auto& [slot, depth] : std::exchange(lifted, {}))
        if (slot) slot->SetPosition({slot->Position().x, slot->Position().y, depth});
    for (const auto& button : std::exchange(blocked, {}))
        if (button) button->SetBlock(false);
}

Routine UpgradeUIEffect::FadeIn(float duration) {
    // A duration of 0 skips the loop, and with it the division.
    for (float time = 0; time < duration; time += Clock::DeltaTime()) {
        background->SetAlpha(Clamp01(time / duration));
        co_yield nullptr;
    }
}

void UpgradeUIEffect::Close() {
    // The event is taken out before it is called, so closing again doesn't repeat it. The slots
    // are still lifted while it runs.
    if (const auto ended = std::exchange(OnFXEndEvent, {})) ended();
    PutBack();
    OrvaneUIControl::Close();
}

void UpgradeUIEffect::OnDestroy() {
    PutBack();
    // FadeIn runs on the manager and uses `background`, so it has to be stopped before this object
    // goes.
    if (const auto runner = CoroutineManager::Instance()) runner->RemoveAllCoroutines(this);
    OrvaneUIControl::OnDestroy();
}
