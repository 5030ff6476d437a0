#pragma once
#include "game/quest/DailyMissionType.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class ClaimButton;
class CustomTextMesh;
class CustomUIProgressBar;
class GiftSlots;

/// A daily mission: its progress, its rewards, and the button that claims them.
class DailyMissionSlot : public Component {
public:
    /// `count` is -1 once the reward is claimed; `reached` is the progress that the bar shows.
    void Show(const struct QuestData& quest, int count, int reached);
    void NameFields(Fields& f) override;

    Ref<ClaimButton> button;

private:
    Ref<CustomTextMesh> title, progressTMesh;
    Ref<CustomUIProgressBar> progressBar;
    Ref<GiftSlots> rewards;
    Ref<SceneObject> completeMask;
};

/// The account's four daily missions, and the reward for claiming all of them.
class DailyMissionUI : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest&) override { Refresh(); }
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void Refresh();
    void RequestMissionReward(DailyMissionType type);

    std::vector<Ref<DailyMissionSlot>> slotList; // indexed by DailyMissionType; the first row is for all missions
    RequestGuard guard;
};
