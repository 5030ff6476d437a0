#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomTextMesh;
class RemainTimeText;

/// The two ways to the nightmare map: with an item, or on foot.
class NightmareNavigatingUI : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void UsePortalItem();
    void AutoMove();
    void CloseAll();
    Ref<RemainTimeText> remainTimeText;
    Ref<CustomTextMesh> portalItemCountText;
};
