/*
 * Declares the component that plays for the own character and tells its progress through signals.
 * A move is started either towards a map node, together with the kind of auto play, or towards a
 * tile.
 */
#pragma once
#include "character/player/IUpdate.h"
#include "engine/Component.h"
#include "engine/Pending.h"
#include "engine/Signal.h"

class PlayerCharacterInit;
struct MapNodeLeap;
// The underlying type has to match the enum's definition.
enum class eMAPEVENTType : int;
enum class AUTO_TYPE : int { NONE = 0, MOVING = 1, QUEST = 2, HUNTING = 3 };

/// Steers the own character while auto play is on.
class PlayerAutoAI : public Component, public IFixedUpdate, public IUpdate {
public:
    Signal<AUTO_TYPE> OnAutoStart;
    // The text comes by reference: a listener that keeps it has to copy it.
    Signal<const std::string&> OnErrorAutoMove;
    Signal<> OnAutoEnd;
    Signal<eMAPEVENTType> OnCompleteAutoMove; // before OnAutoEnd: where it has arrived, or EMPTY

    bool CanUpdate() const override { return true; }
    void SetupEvents(const Ref<PlayerCharacterInit>& root) { PENDING("auto play"); }
    void OnFixedUpdate() override { PENDING("auto play"); }
    void OnUpdate() override { PENDING("auto play"); }
    bool StartAutoMove(std::shared_ptr<MapNodeLeap> target, AUTO_TYPE type) { return PENDING("auto play", false); }
    void StopAuto() { PENDING("auto play"); }
    void StartAutoMove(int x, int y) { PENDING("auto play"); } // to a tile
    void EnqueueSkillInput(int index) { PENDING("auto play"); }
};
