#pragma once
#include "engine/DateTime.h"
#include "features/guild/ranking/MemberRankingSlot.h"
#include "ground/core/util/PagedList.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/RowList.h"

/// The players who have fed crops most, across all guilds.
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
    Ref<CustomTextMesh> totalCropExpText; // total of the player's guild
    DateTime blocktime;                   // no requests before this time
};
