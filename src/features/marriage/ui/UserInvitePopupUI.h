#pragma once
#include "features/marriage/ui/UserInviteData.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonButton;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIToggleButtonGroup;

using OnInvite = std::function<void(const UserInviteData&)>;

/// A player in the list, with buttons for details and for an invitation.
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

/// Lists of players to invite, one per tab. It sends no requests: the caller passes the lists, and callbacks for the
/// buttons.
///     const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_INVITE);
///     request->Put(UserInvitePopupUI::Lists, UserInviteLists{{"Friends", friends}});
class UserInvitePopupUI : public OrvaneUIPopup {
public:
    // OnDetail, OnInviteClick: an OnInvite
    static constexpr char Lists[] = "USER_INVITE_LISTS", OnDetail[] = "ON_DETAIL_BUTTON_CLICK",
        OnInviteClick[] = "ON_INVITE_BUTTON_CLICK", MaxCount[] = "MAX_COUNT";                   // MaxCount: an int

    void SetScreen(const OpenRequest& data) override;
    void SetUserCount(int count);                        // number of players who are already in the hall
    void SetUserInviteDictionary(UserInviteLists lists); // keeps the current tab
    void NameFields(Fields& f) override;

private:
    void OnTabChanged();

    Ref<Kit2dUIToggleButtonGroup> tabs;
    Ref<WrapContent> wrapContent;
    Ref<CustomTextMesh> playerCountText;
    IWrapContentHelper<UserInviteSlot, UserInviteData> wrapContentHelper;
    UserInviteLists userInvites;
    OnInvite onDetail, onInvite;
    int maxCount = 0;
};
