#include "features/social/friends/PlayerTouchPopup.h"

#include "features/marriage/MarriageTexts.h"
#include "features/marriage/service/WeddingManager.h"
#include "features/social/friends/ReportPopup.h"
#include "features/social/friends/Whisper.h"
#include "game/Window.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/duel/PvPManager.h"
#include "game/friends/FriendManager.h"
#include "game/hub/DamageProcessor.h"
#include "game/hub/GameScene_Base.h"
#include "game/party/PartyInviteMemberDataManager.h"
#include "game/party/PartyManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "user/requests/GamePopup_PlayerTouch.h"
#include "user/requests/Game_Popup_FriendDetail.h"

COMPONENT(PlayerTouchPopup);

static constexpr int TextNobody = 260363, TextPropose = 950093, TextProposeAgain = 950106, TextFriendsFirst = 263842,
                     TextReport = 985322;
static constexpr float MarriageReach = 2; // in world units

void PlayerTouchPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("playerNameText", playerNameText);
    f("invitePartyButton", invitePartyButton);
    f("proposeButton", proposeButton);
    f("duelButton", duelButton);
    f("reportButton", reportButton);
    f.Action("OnDetailClicked", &PlayerTouchPopup::OnDetailClicked);
    f.Action("OnWhisperingClicked", &PlayerTouchPopup::OnWhisperingClicked);
}

void PlayerTouchPopup::OnWake() {
    OrvaneUIManager::Instance()->uiCamera->OnScreenExtentsChange.Add(this, [this](auto...) { Close(); });
    invitePartyButton->Init(this, &PlayerTouchPopup::OnInvitePartyCliecked);
    reportButton->Init(this, &PlayerTouchPopup::OnReportClicked);
    proposeButton->Init(this, &PlayerTouchPopup::OnProposeClicked);
    duelButton->Init(this, &PlayerTouchPopup::OnDuelClicked);
}

static bool CheckPlayerNameValid(const std::string& name) {
    if (name.empty()) OrvaneUIManager::YesPopup(TextNobody);
    return !name.empty();
}

void PlayerTouchPopup::SetScreen(const OpenRequest& data) {
    userData = RequestAs<GamePopup_PlayerTouch>(data).character;
    if (!userData) {
        OrvaneUIManager::YesPopup(TextNobody);
        return Close();
    }
    playerNameText->SetText(CustomTextMesh::StripSymbols(userData->FullName()));
    reportButton->SetText(cText::GetText(TextReport));
    ShowDuel();
    const auto contents = CustomConfig::ContentsActivationSetting();
    const bool areFree = !userData->IsAlreadyMarry && !OwnData().IsAlreadyMarry;
    proposeButton->SetActive(contents && contents->OpenWedding() && areFree);
    SetRemainProposeCoolTime();
    tempPartyMember = std::make_shared<PartyInviteMember>(*userData);
    PartyInviteMemberDataManager::ShowOn(invitePartyButton, tempPartyMember);
}

// Immediate actions.

void PlayerTouchPopup::OnDetailClicked() {
    if (!CheckPlayerNameValid(userData->Name())) return;
    Game_Popup_FriendDetail::Open(userData->UID, userData->CID, userData->Name());
    Close();
}

void PlayerTouchPopup::OnWhisperingClicked() {
    if (!CheckPlayerNameValid(userData->Name())) return;
    Whisper(userData->CID, userData->UID, userData->Name());
    Close();
}

void PlayerTouchPopup::OnInvitePartyCliecked() { PartyManager::Instance()->Request_InviteParty(tempPartyMember); }

void PlayerTouchPopup::OnReportClicked() {
    const auto request = std::make_shared<CreateData>(UIControlType::REPORT_SELECT_POPUP);
    request->Put("REPORT_TYPE", ReportType::CharacterPick);
    request->Put("NAME", userData->Name());
    request->Put("TARGET_UID", userData->UID);
    request->Put("TARGET_CID", userData->CID);
    OrvaneUIManager::OpenUIControl(request);
    Close();
}

// Duels.

void PlayerTouchPopup::ShowDuel() {
    const auto scene = GameScene_Base::Current();
    const bool isFreeForAll = scene && scene->damageProcessor && scene->damageProcessor->enableFreePvP;
    const auto duels = PvPManager::Instance();
    duelButton->SetActive(!isFreeForAll && duels->EnableDuel() && duels->CheckAvailableScene());
    const auto shown = CharacterManager::Instance()->GetPlayerCharacterInit(userData->CID);
    duelButton->SetBlock(duels->isPlayingDuel(userData->CID) || (shown && shown->characterState->isDying));
}

void PlayerTouchPopup::OnDuelClicked() {
    PvPManager::Instance()->ChallengeToDuel(*userData);
    Close();
}

// Marriage.

void PlayerTouchPopup::OnFrame() {
    if (proposeButton->IsBlocked()) SetRemainProposeCoolTime();
}

void PlayerTouchPopup::SetRemainProposeCoolTime() {
    const TimeSpan left = OwnData().CurrentUserMarryInfo.ProposeCoolTime - ServerTime();
    const bool waits = left.Ticks() >= 0;
    proposeButton->SetBlock(waits);
    if (!waits) return proposeButton->SetText(TextPropose);
    proposeButton->SetText(TimeWords::Filled(TextProposeAgain, left));
}

int PlayerTouchPopup::WhyNotToPropose() const {
    const auto characters = CharacterManager::Instance();
    const auto own = characters->PlayerCharacter(), other = characters->GetPlayerCharacterInit(userData->CID);
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    if (!map || map->eMapInfoType != MapInfoType::SAFETY_ZONE) return 263833;
    if (!other) return 263834;
    if (!other->IsProposable() || !own->IsProposable()) return 263835;
    if ((other->Object().Position() - own->Object().Position()).Length() > MarriageReach) return 263836;
    return CurrentUserMarryInfo::CheckMarryable(OwnData()) && CurrentUserMarryInfo::CheckMarryable(*userData)
               ? 0
               : MarriageTexts::CantMarry;
}

void PlayerTouchPopup::OnProposeClicked() {
    if (const int why = WhyNotToPropose()) {
        OrvaneUIManager::YesPopup(why);
        return;
    }
    FriendManager::AskWhetherFriend(userData->CID, Bound(this, [this](bool isFriend) {
        if (!isFriend) return OrvaneUIManager::YesPopup(TextFriendsFirst);
        const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_PROPOSE);
        request->Put("targetUser", userData);
        OrvaneUIManager::OpenUIControl(request);
    }));
}
