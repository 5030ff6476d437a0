#include "features/guild/ranking/GuildRankingPopup.h"

#include "game/Window.h"
#include "game/guild/GuildCommands.h"
#include "ground/net/wire/ReadRows.h"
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
    ranked.Refresh();
    LoadMore();
}

void GuildRankingPopup::LoadMore() {
    if (!ranked.nextPageExist) return;
    GuildCommands::Guild_RequestDonateRanking(
        ranked.currentPageNumber, Bound(this, [this](const Record& reply) { OnGuildDonateRanking(reply); }));
}

void GuildRankingPopup::OnGuildDonateRanking(const Record& reply) {
    ranked.AddPage(ReadRows<GuildDonateRankingData>("donation ranking", *reply, "3"), reply->GetBool("2"));
    list.Show(RankedMember::Of(ranked.all, [](const GuildMember& each) { return std::pair(each, each.donate_point); }));
}
