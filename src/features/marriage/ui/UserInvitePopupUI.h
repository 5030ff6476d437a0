#pragma once
#include "features/marriage/ui/UserInviteData.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonButton;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIToggleButtonGroup;

using OnInvite = std::function<void(const UserInviteData&)>;

/// A player in the list, with a button that tells of him and one that invites him.
class UserInviteSlot : public Component, public IWrapContentChild<UserInviteData> {
public:
    OnInvite OnDetailButtonClick, OnInviteButtonClick;
    void SetData(const UserInviteData& player) override;
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dSprite> jobIcon, characterIcon;
    Ref<CustomTextMesh> infoText, battlePowerText;
    Ref<CommonButton> detailButton, inviteButton;
    UserInviteData currentInviteData;
};

/// Lists of players to invite, a tab each. It asks nobody: the opener gives the lists, and hears of each press.
///     const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_INVITE);
///     request->Put(UserInvitePopupUI::Lists, UserInviteLists{{"Friends", friends}});
class UserInvitePopupUI : public OrvaneUIPopup {
public:
    static constexpr char Lists[] = "USER_INVITE_LISTS", OnDetail[] = "ON_DETAIL_BUTTON_CLICK", // OnInvite
        OnInviteClick[] = "ON_INVITE_BUTTON_CLICK", MaxCount[] = "MAX_COUNT";                   // int

    void SetScreen(const OpenRequest& data) override;
    void SetUserCount(int count);                        // who is there already
    void SetUserInviteDictionary(UserInviteLists lists); // the tab that is open stays so
    void NameFields(Fields& f) override;

private:
    void OnTabChanged();

    Ref<Kit2dUIToggleButtonGroup> tabs;
    Ref<WrapContent> wrapContent;
    Ref<CustomTextMesh> playerCountText, nobodyText;
    IWrapContentHelper<UserInviteSlot, UserInviteData> wrapContentHelper;
    UserInviteLists userInvites;
    OnInvite onDetail, onInvite;
    int maxCount = 0;
};
