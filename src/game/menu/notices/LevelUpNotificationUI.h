#pragma once
#include "engine/AnimationCurve.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "user/badges/NewsWorth.h"

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;
enum class JobBaseType : int;

// Stat: shows the old and the new value; Point: shows an increase, with an icon
enum class StatChangeType : int { Stat = 0, Point = 1 };

/// A line of the level-up card. For a Point, prevValue is the increase.
struct StatChangeData {
    StatChangeType type;
    std::string name;
    int prevValue = 0, newValue = 0;
    std::string iconName;
};

/// Shows one StatChangeData.
class StatShower : public Component {
public:
    void SetStatWithName(const StatChangeData& line);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> statName, prevStat, currStat;
    Ref<Kit2dSprite> icon;
    Ref<SceneObject> arrowObject;
};

/// The level-up card. Slides in from the top, waits for a tap and slides out. Hides while a tutorial or another window
/// needs the room.
class LevelUpNotificationUIView : public Component {
public:
    std::function<void()> onUIAnimationFinished;

    void Show(int newLevel, const std::vector<StatChangeData>& lines);
    void Refresh(int newLevel, const std::vector<StatChangeData>& lines);
    void OnPlayerTouchScreen() { playerTouchTheScreen |= uiIsWaitingTouch && Object().ActiveSelf(); }
    static float GetAssertZPosition(float originValue);

    void NameFields(Fields& f) override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void SetLayout(int changedStatCount);
    void AfterGuide(std::function<void()> action);
    void PlayAnimation();
    float ShowIfFree(); // returns for how long the card was visible in this frame
    bool IsPast() const;
    float RightOfButton(float x) const;
    Routine Slide();

    Ref<SceneObject> bright;
    Ref<CustomTextMesh> level;
    Ref<Kit2dSlicedSprite> background;
    std::vector<Ref<StatShower>> statShower;
    AnimationCurve appearContainerMove, disappearContainerMove;
    float MaxTouchWaitingTime = 5, background_size = -1, waited = 0;
    NewsWorth worth;
    bool uiIsWaitingTouch = false, playerTouchTheScreen = false, isRead = false;
};

/// The window LEVELUP_POPUP: shows the new level and its benefits.
class LevelUpNotificationUI : public OrvaneUIControl {
public:
    void Show(JobBaseType jobType, int16_t newLevel, int prevDamage, int newDamage, int prevDef, int newDef, int prevBP,
              int newBP, int skillPoint, int skillUpPoint);
    /// Call if the card is already open: its animation continues, but the time to read it starts again.
    void Refresh(JobBaseType jobType, int16_t newLevel, int prevDamage, int newDamage, int prevDef, int newDef,
                 int prevBP, int newBP, int skillPoint, int skillUpPoint);

    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    Ref<LevelUpNotificationUIView> view;
};
