#pragma once
#include "game/gauges/OwnCharacterWidget.h"

class CustomTextMesh;
class Kit2dUIItem;

/// Takes the hero back to town, and counts down to the next free return.
class RecallButtonUI : public OwnCharacterWidget<&BFUIPlacement::PlacementReference::returnMap> {
public:
    void Init();
    void OnClickRecallButton();
    void OnPressRecallButton(); // called when the player has confirmed
    void NameFields(Fields& f) override;

private:
    void Bind() override;
    void StartRecallTimer();
    Routine CountDown();

    Ref<Kit2dUIItem> recallButton;
    Ref<CustomTextMesh> remainRecallTimeTMesh;
    Routine countDown;
};
