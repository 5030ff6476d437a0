#pragma once
#include "engine/AnimationCurve.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;

/// The result of using a piece on a socket: sparks fly from the piece to the item, then the result grows into view.
/// Open it with a CreateData; see Item_Detail_PuzzleEnchant for an example.
class PuzzleEnchantResultUI : public OrvaneUIControl {
public:
    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    void OnEnable() override { pe.Resume(); }
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;

private:
    Ref<SceneObject> slotRoot, resultPopupRoot, changeInfoPanel, particleRoot, resultParticleRoot;
    Ref<Kit2dSprite> bgMask, uiNameBGSprite;
    Ref<CustomTextMesh> uiNameText, nameText;
    std::vector<Ref<CustomTextMesh>> optionTexts; // before and after
    Ref<CommonSlot> slot;

    float maskAnimationTime = 0, slotEffectTime = 0, particleArivingTime = 0, particleAnimationTime = 0,
          popupAnimationTime = 0;
    float particleShootAngle = 0, particleShootSpeedFactor = 0;
    int totalParticleCount = 0;
    AnimationCurve maskAlphaCurve, particleCountPerSec, popupShowingCurve;
    ProcessExecuter pe{this};
};
