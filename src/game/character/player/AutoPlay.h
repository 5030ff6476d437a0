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
    static constexpr int NoWeaponText = 264047, ProposingText = 263838; // reasons for doing nothing

    Signal<AUTO_TYPE> OnAutoStart;              // also whenever a hunt restarts
    Signal<eMAPEVENTType> OnCompleteAutoMove;   // raised before OnAutoEnd; where it arrived, or EMPTY
    Signal<> OnAutoEnd;                         // also when a start is refused
    Signal<const std::string&> OnErrorAutoMove; // auto play ends; the text is for the log

    // These return false if refused; the player has then been told why.
    virtual bool StartAutoFight(int monsterID) = 0;
    virtual bool StartAutoMove(Leap findNodeLeap, AUTO_TYPE type) = 0; // then talks to the NPC or hunts the monster
    virtual void StartAutoMove(int mapX, int mapY) = 0;                // to a tile of this map
    virtual void StopAuto() = 0;
    virtual bool IsIdle() const = 0;

    /// Queues a skill to be used next, or removes it from the queue.
    virtual void EnqueueSkillInput(int index) = 0;
    bool IsActiveAutoPotion = false; // a hunt has started since the last stop

    virtual void SetupEvents(const Ref<PlayerCharacterInit>& root) = 0;
};
