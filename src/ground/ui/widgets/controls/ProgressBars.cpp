#include "ground/ui/widgets/controls/ProgressBars.h"

#include "engine/Clock.h"
#include "engine/EventWires.h"
#include "engine/Lerp.h"
#include "engine/Numbers.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(CustomUIProgressBar);
COMPONENT(SimulatableProgressBar);

void CustomUIProgressBar::NameFields(Fields& f) {
    f.Optional("clippedSpriteBar", clippedSpriteBar);
    f.Optional("scalableBar", scalableBar);
    f.Optional("slicedSpriteBar", slicedSpriteBar);
    f.Optional("patternTile", patternTile);
    f.Optional("tMesh", tMesh);
    f("m_fPointValue", m_fPointValue);
    f("m_btnPointList", m_btnPointList);
    f("countTextList", countTextList);
    f("isScalableBarReverse", isScalableBarReverse);
    f("percent", percent);
    f("emptySlicedSpriteDimensions", emptySlicedSpriteDimensions); // saved so that copies of a half-full bar know them
    f("fullSlicedSpriteDimensions", fullSlicedSpriteDimensions);
    f.Event("OnProgressComplete", OnProgressComplete);
    ValueAction<float>(f, "SetValue", this, &CustomUIProgressBar::SetValue);
}

void CustomUIProgressBar::SetValue(float value) {
    percent = Clamp01(value);
    if (clippedSpriteBar) {
        clippedSpriteBar->SetClipTopRight({percent, 1});
    } else if (scalableBar) {
        const Vector3 scale = scalableBar->LocalScale();
        scalableBar->SetLocalScale({isScalableBarReverse ? 1 - percent : percent, scale.y, scale.z});
    } else if (slicedSpriteBar) {
        ShowSliced();
    }
    if (tMesh) tMesh->SetText(std::to_string(ToInt(percent * 100)) + "%");
    if (!std::exchange(isProgressComplete, percent == 1) && isProgressComplete) OnProgressComplete();
}

void CustomUIProgressBar::ShowSliced() {
    SpriteBorder border = slicedSpriteBar->Border();
    if (fullSlicedSpriteDimensions == Vector2{}) {
        fullSlicedSpriteDimensions = slicedSpriteBar->Dimensions();
        emptySlicedSpriteDimensions = {border.left + border.right, fullSlicedSpriteDimensions.y};
    }
    const float width = fullSlicedSpriteDimensions.x * percent, caps = emptySlicedSpriteDimensions.x;
    border.left = border.right = std::min(width, caps) / 2;
    slicedSpriteBar->SetDimensions({width, fullSlicedSpriteDimensions.y});
    slicedSpriteBar->SetBorder(border);
    if (patternTile) patternTile->SetDimensions({width - caps, patternTile->Dimensions().y});
}

void CustomUIProgressBar::SetValueWithAnimation(float fTargetValue, float fSpeed) {
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    if (fSpeed > 0) CoroutineManager::Instance()->AddCoroutine(this, FadeAnimation(fTargetValue, fSpeed));
    else SetValue(fTargetValue);
}

Routine CustomUIProgressBar::FadeAnimation(float fTargetValue, float fTime) {
    const float rate = std::fabs(fTargetValue - percent) / fTime, target = Clamp01(fTargetValue);
    while (true) {
        const float step = rate * Clock::DeltaTime();
        if (!(std::fabs(target - percent) > step)) break;
        SetValue(percent < target ? percent + step : percent - step);
        co_yield nullptr;
    }
    SetValue(target);
}

void CustomUIProgressBar::SetPoint() {
    for (size_t i = 0; i < std::min(m_btnPointList.size(), m_fPointValue.size()); i++)
        m_btnPointList[i]->SetActive(percent >= m_fPointValue[i]);
}

void CustomUIProgressBar::Init() {
    int number = 0;
    for (const auto& label : countTextList)
        label->SetText(FilledText(ValueTexts::People, {{ReplacingValueType::COUNT, ++number}}));
}

void SimulatableProgressBar::NameFields(Fields& f) {
    MyUIProgressBar::NameFields(f);
    f("simulateGaugeSprite", simulateGaugeSprite);
}

void SimulatableProgressBar::SetValue(float newValue) {
    MyUIProgressBar::SetValue(newValue);
    SetSimulateValue(Value());
}

void SimulatableProgressBar::SetSimulateValue(float newValue) {
    simulateValue = newValue;
    const float width = fullDimension.x * Clamp01(newValue);
    if (simulateGaugeSprite)
        simulateGaugeSprite->SetDimensions(width < 1e-6f ? Vector2{}
                                                         : Vector2{std::max(width, emptyDimension.x), fullDimension.y});
}
