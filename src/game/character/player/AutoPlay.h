#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "game/character/player/IUpdate.h"

class PlayerCharacterInit;
struct MapNodeLeap;
enum class eMAPEVENTType : int;
enum class AUTO_TYPE : int { NONE = 0, MOVING = 1, QUEST = 2, HUNTING = 3 };

/// The hero's auto play, for code that starts, stops or watches it. The implementation is in
/// game/autoplay/PlayerAutoAI.h.
class AutoPlay : public Component, public IFixedUpdate, public IUpdate {
public:
    using Leap = std::shared_ptr<MapNodeLeap>;
    static constexpr int AnyMonster = -1;
    // text ids of reasons why auto play doesn't start
    static constexpr int NoWeaponText = 264047, ProposingText = 263838;

    Signal<AUTO_TYPE> OnAutoStart; // also raised whenever a hunt restarts
    // raised before OnAutoEnd; passes the kind of place where the hero arrived, or EMPTY
    Signal<eMAPEVENTType> OnCompleteAutoMove;
    Signal<> OnAutoEnd; // also raised when a start is refused
    // raised when auto play ends because of an error; the text is for the log
    Signal<const std::string&> OnErrorAutoMove;

    // These return false if auto play can't start; the player has then been told why.
    virtual bool StartAutoFight(int monsterID) = 0;
    // walks to the target, then talks to the NPC or hunts the monster
    virtual bool StartAutoMove(Leap findNodeLeap, AUTO_TYPE type) = 0;
    virtual void StartAutoMove(int mapX, int mapY) = 0; // walks to a tile of the current map
    virtual void StopAuto() = 0;
    virtual bool IsIdle() const = 0;

    /// Queues a skill to be used next, or removes it from the queue.
    virtual void EnqueueSkillInput(int index) = 0;
    bool IsActiveAutoPotion = false; // true if a hunt has started since auto play was last stopped

    virtual void SetupEvents(const Ref<PlayerCharacterInit>& root) = 0;
};
