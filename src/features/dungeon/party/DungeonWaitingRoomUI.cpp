#include "features/dungeon/party/DungeonWaitingRoomUI.h"

#include "engine/Pixels.h"
#include "features/dungeon/DungeonCommands.h"
#include "features/dungeon/party/DungeonWaitingRoomFriendUI.h"
#include "features/dungeon/party/DungeonWaitingRoomPlayerSlot.h"
#include "features/dungeon/party/GameScene_PlayDungeon.h"
#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "game/chat/ChattingUI.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/SpecialMusic.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "user/saved/PlayerPrefsManager.h"

COMPONENT(DungeonWaitingRoomUI);

static constexpr int StartText = 260192, PlayingText = 260196, PrivateText = 260193, PublicText = 260194,
                     AutoOnText = 264320, AutoOffText = 264319, AlwaysAutoText = 264321;
static constexpr const char *On = "c_btn_6", *Off = "c_btn_9";

Window_DungeonWaitRoom_Default::Window_DungeonWaitRoom_Default(const DungeonData& infoData, bool isPublicRoom,
                                                               bool isCropDungeon)
    : ScreenRequest(isCropDungeon ? UIScreen::WINDOW_CROP_DUNGEON_WAITING_ROOM_DEFAULT
                                  : UIScreen::WINDOW_DUNGEON_WAITING_ROOM_DEFAULT),
      infoData(infoData), isPublicRoom(isPublicRoom) {}

Window_DungeonWaitRoom_FriendList::Window_DungeonWaitRoom_FriendList(int invitePosition)
    : ScreenRequest(UIScreen::WINDOW_DUNGEON_WAITING_ROOM_FRIEND_LIST), invitePosition(invitePosition) {}

static void SetChatDepth(int step) {
    const auto hud = BattleFieldUI::Instance();
    if (hud && hud->m_ChattingUI) hud->m_ChattingUI->SetZ(step);
}

void DungeonWaitingRoomUI::OnWake() {
    UIState_Default.enterAction.Add(this, [this](const OpenRequest&) { OnEnterUIState_Default(); });
    UIState_FriendInvite.enterAction.Add(this, [this](const OpenRequest& data) {
        Room->SetActive(false);
        friendUI->ShowUI();
        friendUI->Init(data, true);
    });
    UIState_FriendInvite.exitAction.Add(this, [this] {
        friendUI->HideUI();
        Room->SetActive(true);
    });
    for (const auto& slot : playerSlot) slot->onClickInvite = Bound(this, [this](const auto& m) { OnClickPlace(m); });
}

/// In portrait, the room has two larger rows between the top of the screen and the chat. A tablet's screen is too short
/// for that, so there the rows are scaled down.
void DungeonWaitingRoomUI::OnLateFrame() {
    constexpr float usualRoom = 971 / PixelsPerUnit, chatTop = 405 / PixelsPerUnit, titleHeight = 60 / PixelsPerUnit,
                    lyingTitle = 217 / PixelsPerUnit, lyingRoom = -23 / PixelsPerUnit, highest = 647 / PixelsPerUnit,
                    middleBelowTitle = 518 / PixelsPerUnit;
    const auto camera = Kit2dCamera::OfUI();
    const float height = camera && camera->ShowsPortrait() ? camera->UISafeAreaExtents().height : 0;
    if (std::exchange(uprightHeight, height) == height) return;
    const bool upright = height > 0;
    const float title = upright ? std::min(highest, (height - titleHeight) / 2) : lyingTitle;
    const float top = title - titleHeight / 2, chat = upright ? chatTop * camera->TabletShare() : 0;
    const float share = std::min(1.f, (top + height / 2 - chat) / usualRoom);
    const auto place = [](SceneObject& object, float y, float scale) {
        object.SetLocalPosition({object.LocalPosition().x, y, object.LocalPosition().z});
        object.SetLocalScale({scale, scale, 1});
    };
    for (const auto& each : header) place(*each, title, upright ? 1.3f : 1);
    place(*Room->Parent(), upright ? top - middleBelowTitle * share : lyingRoom, upright ? 1.45f * share : 1);
    Places->columns = static_cast<int>(playerSlot.size()) / (upright ? 2 : 1);
    Buttons->columns = upright ? 2 : 4;
}

void DungeonWaitingRoomUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIWindow::Init(data, bInitLocalPos);
    SetChatDepth(1);
    dungeonScene = GameScene_PlayDungeon::Current();
    if (!dungeonScene) return Close();
    const auto& request = RequestAs<Window_DungeonWaitRoom_Default>(data);
    dungeonScene->OnChangeDungeonMember.RemoveOwner(this);
    dungeonScene->OnChangeDungeonMember.Add(this, &DungeonWaitingRoomUI::DoRefreshUI);
    _dungeonData = &request.infoData;
    nameTMesh->SetText(_dungeonData->GetDungeonName());
    SetRoomTypeUI(request.isPublicRoom);
    hasPromoted = false;
    GotoState(&UIState_Default);
    SpecialMusic::Play(E_SOUND_PLAY_CONDITION::BGM_DUNGEON_WAITING_ROOM);
}

void DungeonWaitingRoomUI::OnEnterUIState_Default() {
    isDungeonStart = false;
    DoRefreshUI();
    SetRoomTypeUI(GameScene_PlayDungeon::dungeonCreateData->isPublicRoom);
    CharacterManager::Instance()->SetCanControlAllCharacter(false);
    GameSceneManager::Instance()->SetCoveringLoadingPage(); // hides the room until its map is loaded
    if (_dungeonData->max_user_count != 1) return;          // a room for one player starts immediately
    StartRoutine(DelayedStartDungeon());
}

Routine DungeonWaitingRoomUI::DelayedStartDungeon() {
    co_yield nullptr;
    StartDungeon();
}

void DungeonWaitingRoomUI::StartDungeon() {
    isDungeonStart = true;
    dungeonScene->Request_StartMultiDungeon();
}

// Display.

void DungeonWaitingRoomUI::DoRefreshUI() {
    if (!dungeonScene) return;
    const bool canInvite = dungeonScene->IsLeader() && !dungeonScene->isPlayingDungeon();
    for (size_t i = 0; i < playerSlot.size(); i++) playerSlot[i]->Show(dungeonScene->dungeonMemberArr[i], canInvite);
    SetEnterButton();
}

void DungeonWaitingRoomUI::SetEnterButton() {
    const bool leads = dungeonScene->IsLeader(), plays = dungeonScene->isPlayingDungeon();
    const bool allReady = dungeonScene->IsAllMemberReady();
    const bool waits = dungeonScene->curState() == GameScene_PlayDungeon::eDungeonState::LOADING_WaitingOtherUser;
    roomSettingButton->SetBlock(!leads || plays);
    const int text = !allReady ? GameScene_PlayDungeon::WaitingForAllText : plays ? PlayingText : StartText;
    enterButtonText->SetText(waits ? dungeonScene->WaitingText() : cText::GetText(text));
    enterButton->SetActive(plays || leads);
    enterButton->SetBlock(plays || !allReady);
    promotionButton->SetBlock(plays || hasPromoted || dungeonScene->IsFullParty());
}

void DungeonWaitingRoomUI::SetRoomTypeUI(bool isPublic) {
    roomSettingButton->SetBackground(isPublic ? On : Off);
    roomSettingButton->SetBlockDisplay(roomSettingButton->IsBlocked());
    roomSettingIcon->SetSprite(isPublic ? "c_icon_34" : "c_icon_33");
    roomSettingText->SetText(cText::GetText(isPublic ? PublicText : PrivateText));
}

void DungeonWaitingRoomUI::SetAutoButtonUI(bool ofQuest) {
    isQuest = ofQuest;
    const bool isOn = PlayerPrefsManager::MultiDungeonStateAuto();
    autoButtonText->SetText(cText::GetText(isOn ? AutoOnText : AutoOffText));
    autoButton->SetBackground(isOn ? On : Off);
}

void DungeonWaitingRoomUI::RefreshUI() {
    if (Object().ActiveInScene()) ProcessWithLoadingUI(Bound(this, [this] { DoRefreshUI(); }));
}

// Buttons.

void DungeonWaitingRoomUI::OnClickPlace(const DungeonMember& member) {
    using enum DungeonMember::eSlotType;
    if (member.SlotType == INVITING) dungeonScene->Request_InviteCancel(member.CID);
    if (member.SlotType == EMPTY)
        GotoState(&UIState_FriendInvite, std::make_shared<Window_DungeonWaitRoom_FriendList>(member.Index));
}

void DungeonWaitingRoomUI::OnClickAuto() {
    if (DoubleTap::IsSecondHalf()) return;
    if (isQuest) OrvaneUIManager::YesPopup(AlwaysAutoText);
    else PlayerPrefsManager::SetMultiDungeonStateAuto(!PlayerPrefsManager::MultiDungeonStateAuto());
    SetAutoButtonUI(isQuest);
}

void DungeonWaitingRoomUI::OnClickEnter() {
    if (!isDungeonStart && dungeonScene->IsLeader()) StartDungeon();
}

void DungeonWaitingRoomUI::OnClickRoomSetting() {
    if (!DoubleTap::IsSecondHalf()) dungeonScene->Request_ChangePublicRoom();
}

void DungeonWaitingRoomUI::AskToLeave() { DungeonCommands::AskToLeave(UIPriorType::normal); }

void DungeonWaitingRoomUI::OnClickPromoteButton() {
    if (dungeonScene->IsFullParty()) return;
    DungeonCommands::RequestDungeonPromotion(GameScene_PlayDungeon::dungeonCreateData->GetCurStageData());
    hasPromoted = true;
    DoRefreshUI();
    CoroutineManager::Instance()->AddCoroutine(this, PromotionCooltime());
}

Routine DungeonWaitingRoomUI::PromotionCooltime() {
    co_yield CoroutineManager::Wait(static_cast<float>(PROMOTION_COOLTIME));
    hasPromoted = false;
    DoRefreshUI();
}

void DungeonWaitingRoomUI::CloseFriendList() {
    if (uiState == &UIState_FriendInvite) friendUI->OnClickCloseButton();
}

bool DungeonWaitingRoomUI::OnClickBackBtn() {
    if (uiState == &UIState_FriendInvite) CloseFriendList();
    else if (GameScene_PlayDungeon::Current()) AskToLeave();
    else DungeonCommands::ExitMultiDungeon();
    return false;
}

// Joining and leaving.

void DungeonWaitingRoomUI::HideUI() {
    OrvaneUIWindow::HideUI();
    SetVisible(false);
}

void DungeonWaitingRoomUI::ShowUI() {
    SetVisible(true);
    OrvaneUIWindow::ShowUI();
    SetChatDepth(1);
    SpecialMusic::Play(E_SOUND_PLAY_CONDITION::BGM_DUNGEON_WAITING_ROOM);
    SetAutoButtonUI(isQuest);
}

void DungeonWaitingRoomUI::Close() {
    OrvaneUIWindow::Close();
    SpecialMusic::Stop(E_SOUND_PLAY_CONDITION::BGM_DUNGEON_WAITING_ROOM);
}

void DungeonWaitingRoomUI::OnDestroy() {
    OrvaneUIWindow::OnDestroy();
    SetChatDepth(0);
    SpecialMusic::Stop(E_SOUND_PLAY_CONDITION::BGM_DUNGEON_WAITING_ROOM);
}

void DungeonWaitingRoomUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("Room", Room);
    f("header", header);
    f("Places", Places);
    f("Buttons", Buttons);
    f("playerSlot", playerSlot);
    f("friendUI", friendUI);
    f("nameTMesh", nameTMesh);
    f("enterButton", enterButton);
    f("enterButtonText", enterButtonText);
    f("autoButton", autoButton);
    f("autoButtonText", autoButtonText);
    f("roomSettingButton", roomSettingButton);
    f("roomSettingIcon", roomSettingIcon);
    f("roomSettingText", roomSettingText);
    f("promotionButton", promotionButton);
    f("PROMOTION_COOLTIME", PROMOTION_COOLTIME);
    f.Action("AskToLeave", &DungeonWaitingRoomUI::AskToLeave);
    f.Action("OnClickAuto", &DungeonWaitingRoomUI::OnClickAuto);
    f.Action("OnClickEnter", &DungeonWaitingRoomUI::OnClickEnter);
    f.Action("OnClickRoomSetting", &DungeonWaitingRoomUI::OnClickRoomSetting);
    f.Action("OnClickPromoteButton", &DungeonWaitingRoomUI::OnClickPromoteButton);
}
