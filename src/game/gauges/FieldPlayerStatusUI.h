#pragma once
#include "game/gauges/OwnCharacterWidget.h"

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;
class MyUIProgressBar;

/// The hero's job, HP and energy. Tapping the job opens the character sheet.
class FieldPlayerStatusUI : public OwnCharacterWidget<&BFUIPlacement::PlacementReference::playerStatus> {
public:
    void Init();
    void BeforePlacementDestroy() override;
    void NameFields(Fields& f) override;

private:
    void Bind() override;
    void JobChange();
    void UpdateHP();
    void UpdateEnergy(int value, int max);
    void OnCharacterJobLevelUp();

    Ref<MyUIProgressBar> hpBar, energyBar;
    Ref<CustomTextMesh> hpBarValueText, energyBarValueText, mpBarLabel;
    Ref<Kit2dSprite> jobSprite;
    Ref<Kit2dUIItem> jobButton;
};
