#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/RowList.h"

class CommonButton;
class CustomTextMesh;
struct PortalListData;

/// A row of the list: one warp.
class TownSlot : public Component {
public:
    void Init(const PortalListData& warp, std::function<void(const PortalListData&)> choose);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> townName, usableLevel, price;
    Ref<CommonButton> m_btnMain;
};

/// The paid warps that an NPC offers on the current map.
class TownWarpPopup : public OrvaneUIPopup {
public:
    void OnWake() override;
    void SetScreen(const OpenRequest&) override;
    void Close() override;
    void NameFields(Fields& f) override;

private:
    void ClickTransTown(const PortalListData& warp);
    void SendEnterPortalWarpReq(const PortalListData& warp);
    RowList<TownSlot> warps;
    RequestGuard guard;
};
