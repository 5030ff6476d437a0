#include "game/character/combat/ComboCounter.h"

#include "engine/AnimationCurve.h"
#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/Layers.h"
#include "engine/Lerp.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Debugs.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

namespace {

constexpr float comboContinueTime = 3, popDuration = 0.4f;
constexpr int comboShowStartCount = 3, comboExpressionChangeInterval = 15;
constexpr const char* Phrases[] = {"scene_text_4", "scene_text_1", "scene_text_2", "scene_text_5", "scene_text_8"};
constexpr int damageMaxIncreaseAmount = std::size(Phrases);
constexpr Vector3 comboCountAnimStartScale{2, 2, 2}, comboCountAnimEndScale{1, 1, 1};

const AnimationCurve comboCountAnimSpeed = AnimationCurve::EaseInOut();
const AnimationCurve comboAppearScaleX{{{0, 1.3f}, {0.4f, 1}}};
const AnimationCurve comboAppearRotationX{{{0, 90}, {0.4f, 0}}};
const AnimationCurve comboPhraseAppearScaleX{{{0, 0}, {0.4f, 1.2f}, {0.7f, 1}}};
const AnimationCurve comboDamageAppearRotationX{{{0, 90}, {0.3f, 0}}};

/// Moves from one point to another on an arc around the origin.
Vector3 Slerp(Vector3 from, Vector3 to, float t) {
    const float turn = std::atan2(from.x * to.y - from.y * to.x, from.x * to.x + from.y * to.y);
    const float angle = std::atan2(from.y, from.x) + turn * t;
    const float length = Lerp(std::hypot(from.x, from.y), std::hypot(to.x, to.y), t);
    return {std::cos(angle) * length, std::sin(angle) * length, Lerp(from.z, to.z, t)};
}

} // namespace

void ComboCounter::OnWake() {
    BundlePatchManager::Instance()->OnDownloadEndAssetBundles.Add(this, [this] { CreateUIResource(true); });
    GameSettingsManager::Instance()->OnStartMapChange.Add(this, &ComboCounter::Reset);
    OrvaneUIManager::Instance()->uiCamera->OnScreenExtentsChange.Add(
        this, [this](auto...) { UiCamera_OnScreenExtentsChange(); });
    CreateUIResource(true); // create it now: the first hit comes long after the download
}

void ComboCounter::CreateUIResource(bool isBundle) {
    const auto original = BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicUI,
                                                                                     "ComboContainerUIView");
    if (!original) return Debugs::LogError(Format("AssetBundle 'ComboContainerUIView' Load Fail! {0}", isBundle));
    Destroy(container);
    container = Instantiate(original, &Object());
    Object().SetLayerOfTree(Layers::ByName("UI"));
    comboExpressionTextSprite = container->Find("ComboExpression")->Get<Kit2dSprite>();
    comboImage = container->Find("ComboImage")->Get<Kit2dSprite>();
    comboCountSprite = container->Find("ComboCountText")->Get<CustomTextMesh>();
    animStart = container->Find("AnimTrans/startPos");
    animEnd = container->Find("AnimTrans/endPos");
    originScale = container->LocalScale();
    UiCamera_OnScreenExtentsChange();
    Reset();
}

void ComboCounter::UiCamera_OnScreenExtentsChange() {
    const Kit2dCamera& camera = *OrvaneUIManager::Instance()->uiCamera;
    // Above the buttons, below the push bar and behind the rest of the HUD; at the edge, where the fewest monsters are.
    // In portrait, below the target's health bar.
    const Rect game = camera.GameScreenExtents();
    const Vector2 place = camera.ShowsPortrait() ? Vector2{0.76f, 0.525f} : Vector2{0.915f, 0.465f};
    Object().SetLocalPosition({game.x + game.width * place.x, game.y + game.height * place.y, 10});
    if (container) container->SetLocalScale(camera.ShowsPortrait() ? Vector3{1.5f, 1.5f, 1} : originScale);
}

int ComboCounter::phraseIndex() const {
    return std::min(currentComboCount / comboExpressionChangeInterval, damageMaxIncreaseAmount);
}

float ComboCounter::Remaining() const { return lastHitTime + comboContinueTime - Clock::Time(); }

void ComboCounter::AddCombo(int count) {
    if (Remaining() <= 0) Reset(); // the combo may have ended in this frame, before OnFrame has reset it
    currentComboCount += count;
    lastHitTime = Clock::Time();
    popTime = Clock::UnscaledTime();
    if (!container) return;
    comboCountSprite->SetText(std::to_string(currentComboCount));
    Animate();
}

void ComboCounter::Reset() {
    currentComboCount = 0;
    appearTime = phraseTime = std::nullopt;
    if (!container) return;
    PopNumber(popDuration);
    SetAlpha(1);
    comboExpressionTextSprite->Object().SetActive(false);
    container->SetActive(false);
}

void ComboCounter::OnFrame() {
    if (currentComboCount == 0) return;
    if (Remaining() <= 0) Reset();
    else if (container) Animate();
}

void ComboCounter::Animate() {
    if (currentComboCount < comboShowStartCount) return;
    const double now = Clock::Time();
    if (!appearTime) {
        appearTime = now;
        container->SetActive(true);
    }
    if (!phraseTime && phraseIndex() > 0) {
        phraseTime = now;
        comboExpressionTextSprite->Object().SetActive(true);
    }
    SetAlpha(std::min(Remaining(), 1.f));
    PopNumber(Clock::UnscaledTime() - popTime);

    // After its end, a curve keeps its last value.
    const float t = now - phraseTime.value_or(*appearTime);
    const float scale = (phraseTime ? comboPhraseAppearScaleX : comboAppearScaleX).Evaluate(t);
    const float turn = (phraseTime ? comboDamageAppearRotationX : comboAppearRotationX).Evaluate(t);
    Object().SetLocalScale({scale, phraseTime ? scale : 1, 1});
    Object().SetLocalRotation(Quaternion::Euler(turn, 0, 0));
    if (phraseTime && t <= comboPhraseAppearScaleX.keys.back().time)
        comboExpressionTextSprite->SetSprite(Phrases[phraseIndex() - 1]);
}

void ComboCounter::PopNumber(float time) {
    const float done = comboCountAnimSpeed.Evaluate(time / popDuration);
    SceneObject& number = comboCountSprite->Object();
    number.SetLocalPosition(Slerp(animStart->LocalPosition(), animEnd->LocalPosition(), done));
    number.SetLocalScale(Lerp(comboCountAnimStartScale, comboCountAnimEndScale, done));
}

void ComboCounter::SetAlpha(float alpha) {
    comboCountSprite->ForceAlpha(alpha);
    comboImage->SetAlpha(alpha);
    comboExpressionTextSprite->SetAlpha(alpha);
}
