/*
 * Fills two lists: guilds recommended to the player, and guilds the player has asked to join. Both
 * depend on the manager's join requests and on OnRefreshGuildRequest, which updates the buttons of
 * the recommended guilds and redraws the request list. Slots keep copies of their data, so their
 * buttons work without the list.
 */
#include "features/guild/windows/GuildLists.h"

#include "features/guild/windows/GuildSearchResultUI.h"
#include "features/guild/windows/GuildSummary.h"
#include "game/Window.h"
#include "game/guild/Game_Popup_GuildSearchResultUI.h"
#include "game/guild/GuildCommands.h"
#include "game/guild/GuildManager.h"
#include "ground/core/Resubscribe.h"
#include "ground/ui/framework/manager/UIControlType.h"

COMPONENT(GuildSlot);
COMPONENT(GuildRecommend);
COMPONENT(GuildRequestSlot);
COMPONENT(GuildRequestList);

// Recommended guilds.

void GuildSlot::NameFields(Fields& f) {
    f("summary", summary);
    f("JoinButton", JoinButton);
    f("JoinButtonBlock", JoinButtonBlock);
    f.Action("Detail", &GuildSlot::OnDetailPopup);
    f.Action("Join", &GuildSlot::OnJoinPopup);
}

void GuildSlot::Init(const GuildData& guild) {
    Data = guild;
    summary->Show(guild);
    // Subscribed per slot, so that a request made or withdrawn elsewhere also switches this slot's
    // button.
    Resubscribe(Guilds()->OnRefreshGuildRequest, Ref(this), &GuildSlot::ShowWhetherAsked);
    ShowWhetherAsked();
}

void GuildSlot::ShowWhetherAsked() {
    const bool hasAsked = Guilds()->IsApplyingGuild(Data.GuildInfo.id);
    JoinButton->SetActive(!hasAsked);
    JoinButtonBlock->SetActive(hasAsked);
}

void GuildSlot::OnDetailPopup() {
    OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_GUILD_SEARCH_RESULT,
                                   std::make_shared<Game_Popup_GuildSearchResultUI>(Data));
}

void GuildSlot::OnJoinPopup() {
    // The request is sent only from the callback, once the player has agreed.
    GuildSearchResultUI::AskToJoin(Data.GuildInfo.name, Bound(this, [this] { RequestJoinGuild(); }));
}

void GuildSlot::RequestJoinGuild() {
    GuildCommands::Guild_RequestJoin(Data.GuildInfo.id);
    // Blocks a second request at once, without waiting for the reply. The next refresh sets both
    // objects again from the manager's requests.
    JoinButton->SetActive(false);
    JoinButtonBlock->SetActive(true);
}

void GuildRecommend::NameFields(Fields& f) { list.NameFields(f); }

void GuildRecommend::Init() {
    // The slots need the pending requests to tell which guilds were already asked. If the reply
    // comes after the slots are shown, the signal corrects them.
    Guilds()->GetJoinRequestList();
    Guilds()->GetRecommendList(Bound(this, [this](const std::vector<GuildData>& guilds) { list.Show(guilds); }));
}

// Guilds that the player has asked to join.

void GuildRequestSlot::NameFields(Fields& f) {
    f("summary", summary);
    f.Action("Detail", &GuildRequestSlot::ShowDetail);
    f.Action("Withdraw", &GuildRequestSlot::Withdraw);
}

void GuildRequestSlot::Init(const GuildRequestData& request) {
    data = request;
    summary->Show(request.guildName, request.emblem);
}

// A request holds no full guild data to open a window with, so the guild is searched by name.
void GuildRequestSlot::ShowDetail() { Guilds()->SearchGuild(data.guildName); }
// The row stays until a refresh delivers a list without it.
void GuildRequestSlot::Withdraw() { GuildCommands::Guild_RequestJoinCancel(data.seq, data.guildId); }

void GuildRequestList::NameFields(Fields& f) { list.NameFields(f); }

void GuildRequestList::Init() {
    Resubscribe(Guilds()->OnRefreshGuildRequest, Ref(this), &GuildRequestList::InitRequestList);
    // Nothing is drawn here: the rows appear when the signal subscribed to above is raised.
    Guilds()->GetJoinRequestList();
}

void GuildRequestList::InitRequestList() { list.Show(Guilds()->RequestList); }
