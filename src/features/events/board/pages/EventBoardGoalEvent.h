#pragma once
#include "features/events/board/pages/EventBoardWindow.h"

class CustomTextMesh;
class EventBoardGoalEventCutLine;
class SceneObject;
struct AchieveDatas;
struct GoalEventInfo;

/// The goals of a season: marks along a bar, each with its reward.
class EventBoardGoalEvent : public EventBoardWindow {
public:
    void Init(const std::shared_ptr<EventData>& event) override;
    void OnWake() override;
    void OnEnable() override { isStale = true; }
    void OnFrame() override;
    void NameFields(Fields& f) override;

    /// How full the bar is: it reaches a goal's mark with its count.
    static float ProgressOf(const std::vector<const AchieveDatas*>& goals, int nextId, int value);

private:
    GoalEventInfo* Info() const; // null without a season
    void Repaint();

    bool isStale = true;
    std::vector<const AchieveDatas*> achieveDataList; // by id
    std::vector<Ref<EventBoardGoalEventCutLine>> cutLine;
    Ref<CustomTextMesh> title;
    Ref<class CommonButton> canReceiveButton;
    Ref<SceneObject> cutLineRoot;
    Ref<EventBoardGoalEventCutLine> cutLineTemplet;
    Ref<class CustomUIProgressBar> progressBar;
};

/// A goal's mark.
class EventBoardGoalEventCutLine : public Component {
public:
    void Init(const AchieveDatas& goal, const GoalEventInfo& info, bool isLast);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> value;
    Ref<SceneObject> line, completeMask;
    Ref<class GiftSlots> reward;
};
