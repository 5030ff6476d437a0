#include "features/guild/crop/TotalCropRankingUI.h"

#include "game/Window.h"
#include "game/guild/GuildManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/ReadRows.h"
#include "ground/ui/widgets/lists/PulledPastEnd.h"

COMPONENT(TotalCropRankingUI);

void TotalCropRankingUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    list.NameFields(f);
    f("totalCropExpText", totalCropExpText);
}

void TotalCropRankingUI::OnWake() {
    OnPulledPastEnd(list.scrollArea, this, [this] { RequestTotalRankingInfo(); });
}

void TotalCropRankingUI::SetScreen(const OpenRequest&) {
    const GuildCropInfoData* crop = Guilds()->CropInfo();
    totalCropExpText->SetText(Format("{0:n0}", crop && crop->Info ? crop->Info->TotalExp : 0));
    RequestTotalRankingInfo();
}

void TotalCropRankingUI::RequestTotalRankingInfo() {
    static constexpr int waitSeconds = 5;
    if (DateTime::UtcNow() < blocktime || !totalCropRankingInfos.nextPageExist) return;
    blocktime = DateTime::UtcNow().AddSeconds(waitSeconds);
    const auto take = [this](bool isSuccess, const Record& reply, const ResultCode*) {
        if (isSuccess) TakePage(*reply);
    };
    const int page = totalCropRankingInfos.currentPageNumber - 1;
    Protocol::REQUEST_GUILD_CROPS_TOTAL_RANK->Send(Keys({{"1", page}}), Bound(this, take));
}

void TotalCropRankingUI::TakePage(const GSObject& reply) {
    totalCropRankingInfos.AddPage(ReadRows<GuildCropRankingInfo>("crop ranking", reply, "2"), reply.GetBool("3"));
    list.Show(RankedMember::Of(totalCropRankingInfos.all));
}
