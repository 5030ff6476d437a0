#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomTextMesh;
class UserCharacterData;
struct PartyInviteMember;

/// What can be done with another player who was tapped in the field.
class PlayerTouchPopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void OnFrame() override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void OnDetailClicked();
    void OnInvitePartyCliecked();
    void OnDuelClicked();
    void OnReportClicked();
    void OnWhisperingClicked();
    void OnProposeClicked();
    void ShowDuel();
    void SetRemainProposeCoolTime();
    int WhyNotToPropose() const; // a text id, or 0

    std::shared_ptr<UserCharacterData> userData;
    std::shared_ptr<PartyInviteMember> tempPartyMember;
    Ref<CustomTextMesh> playerNameText;
    Ref<CommonButton> invitePartyButton, proposeButton, duelButton, reportButton;
};
