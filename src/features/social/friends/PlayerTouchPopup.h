#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomTextMesh;
class UserCharacterData;
struct PartyInviteMember;

/// Opens when the player taps another player in the field, and offers everything they can do together.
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
    int WhyNotToPropose() const; // the text that explains why the player can't propose; 0 if possible

    std::shared_ptr<UserCharacterData> userData;
    std::shared_ptr<PartyInviteMember> tempPartyMember;
    Ref<CustomTextMesh> playerNameText;
    Ref<CommonButton> invitePartyButton, proposeButton, duelButton, reportButton;
};
