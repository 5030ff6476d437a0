#include "features/guild/ranking/GuildRankingPopup.h"

#include "game/Window.h"
#include "game/guild/GuildCommands.h"
#include "game/guild/GuildRows.h"
#include "ground/ui/widgets/lists/PulledPastEnd.h"

COMPONENT(GuildRankingPopup);

void GuildRankingPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    list.NameFields(f);
}

void GuildRankingPopup::OnWake() {
    OnPulledPastEnd(list.scrollArea, this, [this] { LoadMore(); });
}

void GuildRankingPopup::SetScreen(const OpenRequest&) {
    ranked.clear();
    currentPageNum = 1;
    isHaveNextPage = true;
    LoadMore();
}

void GuildRankingPopup::LoadMore() {
    if (!isHaveNextPage) return;
    GuildCommands::Guild_RequestDonateRanking(
        currentPageNum, Bound(this, [this](const Record& reply) { OnGuildDonateRanking(reply); }));
}

void GuildRankingPopup::OnGuildDonateRanking(const Record& reply) {
    currentPageNum++;
    isHaveNextPage = reply->GetBool("2");
    for (const auto& member : ReadRows<GuildDonateRankingData>("donation ranking", *reply, "3"))
        ranked.push_back({static_cast<int>(ranked.size()) + 1, member, member.donate_point});
    list.Show(ranked);
}
