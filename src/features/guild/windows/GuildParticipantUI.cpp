#include "features/guild/windows/GuildParticipantUI.h"

#include "features/dungeon/DungeonCommands.h"
#include "features/guild/crop/CropCommands.h"
#include "features/guild/windows/GuildChangeEmblem.h"
#include "features/guild/windows/GuildSummary.h"
#include "features/guild/windows/GuildTab.h"
#include "game/Window.h"
#include "game/guild/GuildCommands.h"
#include "game/guild/GuildManager.h"
#include "game/guild/GuildTexts.h"
#include "game/hud/NotificationUI.h"
#include "ground/core/Resubscribe.h"
#include "ground/core/util/ShareOf.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "user/badges/InducingObject.h"

COMPONENT(GuildParticipantUI);

void GuildParticipantUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("tabs", tabs);
    f("panels", panels);
    f("contents", contents);
    f("header", header);
    f("questNone", questNone);
    f("emblemView", emblemView);
    f("emblemEditor", emblemEditor);
    f("summary", summary);
    f("expText", expText);
    f("pointText", pointText);
    f("introduction", introduction);
    f("expBar", expBar);
    f("introductionInput", introductionInput);
    f("introductionEditor", introductionEditor);
    f("emblemButton", emblemButton);
    f("takeOverButton", takeOverButton);
    f("alertIcon", alertIcon);
    f("boardMark", boardMark);
    f("questMark", questMark);
    f("requestsButton", requestsButton);
    f("leaveButton", leaveButton);
    f.Action("SaveIntroduction", &GuildParticipantUI::SaveIntroduction);
    f.Action("OpenRequests", &GuildParticipantUI::OpenRequests);
    f.Action("Search", &GuildParticipantUI::Search);
    f.Action("Leave", &GuildParticipantUI::Leave);
    f.Action("TakeOver", &GuildParticipantUI::TakeOver);
    f.Action("EditEmblem", &GuildParticipantUI::EditEmblem);
    f.Action("PlantCrop", &GuildParticipantUI::PlantCrop);
    f.Action("GrowingCrop", &GuildParticipantUI::GrowingCrop);
    f.Action("GiveupGrowingCrop", &GuildParticipantUI::GiveupGrowingCrop);
    f.Action("DeclearHarvestCrop", &GuildParticipantUI::DeclearHarvestCrop);
    f.Action("HarvestCrop", &GuildParticipantUI::HarvestCrop);
    f.Action("ShowTotalCultureStatus", &GuildParticipantUI::ShowTotalCultureStatus);
}

// The window requests the guild's data when it opens, and is updated when the reply arrives.

void GuildParticipantUI::OnWake() {
    tabs->OnChange.Add(this, [this](auto&&) { OnChangeViewType(); });
    tabs->ToggleBtns()[static_cast<size_t>(E_GUILD_PARTICIPANT_TYPE::CROP)]->Object().SetActive(
        BasisType::CROP_UI_ENABLE->GetInt() == 1);
    Guilds()->OnOthersCropWork.Add(this, [this] {
        if (IsShowingCrop()) GuildManager::RequestCropInfo();
    });
}

void GuildParticipantUI::SetScreen(const OpenRequest&) {
    InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::GUILD);
    Resubscribe(Guilds()->OnRefreshGuild, Ref(this), &GuildParticipantUI::PaintFirst);
    Resubscribe(Guilds()->OnRefreshInfo, Ref(this), &GuildParticipantUI::RefreshMainUI);
    shownPosition = Guilds()->Position();
    RefreshMainUI(); // until the reply arrives, shows the data that is already known
    GuildCommands::Guild_RequestMyGuild();
}

void GuildParticipantUI::PaintFirst() {
    using enum E_GUILD_PARTICIPANT_TYPE;
    RefreshMainUI();
    const GuildData* guild = Guilds()->MyGuild();
    // The board is loaded again from the first page. If the player has scrolled on to older posts, only a new post is
    // worth that. While older posts are still loading, it must wait, or they would replace the newest ones.
    const int nextPage = Guilds()->Board.currentPageNumber;
    const bool isLoadingMore = nextPage > 1 && Protocol::GUILD_BOARD_LIST->IsRequesting();
    const bool isBoardOld = guild && !isLoadingMore && (guild->GuildChar.IsNewBoard || nextPage <= 2);
    if (!isDestroyed() && (currType == INFO || (currType == BOARD && isBoardOld))) ShowTab(true);
    Guilds()->OnRefreshNotice();
}

void GuildParticipantUI::RefreshMainUI() {
    static constexpr int leaveText = 261948, disbandText = 261987;
    const GuildData* guild = Guilds()->MyGuild();
    if (!guild) {
        if (isPopChangeEmblemUI) PopChangeEmblemUI();
        return Close();
    }
    const bool isMaster = Guilds()->g_bIsClientMaster();
    summary->Show(*guild);
    SetExp(*guild);
    pointText->SetText(Format("{0:n0}", guild->useable_accrue_donate));
    introduction->SetText(CustomTextMesh::StripSymbols(guild->GuildInfo.introduction));
    introduction->Object().SetActive(!isMaster);
    introductionEditor->SetActive(isMaster);
    if (!introductionInput->IsFocus()) introductionInput->SetText(guild->GuildInfo.introduction);
    requestsButton->SetActive(Guilds()->IsAdmin());
    emblemButton->SetActive(isMaster);
    takeOverButton->SetActive(Guilds()->g_bIsClientViceMaster() && guild->GuildChar.canTakeGuildMaster);
    leaveButton->SetText(isMaster ? disbandText : leaveText);
    alertIcon->SetActive(Guilds()->IsAdmin() && guild->GuildChar.IsNewJoinList);
    boardMark->SetActive(guild->GuildChar.IsNewBoard);
    questMark->SetActive(Guilds()->IsAvailGetGuildQuestReward());
    if (std::exchange(shownPosition, Guilds()->Position()) == Guilds()->Position()) return;
    if (isPopChangeEmblemUI && !isMaster) PopChangeEmblemUI();
    ShowTab(true);
}

void GuildParticipantUI::SetExp(const GuildData& guild) {
    const GuildInfo& info = guild.GuildInfo;
    const GuildStatusData *next = Guilds()->GetGuildStatusData(info.level + 1),
                          *own = Guilds()->GetGuildStatusData(info.level);
    const int base = info.level > 1 && own ? own->exppoint : 0;
    const int reached = next ? info.exp_point - base : info.exp_point,
              needed = next ? next->exppoint - base : info.exp_point;
    expText->SetText(Format("{0:n0} / {1:n0}", reached, needed));
    expBar->SetValue(next ? ShareOf(reached, needed, 1) : 1);
}

// Tabs.

void GuildParticipantUI::OnChangeViewType() {
    const int chosen = tabs->SelectedIndex();
    if (chosen < 0 || chosen >= std::ssize(panels) || chosen == static_cast<int>(currType)) return;
    Guilds()->ResetAllEvent();
    Resubscribe(Guilds()->OnRefreshGuild, Ref(this), &GuildParticipantUI::PaintFirst);
    ShowTab(false);
    currType = E_GUILD_PARTICIPANT_TYPE{chosen};
    ShowTab(true);
}

void GuildParticipantUI::ShowTab(bool on) {
    using enum E_GUILD_PARTICIPANT_TYPE;
    const Ref<GuildTab> panel = panels[static_cast<size_t>(currType)];
    const bool isClosed = currType == QUEST && !Guilds()->AvailableGuildQuest();
    questNone->SetActive(on && isClosed);
    header->SetActive(currType != CROP || !on);
    panel->Object().SetActive(on && !isClosed);
    if (on && !isClosed) panel->Init();
    if (currType == BOARD) boardMark->SetActive(false);
}

// Actions in the header.

void GuildParticipantUI::SaveIntroduction() {
    static constexpr int emptyText = 261988;
    const std::string text = introductionInput->Text();
    if (IsFitForGuild(text, {emptyText, GuildManager::GUILD_DESC_LENGTH_MAX, GuildTexts::IntroductionLength},
                      Bound(this, [this] { introductionInput->SetText(""); })))
        GuildCommands::Guild_RequestChangeInfo(text);
}

void GuildParticipantUI::OpenRequests() {
    Guilds()->SetNewJoinList(false);
    alertIcon->SetActive(false);
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_GUILD_CONTROL);
}

void GuildParticipantUI::Search() { Guilds()->CreateGuildSearchPopup(); }

void GuildParticipantUI::Leave() { Guilds()->WithdrawGuild(GuildManager::ClearGuildUI); }

void GuildParticipantUI::TakeOver() {
    static constexpr int sureText = 262520, doneText = 262521;
    const auto taken = [] {
        Guilds()->m_requestMyGuildGuildTime.LetThrough();
        GuildCommands::Guild_RequestMyGuild();
        Guilds()->m_requestMemberTime.LetThrough();
        Guilds()->RequestGuildMemeber();
        if (const auto notices = NotificationUI::OfField())
            notices->AddNotification({NotificationType::BASIC, 0, 2, cText::GetText(doneText)});
    };
    OrvaneUIManager::YesNoPopup(cText::GetText(sureText), [taken] { GuildCommands::Guild_RequestMasterGet(taken); });
}

void GuildParticipantUI::PopChangeEmblemUI() {
    isPopChangeEmblemUI = !isPopChangeEmblemUI;
    contents->SetActive(!isPopChangeEmblemUI);
    emblemView->SetActive(isPopChangeEmblemUI);
    if (isPopChangeEmblemUI)
        emblemEditor->InitUI(Bound(this, [this] {
            if (isPopChangeEmblemUI) PopChangeEmblemUI();
            RefreshMainUI();
        }));
}

// Crop.

static void OpenPopup(const UIControlType* type) { OrvaneUIManager::OpenUIControl(type); }
void GuildParticipantUI::PlantCrop() { OpenPopup(UIControlType::GAME_POPUP_GUILD_SEED_LIST); }
void GuildParticipantUI::GrowingCrop() { OpenPopup(UIControlType::GAME_POPUP_GUILD_CROP_INVENTORY_LIST); }
void GuildParticipantUI::ShowTotalCultureStatus() { OpenPopup(UIControlType::GAME_POPUP_GUILD_CROP_RANKING); }

void GuildParticipantUI::GiveupGrowingCrop() {
    static constexpr int sureText = 263502;
    OrvaneUIManager::YesNoPopup(cText::GetText(sureText), CropCommands::GiveUp);
}

void GuildParticipantUI::DeclearHarvestCrop() {
    static constexpr int sureText = 263367, yesText = 263378;
    OrvaneUIManager::YesNoPopup(cText::GetText(sureText), CropCommands::DeclareHarvest, {}, cText::GetText(yesText),
                                cText::GetText(ButtonTexts::Close));
}

void GuildParticipantUI::HarvestCrop() {
    static constexpr int broughtInText = 994101;
    const GuildCropInfoData* data = Guilds()->CropInfo();
    if (data && data->Contribute && data->Contribute->HasBroughtIn) return OrvaneUIManager::YesPopup(broughtInText);
    const GuildCropsExpData* level =
        data && data->Info ? Guilds()->CropLevelOf(data->Info->CropID, data->Info->Exp) : nullptr;
    const DungeonData* dungeon =
        level ? DungeonDataManager::Instance()->GetDungeonInfoDataByID(level->DungeonID) : nullptr;
    if (!dungeon) return;
    Close();
    DungeonCommands::Request_EnterMultiDungeon(DungeonCommands::eMultiDungeonEnterType::AUTO_ENTER, *dungeon);
}

// Closing.

void GuildParticipantUI::Close() {
    if (isPopChangeEmblemUI) return PopChangeEmblemUI();
    Guilds()->ResetAllEvent();
    Guilds()->OnRefreshInfo.RemoveOwner(this);
    OrvaneUIWindow::Close();
}

bool GuildParticipantUI::OnClickBackBtn() {
    Close();
    return false;
}
