#pragma once
#include "engine/Scene.h"
#include "game/effects/EffectManager.h"
#include "game/hub/FightResults.h"
#include "ground/ui/sound/AudioObject.h"
#include "ground/ui/sound/SoundManager.h"
#include "sample/server/field/fight/DamageList.h"
#include "tests/game/monster/MonsterTest.h"

/// Ten hits a second by the player's character on a slime, reported by the server.
class HitRain : public MonsterTest {
protected:
    struct Tally {
        int sparks = 0, numbers = 0, sounds = 0; // how many hits showed a spark or a number, or played a sound
        std::vector<std::string> made;           // names of new scene objects
    };

    void WarmUp() {
        Join({.job = 2, .level = 20, .map = meadow});
        Wait(3);
        StandAt(XOf(slime) - 2);
        Monster(slime).StopUpdate = true;
        Monster(slime).monsterHealth->SetMaxHP(100000);
        Monster(slime).monsterHealth->SetHP(100000);
        Rain(100);
    }

    Tally Rain(int hits) {
        Tally tally;
        int newest = SceneObject::Create("mark")->InstanceId(); // ids only increase
        for (int i = 0; i < hits; i++) {
            const bool critical = i % 4 == 0;
            const auto [sparks, numbers] = std::pair(Showing(Effects().playerAtkRoot), Showing(Effects().dmgTxtRoot));
            SoundManager::Instance()->StopAll(SoundManager::Channel::SE);
            DamageList list;
            list.Add(AttackPacketType::Damage, {AttackPacketType::Monster, slime}, 1,
                     static_cast<int16_t>(critical ? eDamageCondition::Critical : eDamageCondition::None));
            FightResults::OnPlayerMonsterDamage(
                {list.entries, {.id = Own().CID, .faction = Faction::Player, .weaponType = WeaponType::OHS}});
            Step(0.1);
            tally.sparks += !std::ranges::includes(sparks, Showing(Effects().playerAtkRoot));
            tally.numbers += !std::ranges::includes(numbers, Showing(Effects().dmgTxtRoot));
            for (const auto& each : Monster(slime).Object().GetAllInChildren<AudioObject>())
                tally.sounds += each->m_Data().m_strSoundFileName == (critical ? "hit_critical" : "hurt");
            const int before = newest;
            for (const SceneObject* each : Scene::All(true)) {
                if (each->InstanceId() > before) tally.made.push_back(each->name);
                newest = std::max(newest, each->InstanceId());
            }
        }
        return tally;
    }

private:
    static EffectManager& Effects() { return *EffectManager::Instance(); }
    static std::vector<int> Showing(::Ref<SceneObject> root) {
        std::vector<int> places;
        for (int i = 0; i < root->ChildCount(); i++)
            if (root->Child(i)->ActiveSelf()) places.push_back(i);
        return places;
    }
};
