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

/// Opens the waiting room; that of a guild's harvest looks different.
struct Window_DungeonWaitRoom_Default : ScreenRequest {
    Window_DungeonWaitRoom_Default(const DungeonData& infoData, bool isPublicRoom, bool isCropDungeon);
    const DungeonData& infoData;
    bool isPublicRoom;
};
/// Opens its list of friends, for one place in the room.
struct Window_DungeonWaitRoom_FriendList : ScreenRequest {
    explicit Window_DungeonWaitRoom_FriendList(int invitePosition);
    int invitePosition;
};

/// Where a party gathers before and between its runs. It changes nothing by itself: it asks the scene, which redraws
/// it.
class DungeonWaitingRoomUI : public OrvaneUIWindow {
public:
    UIState UIState_Default{0, "기본화면"}, UIState_FriendInvite{1, "친구초대"};

    void DoRefreshUI();
    void SetRoomTypeUI(bool isPublic);
    void SetAutoButtonUI(bool isQuest); // a quest's room plays by itself, whatever the player has set
    void CloseFriendList();

    void OnWake() override;
    void OnLateFrame() override;
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void ShowUI() override;
    void HideUI() override; // while a stage is played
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
    bool isDungeonStart = false; // it has been asked for since the room was last entered
    bool isQuest = false, hasPromoted = false; // the latter: a moment ago

    Ref<SceneObject> Room; // all but the list of friends
    std::vector<Ref<SceneObject>> header;
    Ref<Grid> Places, Buttons;
    float uprightHeight = 0; // of the screen that it is laid out for; 0 is a lying one
    std::vector<Ref<DungeonWaitingRoomPlayerSlot>> playerSlot;
    Ref<DungeonWaitingRoomFriendUI> friendUI;
    Ref<CustomTextMesh> nameTMesh, enterButtonText, autoButtonText, roomSettingText;
    Ref<CommonButton> enterButton, roomSettingButton, promotionButton, autoButton;
    Ref<Kit2dSprite> roomSettingIcon;
    int PROMOTION_COOLTIME = 30; // seconds
};
