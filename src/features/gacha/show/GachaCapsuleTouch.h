#pragma once
#include "features/gacha/show/GachaResultUITarget.h"
#include "features/gacha/show/IGachaScreen.h"
#include "ground/ui/framework/steps/Process.h"

class GachaResultItemTemplate;
class GachaResultPetTemplate;
class GachaResultTokenTemplate;
class Kit2dSprite;
class Kit2dUIItem;
class MaskFader;
class OpenedBox;
class VibratingEffect;

/// The second screen of the result animation: a tap opens the first capsule, and each tap on a card opens the next.
class GachaCapsuleTouch : public IGachaScreen {
public:
    Processes GetProcesses(const GachaResultUITarget& target, bool isTradable, bool isFirst, bool isLast);
    void NameFields(Fields& f) override;

private:
    void PlaceCapsule(bool isShown);
    std::shared_ptr<Process> WaitTouch();
    std::shared_ptr<Process> ShowCapsuleEffect(const GachaResultUITarget& target);
    std::shared_ptr<Process> ShowItem(const GachaResultUITarget& target, bool isTradable, bool resetView);
    void ClearCard();

    float maxAngle = 15, cycleTime = 5; // how the capsule rocks
    Ref<VibratingEffect> vibratingEffect;
    Ref<Kit2dSprite> capsuleSprite, touchThisSprite;
    Ref<GachaResultPetTemplate> petTemplate;
    Ref<GachaResultItemTemplate> itemTemplate;
    Ref<GachaResultTokenTemplate> tokenTemplate;
    Ref<Kit2dUIItem> touchButton;
    Ref<SceneObject> touchWaitEffect, touchNoticeText, bonusTextEffect;
    Ref<SceneObject> burst, preciousBurst, glow, preciousGlow;
    Ref<MaskFader> maskFader;
    Ref<OpenedBox> opened;
};
