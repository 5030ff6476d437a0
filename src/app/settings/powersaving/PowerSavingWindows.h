#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CommonButton;
class CustomTextMesh;
class GiftSlots;
class Kit2dUIToggleButtonGroup;
class UserItemData;
class UserPetData;

/// Covers the screen while the game continues in power-saving mode. Closing it in any way ends the mode.
class PowerSavingUI : public OrvaneUIWindow {
public:
    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFixedStep() override;
    void Close() override;
    void ComeToFront(); // in front of everything except connection messages, together with its confirmation popup

private:
    void OnClickLockOff();
    void ShowSettings(bool shown);
    void OnClickSetting();
    void OnClickSettingClose();

    Ref<CustomTextMesh> ElyCount, ExpCount;
    Ref<SceneObject> DyingAlarmText, SettingPopup;
    Ref<CommonButton> LockOffBtn, SettingBtn, SettingPopupCloseBtn;
    Ref<Kit2dUIToggleButtonGroup> SettingElements; // one button per choice
    Ref<OrvaneUIControl> lockOffConfirmPopup;
};

/// What the hero received in power-saving mode.
struct PowerSavingResultData : UICreateData {
    using Items = std::vector<std::shared_ptr<UserItemData>>;
    using Pets = std::vector<std::shared_ptr<UserPetData>>;
    PowerSavingResultData(Items items, Pets pets, int ely, int exp);
    Items GainedItems;
    Pets GainedPets;
    int GainedEly, GainedExp;
};

class PowerSavingRewardHistoryPopup : public OrvaneUIPopup {
public:
    void NameFields(Fields& f) override;
    void SetScreen(const OpenRequest& data) override;

private:
    Ref<CustomTextMesh> ExpText, ElyText;
    Ref<SceneObject> List;
    Ref<GiftSlots> slots; // pets first, then items
};
