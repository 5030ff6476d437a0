#pragma once
#include "features/gacha/show/GachaResultUITarget.h"
#include "features/gacha/show/IGachaScreen.h"
#include "ground/ui/framework/steps/Process.h"

class Aligner;
class GachaResultItemTemplate;
class GachaResultPetTemplate;
class GachaResultTokenTemplate;
class Kit2dUIItem;

/// The last screen of the result animation: shows all cards together, until the player taps.
class GachaResultList : public IGachaScreen {
public:
    Processes GetItemListShowUpProcess(const std::vector<GachaResultUITarget>& targets,
                                       const std::vector<bool>& isTradables);
    void NameFields(Fields& f) override;

private:
    void ShowUpList(const std::vector<GachaResultUITarget>& targets, const std::vector<bool>& isTradables);
    Ref<SceneObject> MakeCard(const GachaResultUITarget& target, bool isTradable);
    Ref<GachaResultPetTemplate> petTemplate;
    Ref<GachaResultItemTemplate> itemTemplate;
    Ref<GachaResultTokenTemplate> tokenTemplate;
    Ref<Aligner> aligner;
    Vector2 uprightPitch; // distance between cards in portrait
    Ref<Kit2dUIItem> touchButton;
    Ref<SceneObject> bonusTextEffect, glow, preciousGlow;
};
