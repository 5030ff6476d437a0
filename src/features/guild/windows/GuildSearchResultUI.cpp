/*
 * Shows one guild and lets the player ask to join it. SetScreen copies the guild out of the
 * request, paints it and chooses between the join button and `masked`. Join leaves the waiting
 * check and the question to AskToJoin, and its callback sends the request.
 */
#include "features/guild/windows/GuildSearchResultUI.h"

#include "features/guild/windows/GuildSummary.h"
#include "game/Window.h"
#include "game/guild/Game_Popup_GuildSearchResultUI.h"
#include "game/guild/GuildCommands.h"
#include "game/guild/GuildManager.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/data/texts/FilledText.h"

COMPONENT(GuildSearchResultUI);

void GuildSearchResultUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("summary", summary);
    f("introduction", introduction);
    f("joinButton", joinButton);
    f("masked", masked);
    f.Action("Join", &GuildSearchResultUI::Join);
    f.Action("Search", &GuildSearchResultUI::Search);
}

void GuildSearchResultUI::SetScreen(const OpenRequest& data) {
    // While the guild content isn't open to the player, the window closes before anything is
    // painted.
    if (!TutorialManager::Instance()->GetOpenContents(eGuideTutorial::Guild, true)) return Close();
    guild = RequestAs<Game_Popup_GuildSearchResultUI>(data).guildData;
    summary->Show(guild);
    introduction->SetText(CustomTextMesh::StripSymbols(guild.GuildInfo.introduction));
    const auto guilds = GuildManager::Instance();
    // An application to this guild closes it to the player, but applications to other guilds don't
    // count here.
    const bool isOpen = !guilds->g_ClientHasGuild() && !guilds->IsApplyingGuild(guild.GuildInfo.id);
    joinButton->SetActive(isOpen);
    masked->SetActive(!isOpen);
}

void GuildSearchResultUI::Search() { Guilds()->CreateGuildSearchPopup(); }

void GuildSearchResultUI::Join() {
    AskToJoin(guild.GuildInfo.name, Bound(this, [this] {
                  GuildCommands::Guild_RequestJoinGuild(guild.GuildInfo.id);
                  // The button is swapped as soon as the request is sent, without waiting for a
                  // reply, so that it can't be sent twice from here.
                  joinButton->SetActive(false);
                  masked->SetActive(true);
              }));
}

void GuildSearchResultUI::AskToJoin(const std::string& guildName, std::function<void()> yes) {
    static constexpr int waitText = 262477, sureText = 262969;
    // In this case `yes` is dropped and never runs.
    if (Guilds()->MustWaitToRejoin()) return OrvaneUIManager::YesPopup(waitText);
    OrvaneUIManager::YesNoPopup(
        FilledText(sureText, {{ReplacingValueType::GUILD_NAME, CustomTextMesh::StripSymbols(guildName)}}),
        std::move(yes));
}
