/*
 * Shows changes of the hero's battle power as a number that rolls from the old value to the new
 * one. BindCharacterDependency takes the current power as the base, curSavedBP, and subscribes to
 * changes. A visible change starts the ShowBattlePower coroutine, which compares the power with
 * the base and moves the base only after the display ends. The fader drives the roll and calls
 * SetBattlePower with the values in between.
 */
#include "game/menu/notices/BattlePowerMsgbar.h"

#include "engine/Numbers.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/notices/NoticeTurn.h"
#include "game/hud/notices/PaperLine.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/MyUIBlendingModel.h"

COMPONENT(BattlePowerMsgbar);

static CharacterBattlePower* OwnPower() {
    const auto stats = CharacterManager::Instance()->MyStats();
    return stats ? &stats->RealStat().m_BattlePower : nullptr;
}

static MyUIBlendingData PointAt(int power) { return {static_cast<float>(power), true}; }

void BattlePowerMsgbar::Init() {
    OrvaneUIManager::Instance()->OnChangeTopPositionZ.Add(this, [this](const std::string&, float z) {
        const Vector3 at = Object().LocalPosition();
        Object().SetLocalPosition({at.x, at.y, z - 80});
    });
    Hide();
    m_Line = BattleFieldUI::InstantiateObject<PaperLine>("BattlePowerLine", &Object());
    // Without the line, nothing more is subscribed. SetBattlePower relies on this, as it uses
    // m_Line without a check.
    if (!m_Line) return;
    m_Line->InitPos();
    m_Fader->floatBlendingEvent.Add(this, &BattlePowerMsgbar::SetBattlePower);
    CharacterManager::Instance()->OnCreatePlayerCharacter.Add(this, &BattlePowerMsgbar::BindCharacterDependency);
}

void BattlePowerMsgbar::BeforeDestroy() {
    Hide();
    OrvaneUIManager::Instance()->OnChangeTopPositionZ.RemoveOwner(this);
    CharacterManager::Instance()->OnCreatePlayerCharacter.RemoveOwner(this);
    if (const auto power = OwnPower()) power->OnChangeBattlePower.RemoveOwner(this);
}

void BattlePowerMsgbar::BindCharacterDependency() {
    const auto power = OwnPower();
    if (!power) return;
    Hide(); // the bar may still show another hero's value
    // Guards against a double subscription if the same stats object is bound again.
    power->OnChangeBattlePower.RemoveOwner(this);
    power->OnChangeBattlePower.Add(this, &BattlePowerMsgbar::UpdateBattlePower);
    curSavedBP = power->m_nFinalBattlePower();
    m_Fader->InitAs(PointAt(curSavedBP));
}

void BattlePowerMsgbar::UpdateBattlePower(const CharacterBattlePower& battlePower, bool bShow) {
    if (!bShow) { // the level-up card shows this change
        // A silent change moves the base but not the change on display. With base 1000 and +50
        // showing, a silent +20 makes the base 1020 and the roll's target 1070, still labelled
        // +50. If nothing is showing, the number jumps without a roll.
        curSavedBP += battlePower.m_nLastVar;
        if (m_nLastVar == 0) m_Fader->InitAs(PointAt(curSavedBP));
        else if (battlePower.m_nLastVar != 0) RollTo(curSavedBP + m_nLastVar);
        return;
    }
    if (IsLocked()) heldChange += battlePower.m_nLastVar;
    else ChangeBattlePower();
}

void BattlePowerMsgbar::UnLock() {
    // A surplus UnLock is ignored. The held sum only decides whether to show anything, so +30 and
    // -30 cancel out; the displayed amount is worked out later from the current power.
    if (IsLocked() && --lockCnt == 0 && std::exchange(heldChange, 0) != 0) ChangeBattlePower();
}

void BattlePowerMsgbar::ChangeBattlePower() {
    // Cancels a running display before its base has moved, so the changes merge: if +50 on 1000 is
    // interrupted by +30, the next display shows +80.
    Hide();
    CoroutineManager::Instance()->AddCoroutine(this, ShowBattlePower());
}

/// Whether the result of an upgrade is on the screen. The bar waits until the result's window is closed.
static bool IsResultShowing() {
    return OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_COMMONRESULT) ||
           OrvaneUIManager::FindUIControlByUIView(UIControlType::UIEFFECT_POPUP_UPGRADE);
}

Routine BattlePowerMsgbar::ShowBattlePower() {
    co_yield nullptr; // wait a frame, in which the result's window opens
    while (IsResultShowing()) co_yield CoroutineManager::Wait(0.1f);
    const auto power = OwnPower(); // use the current value, as the hero may have levelled up since
    m_nLastVar = power ? power->m_nFinalBattlePower() - curSavedBP : 0;
    if (m_nLastVar == 0) co_return;
    Object().SetActive(true);
    // m_nLastVar must be set by now, because SetBattlePower passes it to the line with each value.
    RollTo(curSavedBP + m_nLastVar);
    co_yield ShowAnswer(&Object(), 2);
    // Clearing the change marks the bar as idle for later silent changes.
    curSavedBP += std::exchange(m_nLastVar, 0);
}

void BattlePowerMsgbar::RollTo(int power) { m_Fader->StartBlendingFromNow(PointAt(power), 0.5f); }

void BattlePowerMsgbar::SetBattlePower(float fBattlePower) {
    m_Line->InitByBattlePower(RoundToInt(fBattlePower), m_nLastVar);
}

void BattlePowerMsgbar::Show(float fTime) {
    Hide();
    CoroutineManager::Instance()->AddCoroutine(this, ShowAnswer(&Object(), fTime));
}

// Leaves curSavedBP and heldChange alone, so a change that was cut short or held back isn't lost.
void BattlePowerMsgbar::Hide() {
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    Object().SetActive(false);
    m_nLastVar = 0;
}

void BattlePowerMsgbar::NameFields(Fields& f) { f("m_Fader", m_Fader); }
