#include "features/pvp/arena/PVPPlayerUI.h"

#include "engine/Format.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/pvp/arena/ArenaScore.h"
#include "game/character/player/health/ACharacterHealth.h"
#include "ground/core/util/ShareOf.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"

COMPONENT(PVPPlayerUI);

static constexpr Color HighScoreColor{1, 0, 0, 1}, ScoreColor{1, 0.5f, 0, 1};

void PVPPlayerUI::NameFields(Fields& f) {
    f("pointText", pointText);
    f("teamIcon", teamIcon);
    f.Optional("hpBar", hpBar);
}

void PVPPlayerUI::Init(BrawlType type, int score, int team, Ref<ACharacterHealth> health) {
    const float height = health->HitArea().height;
    Object().SetLocalPosition({0, height > 0 ? height * 1.25f : 1.25f, -2});
    if (!healthManager) {
        healthManager = health;
        health->OnHPChange.Add(this, &PVPPlayerUI::UpdateHP);
        UpdateHP();
    }
    const bool isMelee = type == BrawlType::MeleePVP;
    pointText->Object().SetActive(isMelee);
    teamIcon->Object().SetActive(!isMelee && (team == 1 || team == 2));
    if (isMelee) UpdateScore(score);
    else if (team == 1 || team == 2) teamIcon->SetSprite(team == 1 ? "scene_icon_2" : "scene_icon_1");
}

void PVPPlayerUI::UpdateHP() {
    if (hpBar) hpBar->SetValue(ShareOf(healthManager->HP(), healthManager->MaxHP()));
}

void PVPPlayerUI::UpdateScore(int newScore) {
    pointText->SetText(Format("{0:n0}", newScore));
    pointText->SetColor(newScore >= ArenaScore::High ? HighScoreColor : ScoreColor);
}
