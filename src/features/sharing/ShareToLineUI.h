#pragma once
#include "features/sharing/LineRewardData.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonButton;
class CustomTextMesh;
class GiftSlots;
class ShareToLinePresenter;

/// A row of the invitation window: the reward for a certain number of friends.
class UIInviteRewardBar : public Component, public IWrapContentChild<LineRewardData> {
public:
    void SetData(const LineRewardData& data) override;
    std::function<void(const LineRewardData&)> onReceiveReward;
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> textMain;
    Ref<GiftSlots> rewards;
    Ref<CommonButton> btnReceive;
    Ref<SceneObject> goComplete;
    LineRewardData lineRewardData;
};

/// Shows the player's invitation code, a field for a friend's code, and the rewards for invited friends.
class ShareToLineUI : public OrvaneUIPopup {
public:
    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    void Repaint();
    void OnClickedBtnInput();
    void OnTrySendInviteCode(const std::string& input);

    std::shared_ptr<ShareToLinePresenter> presenter;
    Ref<CommonButton> btnInput, btnShare;
    Ref<CustomTextMesh> textInvitationCode, textDescription, textCount;
    Ref<WrapContent> wrapContent;
    IWrapContentHelper<UIInviteRewardBar, LineRewardData> wrapContentHelper;
};
