#pragma once
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CommonButton;
class CustomTextMesh;
class DungeonWaitingRoomFriendUI;
class DungeonWaitingRoomPlayerSlot;
class GameScene_PlayDungeon;
class Grid;
class Kit2dSprite;
struct DungeonData;
struct DungeonMember;

/// Opens the waiting room, which looks different for a guild harvest.
struct Window_DungeonWaitRoom_Default : ScreenRequest {
    Window_DungeonWaitRoom_Default(const DungeonData& infoData, bool isPublicRoom, bool isCropDungeon);
    const DungeonData& infoData;
    bool isPublicRoom;
};
/// Opens the list of friends, to invite one to a particular place.
struct Window_DungeonWaitRoom_FriendList : ScreenRequest {
    explicit Window_DungeonWaitRoom_FriendList(int invitePosition);
    int invitePosition;
};

/// The room where a party meets before and between runs. Its buttons only send requests through the scene, which then
/// updates the window.
class DungeonWaitingRoomUI : public OrvaneUIWindow {
public:
    UIState UIState_Default{0, "기본화면"}, UIState_FriendInvite{1, "친구초대"};

    void DoRefreshUI();
    void SetRoomTypeUI(bool isPublic);
    void SetAutoButtonUI(bool isQuest); // in a quest's room, auto play is always on
    void CloseFriendList();

    void OnWake() override;
    void OnLateFrame() override;
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void ShowUI() override;
    void HideUI() override; // hidden during a stage
    void Close() override;
    void RefreshUI() override;
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;
    void OnDestroy() override;

private:
    void OnEnterUIState_Default();
    Routine DelayedStartDungeon();
    void StartDungeon();
    void SetEnterButton();
    void OnClickPlace(const DungeonMember& member);
    void AskToLeave();
    void OnClickAuto();
    void OnClickEnter();
    void OnClickRoomSetting();
    void OnClickPromoteButton();
    Routine PromotionCooltime();

    Ref<GameScene_PlayDungeon> dungeonScene;
    const DungeonData* _dungeonData = nullptr;
    bool isDungeonStart = false;               // the start has been requested since entering the room
    // hasPromoted: the room was advertised in the chat less than PROMOTION_COOLTIME ago
    bool isQuest = false, hasPromoted = false;

    Ref<SceneObject> Room; // everything except the list of friends
    std::vector<Ref<SceneObject>> header;
    Ref<Grid> Places, Buttons;
    float uprightHeight = 0; // screen height of the current layout; 0 in landscape
    std::vector<Ref<DungeonWaitingRoomPlayerSlot>> playerSlot;
    Ref<DungeonWaitingRoomFriendUI> friendUI;
    Ref<CustomTextMesh> nameTMesh, enterButtonText, autoButtonText, roomSettingText;
    Ref<CommonButton> enterButton, roomSettingButton, promotionButton, autoButton;
    Ref<Kit2dSprite> roomSettingIcon;
    int PROMOTION_COOLTIME = 30; // seconds until the room can be advertised again
};
