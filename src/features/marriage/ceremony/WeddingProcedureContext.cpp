#include "features/marriage/ceremony/WeddingProcedureContext.h"

#include "features/marriage/ceremony/CharModelControl.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/CharacterUI.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/controls/UnitInputManager.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/npc/NPCManager.h"
#include "game/npc/NpcControl.h"

using Context = WeddingProcedureContext;

void Partner::ShowCharacter(bool value) const {
    if (!character) return;
    character->SetCharActive(value);
    character->uiRoot->SetActive(value); // effects, and the shadow: it would otherwise return with the next movement
}

// The comparison relies on the order of WeddingStep: WaitWeddingStart itself gives false, a later
// value true. Both flags are const and keep describing the moment of entry while CurWeddingStep
// moves on.
Context::WeddingProcedureContext(RoleType role, ::WeddingStep step, Ref<WeddingSceneUI> sceneUI,
                                 Ref<StageMapCamera> camera, int groomCID, int brideCID)
    : CurWeddingStep(step), IsWeddingAlreadyStart(step > WeddingStep::WaitWeddingStart),
      IsMonsterAlreadySpawned(step == WeddingStep::SpawnMonster), PlayerRoleInWedding(role), SceneUI(sceneUI),
      Camera(camera) {
    groom.cid = groomCID;
    bride.cid = brideCID;
    FindCouple();
}

Context::~WeddingProcedureContext() {
    for (Partner* each : Couple()) {
        if (each->dummy) Destroy(&each->dummy->Object());
        if (each->character) each->character->uiRoot->SetActive(true);
    }
    Destroy(BaseParticle);
}

void Context::FindCouple() {
    // Overwrites both pointers, so a partner who has left becomes null again.
    for (Partner* each : Couple()) each->character = CharacterManager::Instance()->GetPlayerCharacterInit(each->cid);
}

void Context::SetActiveGroomBridePCI(bool value) {
    // An absent partner is skipped although the flag changes, and FindCouple doesn't apply the
    // flag to a character it finds later.
    for (Partner* each : Couple()) each->ShowCharacter(value);
    IsGroomBridePCIActive = value;
}

void Context::SetActiveNPC(bool value) {
    IsNPCActivated = value;
    for (const auto& npc : NPCManager::Instance()->GetNpcControlList()) npc->SetActiveEvent(value);
    CharacterUI::ToggleNPCUI(value);
}

void Context::SetActivePlayerTouch(bool value) {
    for (const int cid : CharacterManager::Instance()->GetPlayerKeyList()) WeddingUtils::SetActiveCharTouch(cid, value);
    IsPlayerTouchActivated = value;
}

void WeddingUtils::SetActiveTouch(bool value) {
    const auto controls = UIInputManager::Instance();
    if (!controls) return;
    controls->SetInput(value);
    controls->input.SetActive(value);
    // A finger may still rest on the pad when the controls go off.
    if (!value) controls->vPad.ForceTouchEnd();
}

void WeddingUtils::SetActiveCharTouch(int cid, bool value) {
    const auto character = CharacterManager::Instance()->GetPlayerCharacterInit(cid);
    if (!character) return;
    // The flag has the opposite sense to the parameter: true clears it.
    if (character->playerInput) character->playerInput->ignorePlayerTouch = !value;
    if (character->playerHealth) character->playerHealth->ignorePlayerTouch = !value;
}
