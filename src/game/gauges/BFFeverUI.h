#pragma once
#include "game/gauges/OwnCharacterWidget.h"

class Kit2dSlicedSprite;
class MyUIProgressBar;

/// The hero's fever gauge. During a fever, a spark follows the end of the filled part.
class BFFeverUI : public OwnCharacterWidget<&BFUIPlacement::PlacementReference::feverBar> {
public:
    void UpdateFeverGauge();
    // The sparks are created on first use.
    Ref<SceneObject> Player_feverChargeEffect() { return Spark(sparks[0], "UI_FX_Fever_GaugeBar_Spark"); }
    Ref<SceneObject> Player_feverChargeEffect2() { return Spark(sparks[1], "UI_FX_Fever_GaugeBar_Spark_02"); }

    void NameFields(Fields& f) override;

private:
    void Bind() override;
    Ref<SceneObject> Spark(Ref<SceneObject>& kept, const char* name);

    Ref<MyUIProgressBar> m_FeverGauge;
    Ref<Kit2dSlicedSprite> m_FeverSprite;
    Ref<SceneObject> sparks[2];
};
