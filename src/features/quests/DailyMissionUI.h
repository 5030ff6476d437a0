#pragma once
#include "game/quest/DailyMissionType.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class ClaimButton;
class CustomTextMesh;
class CustomUIProgressBar;
class GiftSlots;

/// A mission of the day: how far it is, its rewards, and the button that claims them.
class DailyMissionSlot : public Component {
public:
    /// `count` is -1 once the reward is taken, `reached` what the bar shows.
    void Show(const struct QuestData& quest, int count, int reached);
    void NameFields(Fields& f) override;

    Ref<ClaimButton> button;

private:
    Ref<CustomTextMesh> title, progressTMesh;
    Ref<CustomUIProgressBar> progressBar;
    Ref<GiftSlots> rewards;
    Ref<SceneObject> completeMask;
};

/// The account's four missions of the day, and the reward for having claimed them all.
class DailyMissionUI : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest&) override { Refresh(); }
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void Refresh();
    void RequestMissionReward(DailyMissionType type);

    std::vector<Ref<DailyMissionSlot>> slotList; // by DailyMissionType: the first is for all of them
    RequestGuard guard;
};
