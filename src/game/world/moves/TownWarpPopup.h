/*
 * Declares the popup that sells warps and the row it clones for each of them. The popup gives
 * every row its record and a click action, so a row knows nothing of payment or requests.
 */
#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomTextMesh;
class Kit2dUIScrollableArea;
struct PortalListData;

/// One warp on offer.
class TownSlot : public Component {
public:
    Ref<CustomTextMesh> townName, usableLevel, price;
    Ref<CommonButton> m_btnMain;
    void Init(const PortalListData& data, std::function<void()> MoveTownAction);
    void NameFields(Fields& f) override;
};

/// The paid warps that a keeper offers from the current map.
class TownWarpPopup : public OrvaneUIPopup {
public:
    Ref<Kit2dUIScrollableArea> scrollArea;
    Ref<TownSlot> townSlot;

    void SetScreen(const OpenRequest&) override;
    void Close() override;
    void NameFields(Fields& f) override;

private:
    void ClickTransTown(const PortalListData& warp);
    void SendEnterPortalWarpReq(const PortalListData& warp);
    // Set by the first SetScreen, so that the list is filled once per popup object.
    bool initOnce = false;
};
