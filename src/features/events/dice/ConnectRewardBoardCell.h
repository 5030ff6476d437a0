#pragma once
#include "engine/Component.h"

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;
class SceneObject;
struct ConnectRewardData;

/// A cell of the dice board, with the reward for landing there.
class ConnectRewardBoardCell : public Component {
public:
    void Init(const ConnectRewardData& row);
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void OnClick();
    Ref<SceneObject> start;
    Ref<Kit2dSprite> sprite;
    Ref<CustomTextMesh> center_tMesh, right_tMesh; // for amounts of currencies; for numbers of items
    Ref<Kit2dUIItem> uiItem;
    const ConnectRewardData* data = nullptr;
};
