#pragma once
#include "game/autoplay/PlayerAutoAI.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/hud/BattleFieldUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MapNodeTree.h"
#include "tests/game/quest/QuestWorld.h"

/// A player in the field, with records of the events of auto play.
class AutoWorld : public QuestWorld {
protected:
    using State = PlayerAutoAI::eAutoMoveState;
    static constexpr int Town = 101, Meadow = 102, Woods = 103;

    void Enter(const Hero& hero) {
        Join(hero);
        Auto().OnErrorAutoMove.Add(nullptr, [this](const std::string& why) { errors.push_back(why); });
        Auto().OnCompleteAutoMove.Add(nullptr, [this](eMAPEVENTType at) { arrivals.push_back(at); });
    }
    static PlayerAutoAI& Auto() { return *As<PlayerAutoAI>(Me().playerAI); }
    static AutoButtonUI& Button() { return *BattleFieldUI::Instance()->autoButtonUI; }
    static GameSettingsManager& World() { return *GameSettingsManager::Instance(); }
    static int Map() { return World().CurCurMapData()->MapIndex; }
    static MapCell Tile() { return {Me().CharacterState().nextX, Me().CharacterState().nextY}; }
    static int Kills(int kind) { return MonsterSpawnManager::Instance()->GetMonsterKillCount(kind); }

    /// Plays until `holds` returns true. False if that takes longer than `seconds`, or if auto play fails first.
    bool PlayUntil(double seconds, const std::function<bool()>& holds) {
        for (const size_t known = errors.size(); seconds > 0 && !holds() && errors.size() == known; seconds -= 0.1)
            Step(0.1);
        return holds();
    }
    bool Ends(double seconds) { return PlayUntil(seconds, [] { return !Button().IsAutoMode(); }); }
    std::string Where() const {
        return Format("in state {0} at {1}, {2} of map {3}; {4}", static_cast<int>(Auto().State()), Tile().x, Tile().y,
                      Map(), errors.empty() ? "no error" : errors.back());
    }

    std::vector<std::string> errors;
    std::vector<eMAPEVENTType> arrivals;
};
