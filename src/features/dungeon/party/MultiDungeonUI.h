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

/// The HUD of a dungeon: the monsters left, the button to the next stage, and in a solo dungeon the clock and floor.
class MultiDungeonUI : public Component, public IBFUI {
public:
    UsablePotionCountUI UsablePotionCount;
    static UsablePotionCountUI PotionsOfField(); // empty if there is no HUD
    std::function<void()> MoveToProtal;          // called when the player taps the box to move on

    void Init(int mapIndex);                   // party dungeon
    void Init(const InfiniteTowerData& stage); // solo dungeon
    void OnStartLocalGame(int type);           // type: an eLocalGameFloorType
    void Clear();

    void ShowWaiting(const std::string& text); // shown over the field; an empty text hides it
    void AutoMove();                           // moves to the next stage
    bool AvailableMoveNext() const;            // the stage is cleared and isn't the last
    /// Fades the screen out and in again, each in half of `effectTime`.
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
    std::vector<Wave> waves; // a party's stage is one wave; in solo stages, index 0 is unused
    size_t wave = 0;
    std::set<int> deadMonsterKeySet;
    int localDungeonTime = 0; // time limit in seconds

    Ref<SceneObject> waitingSign, notificationRoot, timePanelRoot, floorPanel;
    Ref<CustomTextMesh> waitingText, notificationText, notificationBoxText, remainTimeText, curFloorText;
    Ref<Kit2dUIItem> notificationBox;
    Ref<Kit2dSprite> notificationTouchSprite, fadeEffectMask;
    Ref<MyUIBlendingModel> fadingModel;
    AnimationCurve containerMove; // scale over time of the box that the player taps to move on
    Routine scalingNotiBox;
};
