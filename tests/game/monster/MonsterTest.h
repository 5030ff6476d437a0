#pragma once

#include "game/character/combat/hits/CombatPacketData.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/monster/body/MonsterMovement.h"
#include "sample/server/Packed.h"
#include "tests/support/FieldTest.h"

/// A player on a map with monsters.
class MonsterTest : public FieldTest {
protected:
    using enum eAiStateType;
    static constexpr int meadow = 102, woods = 103;
    static constexpr int slime = 1000, bee = 3000, emberSlime = 23000; // monster keys
    static constexpr float ground = -8;

    static MonsterSpawnManager& Spawner() { return *MonsterSpawnManager::Instance(); }
    static MonsterAI& Monster(int key) { return *Spawner().GetMonsterAI(key); }
    static float XOf(int key) { return Monster(key).Object().Position().x; }
    static eAiStateType StateOf(int key) { return Monster(key).AiStateType(); }
    void StandAt(float x) {
        Me().playerMovement->SetToPosition(x, ground + 0.05f);
        OnServer([&](::User& user) {
            PlayedBy(user).x = static_cast<int>(x * 100);
            PlayedBy(user).y = 800;
        });
    }

    static void Hit(int key, int cid, int damage, eDamageCondition how = eDamageCondition::None) {
        const Faction faction = cid == Own().CID ? Faction::Player : Faction::OtherPlayer;
        Monster(key).OnHit({.id = cid, .faction = faction}, {key, damage, Faction::Monster, how});
    }
    static void Kill(int key) { Hit(key, Own().CID, Monster(key).monsterHealth->HP(), eDamageCondition::Dead); }

    /// Runs frames until `holds` returns true; false after a timeout.
    bool Within(double seconds, const std::function<bool()>& holds) {
        for (; seconds > 0 && !holds(); seconds -= 0.05) Wait(0.05);
        return holds();
    }
    bool Reaches(int key, eAiStateType state, double seconds) {
        return Within(seconds, [&] { return StateOf(key) == state; });
    }

    static std::shared_ptr<GSObject> Ints(std::initializer_list<std::pair<const char*, int>> values) {
        const auto message = std::make_shared<GSObject>();
        for (const auto& [key, value] : values) message->PutInt(key, value);
        return message;
    }
};
