/*
 * Lays out the wedding ceremony as two ordered lists of steps, one that everyone plays and one
 * added for the couple. The lambdas in a list act when their turn comes, not while the list is
 * built. Both lists follow the same context, whose CurWeddingStep the waiting steps compare with
 * their own, and this keeps the lists in time with each other. The context therefore has to
 * outlive them.
 */
#include "features/marriage/ceremony/CeremonyScript.h"

#include "features/marriage/ceremony/CeremonyTasks.h"
#include "features/marriage/ceremony/CoupleTasks.h"
#include "features/marriage/ceremony/MonsterInterrupt.h"
#include "features/marriage/ceremony/WeddingSceneUI.h"
#include "features/marriage/service/WeddingInfo.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/display/MonsterHealthUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

using enum WeddingStep;
using CeremonyTasks::CeremonyAct;

static constexpr CeremonyAct Bow{WeddingProcedure1, 1, 0, 263799, "Wedding_Bow_L", "Wedding_Bow_R", "FX_Wedding_Bow",
                                 CeremonyAct::Groom};
static constexpr CeremonyAct Rings{
    WeddingProcedure3, 1, 0, 263801, "Wedding_RingExchageL", "Wedding_RingExchageR", "FX_Wedding_RingExchage",
    CeremonyAct::Groom};
// The animations start 3 seconds after the caption, and the light behind the couple then gets 3
// seconds as well.
static constexpr CeremonyAct Kiss{
    DoKiss, 3, 3, 263802, "Wedding_Kiss_L", "Wedding_Kiss_R", "FX_Wedding_Kiss", CeremonyAct::Groom};
static constexpr CeremonyAct Toss{
    TossBouquet, 1, 0, 263805, "Wedding_Shock", "Wedding_BouquetShoot", "FX_Wedding_BouquetShoot", CeremonyAct::Bride};
static constexpr CeremonyAct Farewell{
    ThankYou, 1, 20, 263803, "Wedding_Goodbye1", "Wedding_Goodbye2", "FX_Wedding_FinalFirework", CeremonyAct::Camera};
static constexpr int SpeechText = 263800, BouquetText = 985178;

Processes CeremonyScript::ForAll(WeddingProcedureContext& context, const WeddingInfo& wedding) {
    using namespace CeremonyTasks;
    // Capturing the reference with [=] would copy the whole context; the pointer lets the lambdas
    // share the live one.
    WeddingProcedureContext* const c = &context;
    const auto hideMotions = [isGuest = context.IsGuest()] { if (isGuest) SetActiveSocialMotions(false); };
    const auto showMotions = [isGuest = context.IsGuest()] { if (isGuest) SetActiveSocialMotions(true); };
    const auto takeBouquet = [=] { if (c->Bouquet) c->Bouquet->SetActive(false); };
    return {
        CreateDummy(context, wedding.DualPlayer),
        Now([=] { c->SetActiveNPC(false); }),
        Now([] { OrvaneUIManager::Instance()->CloseAllUI(); }),
        Now([=] { SwitchDummies(*c, true); }),
        CeremonyTasks::NotifyStart(context),
        CeremonyTasks::MoveToPos(context, WeddingStep::MoveToPos),
        Now([=] { PlaceAtAltar(*c, false, true); }),
        ShowAnimation(context, Bow),
        MCTalk(context, WeddingProcedure2, SpeechText),
        ShowAnimation(context, Rings),
        Now(hideMotions),
        MonsterInterrupt(context),
        NowOrOnStop(showMotions),
        WaitStep(context, SpawnMonster),
        Now([=] { SwitchDummies(*c, false); }),
        WaitStep(context, BattleFinished),
        Now([] {
            if (const auto bar = BattleFieldUI::Instance()->monsterHealthUI) bar->TurnOffHPBar(0);
        }),
        Now([=] { SwitchDummies(*c, true); }),
        CeremonyTasks::MoveToPos(context, BattleFinished),
        Now([=] { PlaceAtAltar(*c, false, true); }),
        ShowAnimation(context, Kiss),
        MCTalk(context, ReadyBouquet, BouquetText),
        ShowAnimation(context, Toss, takeBouquet),
        Now(takeBouquet), // also if the player's device was asleep during the toss
        Now([=] { CreateSceneParticle(*c); }),
        Now([=] { PlaceAtAltar(*c, false, false); }),
        ShowAnimation(context, Farewell),
        Now([=] { MoveGroomBridePCIToDummy(*c); }),
        NowOrOnStop([=] { SwitchDummies(*c, false); }),
        Now([] { SetWall(false); }),
        NowOrOnStop([=] { c->SetActiveNPC(true); }),
    };
}

Processes CeremonyScript::ForTheCouple(WeddingProcedureContext& context, const WeddingInfo& wedding) {
    using namespace CeremonyTasks;
    WeddingProcedureContext* const c = &context;
    // The positions matter: the insert below counts 8 steps, from the social motions at 0 to the
    // WaitStep at 7.
    Processes script = {
        Now([] { SetActiveSocialMotions(false); }),
        Now([=] { c->SetActivePlayerTouch(false); }),
        std::make_shared<ParallelProcess>(
            Processes{CoupleTasks::InviteFriends(context),
                      CoupleTasks::GetReady(context, wedding.IsGoomReady, wedding.IsBrideReady)}),
        Now([=] { if (c->SceneUI) c->SceneUI->HideUpperPanel(); }),
        SetActiveTouch(context, WeddingStep::NotifyStart, false, false),
        SetActiveTouch(context, SpawnMonster, true, false),
        SetActiveTouch(context, BattleFinished, false, false),
        WaitStep(context, ReadyBouquet),
        CoupleTasks::ReadyBouquet(context),
        SetActiveTouch(context, FinishWedding, true, true),
        NowOrOnStop([=] { c->SetActivePlayerTouch(true); }),
        NowOrOnStop([] { SetActiveSocialMotions(true); }),
    };
    // Position 8 lies between WaitStep and CoupleTasks::ReadyBouquet. The delay must follow that
    // wait, because Delay ends at once in any step but its own; the couple then waits up to 4
    // seconds. Whoever joins at ReadyBouquet or later gets no delay.
    if (context.CurWeddingStep < ReadyBouquet) // the stand-ins are still acting
        script.insert(script.begin() + 8, Delay(context, ReadyBouquet, 4));
    return script;
}
