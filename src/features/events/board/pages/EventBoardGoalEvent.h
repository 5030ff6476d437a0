#pragma once
#include "features/events/board/pages/EventBoardWindow.h"

class CustomTextMesh;
class EventBoardGoalEventCutLine;
class SceneObject;
struct AchieveDatas;
struct GoalEventInfo;

/// The goals of a season, as marks along a progress bar, each with its reward.
class EventBoardGoalEvent : public EventBoardWindow {
public:
    void Init(const std::shared_ptr<EventData>& event) override;
    void OnWake() override;
    void OnEnable() override { isStale = true; }
    void OnFrame() override;
    void NameFields(Fields& f) override;

    /// The value of the progress bar. It reaches a goal's mark exactly when the goal is reached.
    static float ProgressOf(const std::vector<const AchieveDatas*>& goals, int nextId, int value);

private:
    GoalEventInfo* Info() const; // null if there is no season
    void Repaint();

    bool isStale = true;
    std::vector<const AchieveDatas*> achieveDataList; // sorted by id
    std::vector<Ref<EventBoardGoalEventCutLine>> cutLine;
    Ref<CustomTextMesh> title;
    Ref<class CommonButton> canReceiveButton;
    Ref<SceneObject> cutLineRoot;
    Ref<EventBoardGoalEventCutLine> cutLineTemplet;
    Ref<class CustomUIProgressBar> progressBar;
};

/// The mark of a goal.
class EventBoardGoalEventCutLine : public Component {
public:
    void Init(const AchieveDatas& goal, const GoalEventInfo& info, bool isLast);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> value;
    Ref<SceneObject> line, completeMask;
    Ref<class GiftSlots> reward;
};
