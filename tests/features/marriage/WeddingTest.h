/*
 * Base for wedding tests, with the player in the client and Isa and Corin as bots on the same
 * server. JoinAs has to come first, because it creates both bots and engages the couple; OpenHall
 * then brings the player into the hall, and UntilStep follows the ceremony. The current step is
 * read through the hall, so the hall must exist by then.
 */
#pragma once
#include "features/marriage/ceremony/GameScene_Wedding.h"
#include "features/marriage/ceremony/WeddingProcedureContext.h"
#include "features/marriage/service/WeddingManager.h"
#include "game/monster/MonsterSpawnManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "sample/server/Packed.h"
#include "sample/server/marriage/WeddingHall.h"
#include "tests/support/FieldTest.h"

/// Isa's wedding. The player marries her or is a guest.
class WeddingTest : public FieldTest {
protected:
    static Ref<GameScene_Wedding> Hall() { return GameScene_Wedding::Current(); }
    static WeddingStep Now() { return Hall()->Procedure()->CurWeddingStep; }

    void JoinAs(RoleType role) {
        Join({.level = 40});
        isa.emplace(server, Hero{.name = "Isa", .gender = 2, .level = 40, .x = 500, .y = 800});
        corin.emplace(server, Hero{.name = "Corin", .level = 40, .x = 600, .y = 800});
        const int own = Own().CID, guest = corin->cid, other = isa->cid;
        OnServer([=](::User& user) {
            auto& all = Marriages::In(user.world);
            // A groom is engaged as own and Isa, a bride as Isa and own; in any other role Corin
            // takes the first place and the player is left out.
            all.Engage(user.world, role == RoleType::Groom ? own : role == RoleType::Bride ? other : guest,
                       role == RoleType::Bride ? own : other, 2101);
        });
    }
    FieldBot& Partner() { return *isa; }
    void UntilInHall() {
        // Waits at most 25 seconds and returns without a failure, so callers check the hall
        // themselves.
        for (int waited = 0; waited < 100 && !(Hall() && Hall()->Procedure() && !Hub().channelInfo.isWaitingMapLoad);
             waited++)
            Wait(0.25);
    }
    void OpenHall(const std::function<void()>& beforeEntering = {}) {
        WeddingManager::Instance()->RequestOpenWeddinHall();
        Wait(1);
        if (beforeEntering) beforeEntering();
        Tap("OK");
        UntilInHall();
        ASSERT_TRUE(Hall() && Hall()->Procedure());
        Wait(1);
    }
    void UntilStep(WeddingStep step, double seconds = 80) {
        for (double waited = 0; waited < seconds && Now() != step; waited += 0.25) Wait(0.25);
        // A failed assertion leaves only this helper, and the calling test goes on.
        ASSERT_EQ(Now(), step);
    }
    void EnterHall(FieldBot& bot) {
        int marriage = 0;
        // Finds the marriage through Isa, who is part of it in every role.
        server.Do([&](World& world) { marriage = Marriages::In(world).Of(isa->cid)->id; });
        bot.Ask(Protocol::MARRY_WEDDING_HALL_ENTER, Keys({{"1", 1}, {"2", marriage}}));
        bot.Await(Protocol::RESULT_WEDDING_HALL_ALL_CHARINFO);
    }
    void ClearMonsters() {
        for (const int key : MonsterSpawnManager::Instance()->GetMonsterKeyList())
            for (int blows = 0; blows < 40; blows++)
                Protocol::REQUEST_ATTACK_FIELD_MONSTER->Send(
                    Keys({{"1", uint8_t{0}}, {"2", 172}, {"3", std::vector{key}},
                          {"4", Packed(static_cast<int>(PixelOf(Me()).x), -608, true)}, {"6", uint8_t{1}},
                          {"7", std::vector<int>()}}));
        Settle();
        Wait(0.5);
    }
    std::optional<FieldBot> isa, corin;
};
