#pragma once
#include "engine/AnimationCurve.h"
#include "engine/Component.h"
#include "game/hub/UsablePotionCountUI.h"
#include "game/hud/IBFUI.h"

#include <functional>
#include <set>

class Kit2dSprite;
class Kit2dUIItem;
class MyUIBlendingModel;
enum class MonsterAIType : int;
struct InfiniteTowerData;

/// What lies over a dungeon: the monsters left, the way on to the next stage, and in a solo dungeon its clock and
/// floor.
class MultiDungeonUI : public Component, public IBFUI {
public:
    UsablePotionCountUI UsablePotionCount;
    static UsablePotionCountUI PotionsOfField(); // empty without a field display
    std::function<void()> MoveToProtal; // what the box to move on does

    void Init(int mapIndex);                   // for a party's stage
    void Init(const InfiniteTowerData& stage); // for a solo one
    void OnStartLocalGame(int type);           // an eLocalGameFloorType
    void Clear();

    void ShowWaiting(const std::string& text); // over the field, until it is empty
    void AutoMove();                // on to the next stage
    bool AvailableMoveNext() const; // the stage is empty, and isn't the last
    /// Covers the screen and lifts the cover again, each in half the time.
    void StartFadingEffect(float effectTime, std::function<void()> onFadeOut, std::function<void()> afterWork);

    void BeforeDestroy() override;
    void NameFields(Fields& f) override;

private:
    struct Wave {
        int total = 0, left = 0;
        bool hasBoss = false;
        bool BossHasJustCome() const { return hasBoss && left == total; }
    };
    void Begin(bool ofParty, std::vector<Wave> monsters);
    void OnMonsterDead(MonsterAIType aiType, int monsterKey);
    void OnTimeElapsed(int time);
    void Refresh();
    void ShowCount(int left, int total);
    void ShowWayOn();
    void ShowTime(int seconds);
    void HideNotification();
    Routine ScalingNotiBox();

    bool inParty = false, isLastStage = false;
    std::vector<Wave> waves; // a party's stage is one wave; those of solo stages count from 1
    size_t wave = 0;
    std::set<int> deadMonsterKeySet;
    int localDungeonTime = 0; // the stage's limit in seconds

    Ref<SceneObject> waitingSign, notificationRoot, timePanelRoot, floorPanel;
    Ref<CustomTextMesh> waitingText, notificationText, notificationBoxText, remainTimeText, curFloorText;
    Ref<Kit2dUIItem> notificationBox;
    Ref<Kit2dSprite> notificationTouchSprite, fadeEffectMask;
    Ref<MyUIBlendingModel> fadingModel;
    AnimationCurve containerMove; // the box's scale over time
    Routine scalingNotiBox;
};
