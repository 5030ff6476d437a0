#pragma once
#include "engine/Vector.h"
#include "ground/core/Singleton.h"

#include <deque>
#include <map>
#include <memory>

class NpcControl;
enum class eMAPEVENTType : int;

/// A place in a map, in its pixels.
struct TutorialPosition {
    int x = 0, y = 0;
    Vector2 GetVec2() const { return {static_cast<float>(x), static_cast<float>(y)}; }
    void NameFields(class Fields& f);
};

/// What tutorials need in the field beyond a single step: things that happen later or every frame, walks, and objects
/// that stand out against the darkened field.
class FieldGuidance : public SingletonGameObject<FieldGuidance> {
public:
    using Action = std::function<void()>;

    // Every frame, until it is removed by its number.

    int AddFrameUpdate(Action update);
    void RemoveFrameUpdate(int number);
    void ClearFrameUpdate(); // the delayed ones too

    // Later. They queue up: each waits its seconds of game time after the one before has run.

    void AddDelayEvent(float delayTime, Action delayEvent);
    void ClearDelayEvent() { delayEventQueue.clear(); }

    // The own character walks by itself. `afterArrival` also runs if it gives up.

    void MoveToAreaByAuto(TutorialPosition destination, Action afterArrival);
    void MoveToAreaByAuto(int tileX, int tileY, Action afterArrival);
    int DestPostionX = 0, DestPostionY = 0; // the tile of the last walk that had a callback
    void ForgetArrival() { AfterArrival = {}; }

    // Where the prologue's monsters appear, by their keys; 0 for others.

    void AddTutorialMonster(int monsterID, float posX) { tutoMonsterPos[monsterID] = posX; }
    void RemoveTutorialMonster(int monsterID) { tutoMonsterPos.erase(monsterID); }
    void ClearMonsterPosDic() { tutoMonsterPos.clear(); }
    float GetMonsterSpawnPos(int monster_Key) const;

    // Standing out.

    static constexpr int HighlightRenderQueue = 3001;
    /// The object and the own character are drawn over the darkened field.
    void HighlightObjByRenderQueue(bool isOn, Ref<SceneObject> obj);
    void RemoveAllFieldHighlightByRenderQueue();
    void HighlightPlayer(bool isOn);      // alone
    bool HighlightNPC(bool isOn, int no); // false if it isn't on this map
    /// While the character stands at that NPC, a finger shows how to talk to it; below 0 ends that.
    void PreventVerticalInputExceptQuestNPC(int npcID);
    void ReleaseHighlightVPad();
    static void MoveVPadPosToShow(bool show, bool setPos);

    void OnFrame() override;

private:
    void StartWalk(int tileX, int tileY, Action afterArrival);
    void AutoArrivalEvent(eMAPEVENTType);
    void PreventVerticalInputExceptSpecialRegion();
    void Raise(Ref<SceneObject> object);
    void PutBack(Ref<SceneObject> object);

    std::vector<std::pair<int, Action>> OnFrameUpdate;
    int lastNumber = 0, pushUpHint = 0;
    struct DelayEvent {
        float delay;
        Action action;
    };
    std::deque<DelayEvent> delayEventQueue;
    float time = 0; // that the first of them has waited
    Action AfterArrival;
    std::map<int, float> tutoMonsterPos;
    struct Highlight {
        Ref<SceneObject> object;
        std::vector<std::function<void()>> undo;
    };
    std::vector<Highlight> highlightList;
    Ref<NpcControl> targetNPC;
    Rect mapEventRect;
};

inline Ref<FieldGuidance> Guidance() { return FieldGuidance::Instance(); }
