#include "features/pvp/duel/PVPDuelUI.h"

#include "game/duel/PvPManager.h"
#include "game/hud/HudWidgetRow.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/effects/LoopingEffects.h"

COMPONENT(PVPDuelUI);

static const HudWidgetRow duelDisplay{HudWidget::Duel, "PVPDuelUI", HudWidgetRow::KeepLoose<PVPDuelUI>,
                                      HudAnchor::MiddleCenter};

void PVPDuelUI::NameFields(Fields& f) {
    f("DuelNotice", DuelNotice);
    f("btnDuelStop", btnDuelStop);
}

void PVPDuelUI::Init() {
    const auto duels = PvPManager::Instance();
    duels->OnMyDuelReadyToStart.Add(this, &PVPDuelUI::OnDuelReadyToStart);
    duels->OnMyDuelStart.Add(this, [this] { ShowStop(true); });
    duels->OnMyDuelEnd.Add(this, [this] {
        DuelNotice->Object().SetActive(false); // a player who leaves during the countdown has lost
        ShowStop(false);
    });
    btnDuelStop->Init(this, [] { PvPManager::Instance()->StopDuel(); });
    DuelNotice->Object().SetActive(false);
    DuelNotice->Init();
    ShowStop(false);
}

void PVPDuelUI::OnDuelReadyToStart() {
    DuelNotice->Object().SetActive(true);
    DuelNotice->PlayOnce();
}

void PVPDuelUI::ShowStop(bool on) { btnDuelStop->SetActive(on); }

void PVPDuelUI::BeforeDestroy() {
    const auto duels = PvPManager::Instance();
    for (Signal<>* each : {&duels->OnMyDuelReadyToStart, &duels->OnMyDuelStart, &duels->OnMyDuelEnd})
        each->RemoveOwner(this);
}
