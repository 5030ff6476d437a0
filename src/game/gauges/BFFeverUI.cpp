#include "game/gauges/BFFeverUI.h"

#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/PlayerFever.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/effects/EffectManager.h"
#include "ground/core/util/ShareOf.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"

COMPONENT(BFFeverUI);

void BFFeverUI::Bind() {
    Watch(character->playerFever->OnChangeFvGauge, [this] { UpdateFeverGauge(); });
}

void BFFeverUI::UpdateFeverGauge() {
    if (!character) return;
    const PlayerFever& fever = *character->playerFever;
    const int full = character->playerHealth->maxFv;
    m_FeverGauge->SetValue(ShareOf(fever.DisPlayFvGauge(), full));
    if (const auto spark = Player_feverChargeEffect2()) {
        spark->SetActive(fever.IsFeverMode());
        MoveLocally(*spark, {m_FeverSprite->Dimensions().x / PixelsPerUnit, spark->LocalPosition().y});
    }
}

Ref<SceneObject> BFFeverUI::Spark(Ref<SceneObject>& kept, const char* name) {
    if (kept) return kept;
    kept = EffectManager::Instance()->CreateUIEffect(name, &m_FeverSprite->Object(), false);
    if (kept) kept->SetLocalPosition({0, 0, -1});
    return kept;
}

void BFFeverUI::NameFields(Fields& f) {
    f("m_FeverGauge", m_FeverGauge);
    f("m_FeverSprite", m_FeverSprite);
}
