#pragma once
#include "features/marriage/ceremony/GameScene_Wedding.h"
#include "features/marriage/ceremony/WeddingProcedureContext.h"
#include "features/marriage/service/WeddingManager.h"
#include "ground/core/scenes/GameSceneManager.h"
#include "sample/server/marriage/WeddingHall.h"
#include "tests/support/FieldTest.h"

/// A hero who is engaged to Isa, and the hall in which they marry.
class WeddingTest : public FieldTest {
protected:
    static Ref<GameScene_Wedding> Hall() { return As<GameScene_Wedding>(GameSceneManager::Instance()->GameScene_Base); }
    static WeddingStep Now() { return Hall()->Procedure()->CurWeddingStep; }

    void JoinAs(RoleType role) {
        Join({.level = 40});
        isa.emplace(server, Hero{.name = "Isa", .gender = 2, .level = 40, .x = 500, .y = 800});
        corin.emplace(server, Hero{.name = "Corin", .level = 40, .x = 600, .y = 800});
        const int own = Own().CID, guest = corin->cid, other = isa->cid;
        OnServer([=](::User& user) {
            auto& all = Marriages::In(user.world);
            all.Engage(user.world, role == RoleType::Groom ? own : role == RoleType::Bride ? other : guest,
                       role == RoleType::Bride ? own : other, 2101);
        });
    }
    FieldBot& Partner() { return *isa; }
    void UntilInHall() {
        for (int waited = 0; waited < 100 && !(Hall() && Hall()->Procedure() && !Hub().channelInfo.isWaitingMapLoad); waited++) Wait(0.25);
    }
    void UntilStep(WeddingStep step, double seconds = 80) {
        for (double waited = 0; waited < seconds && Now() != step; waited += 0.25) Wait(0.25);
        ASSERT_EQ(Now(), step);
    }
    void EnterHall(FieldBot& bot) {
        bot.Ask(Protocol::MARRY_WEDDING_HALL_ENTER, Keys({{"1", 1}, {"2", 1}}));
        bot.Await(Protocol::RESULT_WEDDING_HALL_ALL_CHARINFO);
    }
    std::optional<FieldBot> isa, corin;
};
