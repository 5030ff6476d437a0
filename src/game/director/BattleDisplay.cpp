#include "game/director/BattleDisplay.h"

#include "engine/Layers.h"
#include "engine/Resources.h"
#include "engine/Template.h"
#include "game/director/ScreenFilter.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

COMPONENT(BattleDisplay);

const AnimationCurve BattleDisplay::linearCurve = AnimationCurve::Linear();
const AnimationCurve BattleDisplay::exponentialCurve{{{0, 0, 0, 0}, {1, 1, 2.5f, 2.5f}}};
const AnimationCurve BattleDisplay::logarithmicCurve{{{0, 0, 2.5f, 2.5f}, {1, 1, 0, 0}}};
const AnimationCurve BattleDisplay::triangularCurve{{{0, 0, 2, 2}, {0.5f, 1, 2, -2}, {1, 0, -2, -2}}};
const AnimationCurve BattleDisplay::invertedTriangularCurve{{{0, 1, -2, -2}, {0.5f, 0, -2, 2}, {1, 1, 2, 2}}};
const AnimationCurve BattleDisplay::gaussianCurve{{{0, 0}, {0.5f, 1}, {1, 0}}};
const AnimationCurve BattleDisplay::invertedGaussianCurve{{{0, 1}, {0.5f, 0}, {1, 1}}};
const AnimationCurve BattleDisplay::positiveSkew{{{0, 0}, {0.2f, 1}, {1, 0}}};
const AnimationCurve BattleDisplay::negativeSkew{{{0, 0}, {0.8f, 1}, {1, 0}}};

// Also initialises the effects, as this object may be created long after the download.
void BattleDisplay::OnWake() {
    mainCam = MainCameraData(StageMapCamera::Main());
    uiCam = UICameraData(OrvaneUIManager::Instance()->uiCamera);
    for (BD_Effect* effect : std::initializer_list<BD_Effect*>{&bd_CameraTransform, &bd_CameraMove, &bd_FadeEffect,
                                                               &bd_FlashEffect, &bd_BlackBG, &bd_ImagePopUp,
                                                               &bd_highlight3D, &bd_highlight2D, &bd_OnScreenAlert})
        effect->Init();
    BundlePatchManager::Instance()->OnDownloadEndAssetBundles.Add(this, &BattleDisplay::onEndAssetBundles);
}

void BattleDisplay::onEndAssetBundles() {
    bd_FadeEffect.ChangeBundle();
    bd_FlashEffect.ChangeBundle();
    bd_highlight3D.ChangeBundle();
    bd_highlight2D.ChangeBundle();
    bd_OnScreenAlert.Init();
    bd_OnScreenPointer.Reset();
    bd_OffScreenPointer.Reset();
}

void BattleDisplay::Reset() {
    for (BD_Effect* effect : std::initializer_list<BD_Effect*>{
             &bd_CameraTransform, &bd_CameraZoom, &bd_CameraMove, &bd_CameraRotate, &bd_ChangeMapColor, &bd_FadeEffect,
             &bd_FlashEffect, &bd_Shake, &bd_ShakeUI, &bd_ShakeObj, &bd_BlackBG, &bd_ControlTimeScale, &bd_ImagePopUp,
             &bd_OnScreenPointer, &bd_OffScreenPointer, &bd_OnScreenAlert})
        effect->Reset();
    mainCam.Reset();
    uiCam.Reset();
}

void BattleDisplay::SetIsDoingCameraEffect(int value) {
    m_isDoingCameraEffect = std::max(0, value);
    if (m_isDoingCameraEffect == 0) onEffectEnd();
}

const OrvaneCameraData& BattleDisplay::CameraOf(eOrvaneCameraType type) const {
    if (type == eOrvaneCameraType::MAIN) return mainCam;
    return uiCam;
}

int BattleDisplay::LayerOf(eOrvaneCameraType type) {
    return Layers::ByName(type == eOrvaneCameraType::MAIN ? "Default" : "UI");
}

float BattleDisplay::GetAnimCurveByType(AnimCurveType type, float value, float frequency) {
    using enum AnimCurveType;
    switch (type) {
    case CONSTANT_ZERO: return 0;
    case CONSTANT_ONE: return 1;
    case LINEAR: return linearCurve.Evaluate(value);
    case INVERTED_LINEAR: return linearCurve.Evaluate(1 - value);
    case EXPONENTIAL: return exponentialCurve.Evaluate(value);
    case INVERTED_EXPONENTIAL: return exponentialCurve.Evaluate(1 - value);
    case LOGARITHMIC: return logarithmicCurve.Evaluate(value);
    case INVERTED_LOGARITHMIC: return logarithmicCurve.Evaluate(1 - value);
    case TRIANGULAR: return triangularCurve.Evaluate(value);
    case INVERTED_TRIANGULAR: return invertedTriangularCurve.Evaluate(value);
    case GAUSSIAN: return gaussianCurve.Evaluate(value);
    case INVERTED_GAUSSIAN: return invertedGaussianCurve.Evaluate(value);
    case POSITIVE_SKEW: return positiveSkew.Evaluate(value);
    case NEGATIVE_SKEW: return negativeSkew.Evaluate(value);
    case FREE_VIBRATION: return (1 - value) * std::sin(value * value * frequency);
    }
    return value;
}

Ref<ScreenFilter> BattleDisplay::GetCommonFilter(eOrvaneCameraType camType, float zAxis, Color c, bool isBundle) {
    if (const auto downloaded = isBundle ? BD_Effect::BundleTemplate("CommonFilterFX") : nullptr)
        commonFilter = downloaded;
    if (!commonFilter) commonFilter = Resources::Load<SceneObject>(Constants::fx_commonFilter_string);
    const auto filter = Instantiate(commonFilter)->Get<ScreenFilter>();
    filter->Cover(CameraOf(camType).camera, zAxis);
    filter->SetColor(c);
    filter->Object().SetLayerOfTree(LayerOf(camType));
    return filter;
}
