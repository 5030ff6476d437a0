#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "game/character/player/IUpdate.h"

class PlayerCharacterInit;
struct MapNodeLeap;
enum class eMAPEVENTType : int;
enum class AUTO_TYPE : int { NONE = 0, MOVING = 1, QUEST = 2, HUNTING = 3 };

/// The own character's auto play, for all who start, stop or follow it. How it plays: game/autoplay/PlayerAutoAI.h.
class AutoPlay : public Component, public IFixedUpdate, public IUpdate {
public:
    using Leap = std::shared_ptr<MapNodeLeap>;
    static constexpr int AnyMonster = -1;
    static constexpr int NoWeaponText = 264047, ProposingText = 263838; // why the character does nothing

    Signal<AUTO_TYPE> OnAutoStart;              // also each time that a hunt starts over
    Signal<eMAPEVENTType> OnCompleteAutoMove;   // before OnAutoEnd: where it has arrived, or EMPTY
    Signal<> OnAutoEnd;                         // also when a start is refused
    Signal<const std::string&> OnErrorAutoMove; // it ends auto play; the text is for the log

    // False: refused, and the player has been told.
    virtual bool StartAutoFight(int monsterID) = 0;
    virtual bool StartAutoMove(Leap findNodeLeap, AUTO_TYPE type) = 0; // at an NPC it talks, at a monster it hunts
    virtual void StartAutoMove(int mapX, int mapY) = 0;                // to a tile of this map
    virtual void StopAuto() = 0;
    virtual bool IsIdle() const = 0;

    /// Has that skill used next, or takes that back.
    virtual void EnqueueSkillInput(int index) = 0;
    bool IsActiveAutoPotion = false; // a hunt has started since the last stop

    virtual void SetupEvents(const Ref<PlayerCharacterInit>& root) = 0;
};
