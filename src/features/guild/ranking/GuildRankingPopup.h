#pragma once
#include "features/guild/ranking/MemberRankingSlot.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/RowList.h"

using GuildDonateRankingData = GuildMember; // a row of it

/// Who of the player's guild has donated most.
class GuildRankingPopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void LoadMore();
    void OnGuildDonateRanking(const Record& reply);
    RowList<MemberRankingSlot> list;
    std::vector<RankedMember> ranked; // as far as it is loaded
    int currentPageNum = 1;           // to ask for next
    bool isHaveNextPage = true;
};
