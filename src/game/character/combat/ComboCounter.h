#pragma once
#include "engine/Vector.h"
#include "ground/core/Singleton.h"

#include <optional>

class CustomTextMesh;
class Kit2dSprite;

/// Shows how many hits the hero has landed in a row. It doesn't affect damage.
class ComboCounter : public SingletonGameObject<ComboCounter> {
public:
    void AddCombo(int count);
    void Reset();
    int currentComboCount = 0;
    int phraseIndex() const; // 0 until the first praise is earned

    void CreateUIResource(bool isBundle);
    void UiCamera_OnScreenExtentsChange();

    void OnWake() override;
    void OnFrame() override;

private:
    float Remaining() const;
    void SetAlpha(float alpha);
    void PopNumber(float time);
    void Animate();

    double lastHitTime = 0;
    std::optional<double> appearTime, phraseTime; // game time at which the combo and its praise appeared
    double popTime = 0;                           // real time

    Ref<SceneObject> container, animStart, animEnd;
    Ref<Kit2dSprite> comboExpressionTextSprite, comboImage;
    Ref<CustomTextMesh> comboCountSprite;
    Vector3 originScale;
};
