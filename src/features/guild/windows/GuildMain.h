#pragma once
#include "features/guild/windows/GuildTab.h"

class ClaimButton;
class CustomTextMesh;
class CustomUIProgressBar;
class GiftSlots;

/// Today's attendance and donations, and their rewards.
class GuildMain : public GuildTab {
public:
    void Init() override;
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void RefreshData();
    void ShowAttendanceRewards();
    void ShowDonationRewards();
    void ShowRanking();
    Ref<ClaimButton> attendButton, attendanceReward, donationReward;
    Ref<CustomTextMesh> attendCount, donated, ownPoints;
    Ref<CustomUIProgressBar> donationBar;
    Ref<SceneObject> nextReward; // hidden after the last reward
    Ref<GiftSlots> nextGift;
};
