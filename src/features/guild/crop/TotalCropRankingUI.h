#pragma once
#include "engine/DateTime.h"
#include "features/guild/ranking/MemberRankingSlot.h"
#include "ground/core/util/PagedList.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/RowList.h"

/// Who of all players has fed crops most.
class TotalCropRankingUI : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void RequestTotalRankingInfo();
    void TakePage(const GSObject& reply);
    RowList<MemberRankingSlot> list;
    PagedList<GuildCropRankingInfo, &GuildCropRankingInfo::CID> totalCropRankingInfos;
    Ref<CustomTextMesh> totalCropExpText; // of the player's guild
    DateTime blocktime; // no request before it
};
