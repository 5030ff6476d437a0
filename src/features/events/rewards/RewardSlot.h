#pragma once
#include "engine/Component.h"
#include "ground/ui/widgets/lists/ISlot.h"

class CommonSlot;
class CustomTextMesh;
class Kit2dUIItem;
class SceneObject;
struct LoginBonusData;

/// A day of the attendance board.
class RewardSlot : public Component, public ISlot {
public:
    void init(const LoginBonusData& day, bool isReceived);

    void OnDestroyInPoolMng() override;
    std::vector<Ref<Kit2dUIItem>> GetPoolButtonList() override { return {boxItem}; }
    void OnWake() override;
    void OnDestroy() override { OnDestroyInPoolMng(); }
    void NameFields(Fields& f) override;

private:
    void OnClickBox();
    Ref<CustomTextMesh> dayFont, itemCountFont, itemName;
    Ref<SceneObject> alreadyGO, entitySlot, effectPos;
    Ref<Kit2dUIItem> boxItem;
    std::vector<Ref<CommonSlot>> commonSlot;
    Ref<SceneObject> specialEffect;
    const LoginBonusData* data = nullptr;
};
