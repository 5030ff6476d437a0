#include "game/character/combat/hits/AttackDamageManager.h"
#include "game/character/combat/hits/GlobalDamageManager.h"
#include "game/monster/body/MonsterHealth.h"
#include "tests/support/ground/SampleWorld.h"

using enum AttackDamageManager::JudgementType;

using DamageQueueTest = SampleWorld;

TEST_F(DamageQueueTest, EachResultIsAppliedOnceAtTheRightTime) {
    // The letters of a script. c: sends a hit check. h: hits. H: another attack hits. Digit: a result. s: a skill's
    // result. w: waits 1.1 s. p: sets the owner's HP. x: ends the queue. The log has the applied results in brackets.
    const struct {
        Faction owner;
        AttackDamageManager::JudgementType type;
        std::string script, log;
    } cases[] = {
        {Faction::Player, RequestFirst, "c1Hh", "c1Hh(1)"},
        {Faction::Player, RequestFirst, "ch12", "ch1(1)2(2)"},
        {Faction::Player, RequestFirst, "c1wwh", "c1ww(1)h"},
        {Faction::Player, RequestFirst, "cww1", "cww1(1)"},
        {Faction::Player, RequestFirst, "c12hww", "c12h(1)(2)ww"},
        {Faction::Player, RequestFirst, "cc1h2h", "cc1h(1)2h(2)"},
        {Faction::Player, RequestFirst, "c1px", "c1px(1)"},
        {Faction::Monster, RequestFirst, "cc1p2", "cc1p(1)2(2)"},
        {Faction::Monster, DamageFirst, "h1h", "h1h(1)"},
        {Faction::Monster, DamageFirst, "12ww", "12(1)ww(2)"},
        {Faction::Monster, DamageFirst, "s1p", "s(s)1p(1)"},
        {Faction::Monster, DamageFirst, "3hww", "3h(3)ww"}, // this result sets the owner's HP itself
    };
    for (const auto& each : cases) {
        const auto health = SceneObject::Create("owner")->Add<MonsterHealth>();
        health->SetFaction(each.owner);
        AttackDamageManager queue(health, each.type);
        std::string log;
        for (const char step : each.script) {
            const auto land = [&log, step](const DamagePacketData&) {
                log += {'(', step, ')'};
                if (step == '3') GlobalDamageManager::PlayAllEnemyAttackDamage();
            };
            log += step;
            if (step == 'c') queue.OnCheckHit(0, 1);
            else if (step == 'h' || step == 'H') queue.OnDoHit(0, step == 'h' ? 1 : 2);
            else if (step == 'w') {
                Frame(0.275);
                Frame(0.275);
                Frame(0.275);
                Frame(0.275);
                queue.Update();
            } else if (step == 'p') GlobalDamageManager::PlayAllEnemyAttackDamage();
            else if (step == 'x') queue.OnDestroy();
            else queue.OnReceiveDamage(step == 's' ? 5101 : 0, 1, land, {});
        }
        EXPECT_EQ(log, each.log);
    }
}
