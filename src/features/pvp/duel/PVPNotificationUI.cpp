#include "features/pvp/duel/PVPNotificationUI.h"

#include "engine/Clock.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(PVPNotificationUI);

void PVPNotificationUI::NameFields(Fields& f) {
    f("bgItem", bgItem);
    f("text", text);
    f("notiKillGO", notiKillGO);
    f("notiKillSprite", notiKillSprite);
    f("notiKillTMesh", notiKillTMesh);
    f("notiKillBGSprite", notiKillBGSprite);
}

void PVPNotificationUI::Init(float fadeoutTime) {
    if (fadeRoutine) return;
    fadeRoutine = CoroutineManager::Instance()->AddCoroutine(this, Fade(fadeoutTime));
}

Routine PVPNotificationUI::Fade(float seconds) {
    for (float elapsed = 0; elapsed < seconds; elapsed += Clock::DeltaTime()) {
        textAlpha = 1 - elapsed / seconds;
        ShowAlpha();
        co_yield nullptr;
    }
    Destroy(Ref(&Object()));
}

void PVPNotificationUI::ShowAlpha() {
    if (notiKillGO->ActiveSelf()) {
        notiKillSprite->SetAlpha(textAlpha);
        notiKillBGSprite->SetAlpha(textAlpha);
        notiKillTMesh->ForceAlpha(textAlpha);
    }
    bgItem->SetAlpha(textAlpha);
    text->ForceAlpha(textAlpha);
}

float PVPNotificationUI::Height() const { return bgItem->GetBounds().Size().y * 1.1f; }

void PVPNotificationUI::OnDestroy() {
    if (const auto routines = CoroutineManager::Instance()) routines->RemoveAllCoroutines(this);
}
