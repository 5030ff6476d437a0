#include "features/guild/windows/GuildNoneParticipantUI.h"

#include "features/guild/windows/GuildCreate.h"
#include "features/guild/windows/GuildLists.h"
#include "game/Window.h"
#include "game/guild/GuildManager.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/ui/framework/helpers/CustomArea.h"
#include "ground/ui/framework/manager/UIControlType.h"

COMPONENT(GuildUI);
COMPONENT(GuildNoneParticipantUI);

using enum GuildNoneParticipantUI::E_VIEW_TYPE;

void GuildUI::Init(const OpenRequest&, bool) {
    Close();
    if (!TutorialManager::Instance()->GetOpenContents(eGuideTutorial::Guild, true)) return;
    OrvaneUIManager::OpenUIControl(Guilds()->g_ClientHasGuild() ? UIControlType::WINDOW_GUILD_PARTICIPANT
                                                                : UIControlType::WINDOW_GUILD_NONE_PARTICIPANT);
}

void GuildNoneParticipantUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("views", views);
    f("createUI", createUI);
    f("recommendUI", recommendUI);
    f("requestUI", requestUI);
    f("searchHighlight", searchHighlight);
    f("recommendHighlight", recommendHighlight);
    f("createHighlight", createHighlight);
    f.Action("GoBack", &GuildNoneParticipantUI::GoBack);
    f.Action("Search", &GuildNoneParticipantUI::Search);
    f.Action("Recommend", &GuildNoneParticipantUI::Recommend);
    f.Action("Found", &GuildNoneParticipantUI::Found);
    f.Action("Requests", &GuildNoneParticipantUI::Requests);
    f.Action("Neutral", &GuildNoneParticipantUI::Neutral);
    f.Action("Harmony", &GuildNoneParticipantUI::Harmony);
    f.Action("Chaos", &GuildNoneParticipantUI::Chaos);
}

void GuildNoneParticipantUI::SetScreen(const OpenRequest&) {
    TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::Guild, false);
}

void GuildNoneParticipantUI::GoTo(E_VIEW_TYPE view) {
    if (std::exchange(currentView, view) == view) return;
    for (size_t i = 0; i < views.size(); i++) views[i]->SetActive(i == static_cast<size_t>(view));
    if (view == RECOMMEND) recommendUI->Init();
    if (view == REQUEST_LIST) requestUI->Init();
}

void GuildNoneParticipantUI::ChooseType(E_GUILD_TYPE type) {
    GoTo(CREATE);
    createUI->Init(type);
}

void GuildNoneParticipantUI::GoBack() {
    if (currentView == MAIN) Close();
    else GoTo(currentView == CREATE ? SELECT_TYPE : MAIN);
}

bool GuildNoneParticipantUI::OnClickBackBtn() {
    GoBack();
    return false;
}

void GuildNoneParticipantUI::Search() { Guilds()->CreateGuildSearchPopup(); }
