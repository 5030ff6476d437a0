#pragma once
#include "engine/Component.h"
#include "features/shop/npc/ShopReBuyService.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonSlot;
class CustomTextMesh;

/// A row in a list of things to buy back, and the action of its button.
struct RebuyProductSlotData {
    RebuyProductData bindData;
    std::function<void(const RebuyProductSlotData&)> bindAction;
};

/// Shows something to buy back: `list->ToHelper<ReBuySlotTemplate, RebuyProductSlotData>()` with the template
/// Public/UI/TEMPLATE/shop/ReBuySlot.
class ReBuySlotTemplate : public Component, public IWrapContentChild<RebuyProductSlotData> {
public:
    Ref<CustomTextMesh> productNameText, payText;
    Ref<SceneObject> slotPos;
    void SetData(const RebuyProductSlotData& entry) override;
    void CallBindAction();
    void NameFields(Fields& f) override;
    void OnDestroy() override;

private:
    RebuyProductSlotData data;
    Ref<CommonSlot> productSlot;
};
