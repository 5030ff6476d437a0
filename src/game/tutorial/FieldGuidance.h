#pragma once
#include "engine/Vector.h"
#include "ground/core/Singleton.h"

#include <deque>
#include <map>
#include <memory>

class NpcControl;
enum class eMAPEVENTType : int;

/// A position on a map, in map pixels.
struct TutorialPosition {
    int x = 0, y = 0;
    Vector2 GetVec2() const { return {static_cast<float>(x), static_cast<float>(y)}; }
    void NameFields(class Fields& f);
};

/// Helps tutorials in the field: runs functions later or in every frame, makes the hero walk, and highlights objects in
/// front of the darkened field.
class FieldGuidance : public SingletonGameObject<FieldGuidance> {
public:
    using Action = std::function<void()>;

    // Functions that are called every frame, until removed with the number that AddFrameUpdate returned.

    int AddFrameUpdate(Action update);
    void RemoveFrameUpdate(int number);
    void ClearFrameUpdate(); // also clears the delayed events

    // Delayed events are queued: each waits for the previous one, and then for its own delay in game time.

    void AddDelayEvent(float delayTime, Action delayEvent);
    void ClearDelayEvent() { delayEventQueue.clear(); }

    // Makes the hero walk. `afterArrival` is also called if the hero can't get there and gives up.

    void MoveToAreaByAuto(TutorialPosition destination, Action afterArrival);
    void MoveToAreaByAuto(int tileX, int tileY, Action afterArrival);
    int DestPostionX = 0, DestPostionY = 0; // destination tile of the last walk that had a callback
    void ForgetArrival() { AfterArrival = {}; }

    // The x positions of the prologue's monsters, by the monster's key; 0 if unknown.

    void AddTutorialMonster(int monsterID, float posX) { tutoMonsterPos[monsterID] = posX; }
    void RemoveTutorialMonster(int monsterID) { tutoMonsterPos.erase(monsterID); }
    void ClearMonsterPosDic() { tutoMonsterPos.clear(); }
    float GetMonsterSpawnPos(int monster_Key) const;

    // Highlighting.

    static constexpr int HighlightRenderQueue = 3001;
    /// Draws the object and the hero in front of the darkened field.
    void HighlightObjByRenderQueue(bool isOn, Ref<SceneObject> obj);
    void RemoveAllFieldHighlightByRenderQueue();
    void HighlightPlayer(bool isOn);      // highlights only the hero
    bool HighlightNPC(bool isOn, int no); // false if the NPC isn't on this map
    /// While the hero is at that NPC, a finger shows how to talk to them. A negative id stops this.
    void PreventVerticalInputExceptQuestNPC(int npcID);
    void ReleaseHighlightVPad();
    static void MoveVPadPosToShow(bool show, bool setPos);

    void OnFrame() override;

private:
    void StartWalk(int tileX, int tileY, Action afterArrival);
    void AutoArrivalEvent(eMAPEVENTType);
    void PreventVerticalInputExceptSpecialRegion();
    void HighlightHero(bool isOn); // with the name above the head
    void Raise(Ref<SceneObject> object);
    void PutBack(Ref<SceneObject> object);

    std::vector<std::pair<int, Action>> OnFrameUpdate;
    int lastNumber = 0, pushUpHint = 0;
    struct DelayEvent {
        float delay;
        Action action;
    };
    std::deque<DelayEvent> delayEventQueue;
    float time = 0; // how long the first delayed event has been waiting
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
