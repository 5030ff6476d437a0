#include "features/guild/ranking/GuildRankingUI.h"

#include "features/pvp/ranking/RankMark.h"
#include "features/pvp/ranking/RankingManager.h"
#include "game/Window.h"
#include "game/guild/EmblemSlot.h"
#include "game/guild/GuildManager.h"
#include "game/guild/GuildType.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/data/tables/CustomUtilsRules.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/lists/PulledPastEnd.h"
#include "user/chat/ChatData.h"

COMPONENT(GuildRankingSlot);
COMPONENT(GuildRankingUI);

static Ref<RankingManager> Rankings() { return RankingManager::Instance(); }

// A row.

void GuildRankingSlot::NameFields(Fields& f) {
    f("rankMark", rankMark);
    f("emblemSlot", emblemSlot);
    f("guildNameTMesh", guildNameTMesh);
    f("guildLevelTMesh", guildLevelTMesh);
    f("guildMasterTMesh", guildMasterTMesh);
    f("noneParticipantTMesh", noneParticipantTMesh);
    f("detailTMesh", detailTMesh);
    f("guildTypeSprite", guildTypeSprite);
    f("participantPanel", participantPanel);
    f("noneParitcipantPanel", noneParitcipantPanel);
    f("detailBtn", detailBtn);
    f.Action("OnClickDetail", &GuildRankingSlot::OnClickDetail);
}

void GuildRankingSlot::Init(const GuildRankingData& row) {
    Show(row);
    rankMark->Show(row.ranking);
}

void GuildRankingSlot::InitOwn(const GuildRankingData* row, bool showRanking) {
    static constexpr int notRankedText = 263651, noGuildText = 263647, findOneText = 261465;
    if (row && Guilds()->g_ClientHasGuild()) {
        Show(*row);
        return rankMark->ShowOwn(showRanking ? row->ranking : RankMark::NotRanked);
    }
    guildName.clear();
    participantPanel->SetActive(false);
    noneParitcipantPanel->SetActive(true);
    detailBtn->Object().SetActive(!Guilds()->g_ClientHasGuild());
    noneParticipantTMesh->SetText(cText::GetText(Guilds()->g_ClientHasGuild() ? notRankedText : noGuildText));
    detailTMesh->SetText(cText::GetText(findOneText));
}

void GuildRankingSlot::Show(const GuildRankingData& row) {
    static constexpr int detailText = 261046;
    guildName = row.guildName;
    participantPanel->SetActive(true);
    noneParitcipantPanel->SetActive(false);
    detailBtn->Object().SetActive(true);
    detailTMesh->SetText(cText::GetText(detailText));
    guildNameTMesh->SetText(ChatText::ShownName(row.guildName));
    GuildEmblem ofType;
    ofType.type = static_cast<uint8_t>(row.guildType);
    guildTypeSprite->SetSprite(GetGuildTypeIconName(ofType));
    emblemSlot->Init(row.emblem);
    guildLevelTMesh->SetText(Format("LV.{0}", row.level));
    guildMasterTMesh->SetText(ChatText::ShownName(row.masterName));
}

void GuildRankingSlot::OnClickDetail() {
    if (!guildName.empty()) Guilds()->SearchGuild(guildName);
    else if (TutorialManager::Instance()->GetOpenContents(eGuideTutorial::Guild, true))
        OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_GUILD_NONE_PARTICIPANT);
}

// Panel.

void GuildRankingUI::NameFields(Fields& f) {
    f("tabs", tabs);
    list.NameFields(f);
    f("mySlot", mySlot);
}

void GuildRankingUI::Init() {
    tabs->OnChange.Add(this, [this](auto&& group) { OnChangeViewType(group->SelectedIndex()); });
    OnPulledPastEnd(list.scrollArea, this, [this] { LoadMore(); });
}

void GuildRankingUI::Activate() {
    Rankings()->GuildRankingDispather.Add(this, &GuildRankingUI::GuildRankingResponseHandler);
    Paint();
}

void GuildRankingUI::DeActivate() { Rankings()->GuildRankingDispather.RemoveOwner(this); }

void GuildRankingUI::OnChangeViewType(int index) {
    if (index < 0 || index >= std::ssize(curLoadedPage) || index == static_cast<int>(curTabType)) return;
    curTabType = GuildRankingType{index};
    Paint();
}

void GuildRankingUI::Paint() {
    list.Clear();
    list.scrollArea->SetValue(0);
    const int pages = curLoadedPage[static_cast<size_t>(curTabType)];
    if (pages < 0) return LoadMore();
    for (int page = 0; page <= pages; page++) Rankings()->LoadGuildRanking(curTabType, page);
}

void GuildRankingUI::LoadMore() {
    Rankings()->LoadGuildRanking(curTabType, ++curLoadedPage[static_cast<size_t>(curTabType)]);
}

/// The player's guild only has a rank among all guilds, the most active ones, and those of its own type.
static bool NeedRankingText(GuildRankingType type) {
    using enum GuildRankingType;
    static constexpr GuildRankingType byAttribute[] = {Nutural, Chaos, Peace};
    const GuildData* guild = Guilds()->MyGuild();
    return type == Hot || type == All ||
           (guild && guild->GuildInfo.attr < std::size(byAttribute) && byAttribute[guild->GuildInfo.attr] == type);
}

void GuildRankingUI::GuildRankingResponseHandler(GuildRankingType type, std::pair<int, int> range) {
    if (type != curTabType) return; // shown when the player selects that tab again
    for (const GuildRankingData& row : Rankings()->GetRanksByAccesser(type, range)) list.Add().Init(row);
    mySlot->InitOwn(Rankings()->GetMyGuildRankingData(type), NeedRankingText(type));
}
