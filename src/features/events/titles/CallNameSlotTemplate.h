#pragma once
#include "engine/Component.h"

#include <functional>

class CommonMarqueeText;
class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dUIItem;
class SceneObject;
struct TitleData;

/// A title in the list, and whether the hero has it.
class CallNameSlotTemplate : public Component {
public:
    void Init(const TitleData& title, std::function<void(Ref<CallNameSlotTemplate>)> onClick);
    const TitleData& CallNameData() const { return *callNameData; }
    void SetSelect(bool on);

    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void SetDisplay();

    Ref<Kit2dUIItem> slot;
    Ref<CustomTextMesh> titleName;
    Ref<CommonMarqueeText> callNameDesc;
    Ref<Kit2dSlicedSprite> titleBackgroundSprite, describedBackgroundSprite;
    Ref<SceneObject> selectSprite, useSprite, gainSprite, noGainSprite;
    float CallNameDescSpeed = 1, CallNameDescDelay = 1;
    const TitleData* callNameData = nullptr;
    std::function<void(Ref<CallNameSlotTemplate>)> OnClickCallNameSlot;
};
