#pragma once
#include "features/guild/ranking/MemberRankingSlot.h"
#include "ground/core/util/PagedList.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/RowList.h"

using GuildDonateRankingData = GuildMember; // a row of the ranking

/// Ranks the members of the player's guild by their donations.
class GuildRankingPopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void LoadMore();
    void OnGuildDonateRanking(const Record& reply);
    RowList<MemberRankingSlot> list;
    PagedList<GuildDonateRankingData, &GuildDonateRankingData::cid> ranked;
};
