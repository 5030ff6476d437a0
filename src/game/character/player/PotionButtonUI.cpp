/*
 * Shows the state of the hero's HP potions on a button and passes taps on to PlayerHPPotion. Init
 * looks up that component, draws everything but the number drunk at once, and subscribes to the
 * events that can change this number. Later calls to the refresh methods keep the stock, the
 * cooldown and the refill time up to date. The stock and the seconds last shown are remembered, so
 * texts are rebuilt only when they change.
 */
#include "game/character/player/PotionButtonUI.h"

#include "engine/Fields.h"
#include "engine/Numbers.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerHPPotion.h"
#include "game/character/player/PotionsAtOnce.h"
#include "game/skills/SkillTreeManager.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/controls/Kit2dRadialFillSprite.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/character/OwnData.h"

COMPONENT(PotionButtonUI);

void PotionButtonUI::NameFields(Fields& f) {
    f("PotionCountTMash", PotionCountTMash);
    f("PotionRemainTimeTMash", PotionRemainTimeTMash);
    f("potionUseCountTMash", potionUseCountTMash);
    f("PotionButtonMask", PotionButtonMask);
    f("potionRemainTimeSprite", potionRemainTimeSprite);
    f("PotionAnimation", PotionAnimation);
    f("autoRechargedNotifyColor", autoRechargedNotifyColor);
    f.Action("OnClick", &PotionButtonUI::OnClick);
}

void PotionButtonUI::Init() {
    HPPotion = PlayerHPPotion::OfPlayer(); // the HUD may be rebuilt while the hero exists
    RefreshPotionButtonMask();
    // shownSeconds is still -1 on a new button, so even 0 counts as a change and clears the text
    // and the ring.
    RefreshPotionRecharge(0);
    StartAutoPotionAnim();
    const auto skills = SkillTreeManager::Instance(); // some skills allow the hero to drink more potions at once
    for (Signal<>* event : {&CharacterManager::Instance()->OnCreatePlayerCharacter, &skills->OnActivateSkill,
                            &skills->OnChangeSkillEnchantPoint, &skills->OnInit})
        event->Add(this, [this] { SetUseCount(); });
}

void PotionButtonUI::OnClick() {
    if (HPPotion) HPPotion->UseHPPotion(true);
}

void PotionButtonUI::RefreshPotionButtonMask() {
    if (!HPPotion || !FindOwnData()) return;
    const int stock = FindOwnData()->hp_potion;
    // Stores the new stock and compares it with the old one in one step. The initial -1 never
    // equals a real stock, so the first one is drawn.
    if (std::exchange(preRefreshHPPotionCount, stock) != stock) {
        const std::string count = std::to_string(stock);
        const bool refills = stock < PlayerHPPotion::FullStock;
        PotionCountTMash->SetText(refills ? GameObjectUtils::ColorForm(count, autoRechargedNotifyColor) : count);
    }
    // Outside the condition, because the cooldown goes on while the stock stays the same.
    UpdatePotionMask();
}

void PotionButtonUI::UpdatePotionMask() {
    if (!HPPotion) return;
    // The share of the cooldown that is left: 3 of 10 seconds fill 0.3 of the circle.
    PotionButtonMask->SetFillAngle(HPPotion->LeftCoolTime() / PlayerHPPotion::CoolTime());
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    // A usable potion is masked only during the cooldown. If none can be used, the mask stays on
    // in the three scenes below, and elsewhere it is left as it was.
    if (!HPPotion->IsUseless()) PotionButtonMask->Object().SetActive(HPPotion->IsCoolTime());
    else if (scene == GameScene::Field || scene == GameScene::MultiDungeon || scene == GameScene::LocalDungeon)
        PotionButtonMask->Object().SetActive(true);
}

void PotionButtonUI::RefreshPotionRecharge(int left) {
    // `left` only decides whether a time is shown; the time itself comes from hp_leftTime. A full
    // stock waits for nothing.
    const bool waits = left >= 1 && FindOwnData() && FindOwnData()->hp_potion < PlayerHPPotion::FullStock;
    const float time = waits ? FindOwnData()->hp_leftTime : 0;
    const int seconds = ToInt(time);
    // The ring is behind this check as well, so it moves on once a second and not with each call.
    if (std::exchange(shownSeconds, seconds) == seconds) return;
    PotionRemainTimeTMash->SetText(waits ? Format("{0:D2}:{1:D2}", seconds / 60 % 60, seconds % 60) : "");
    // The ring fills as the wait gets shorter: with a quarter of the period left, it is at 0.75.
    potionRemainTimeSprite->SetFillAngle(waits ? 1 - time / PlayerHPPotion::RechargePeriod : 0);
}

void PotionButtonUI::SetUseCount() {
    // With the value 0, GetUsePotionCount returns 1 in any case, so there is no number worth
    // showing.
    potionUseCountTMash->Object().SetActive(BasisType::POTION_USE_TYPE->GetInt() != 0);
    SetUseCount(UserGameSettings::GetUsePotionCount());
}

void PotionButtonUI::SetUseCount(int count) { potionUseCountTMash->SetText(Format("x{0}", count)); }

void PotionButtonUI::StartAutoPotionAnim() {
    constexpr int always = 2;
    // The other settings leave the ring off here; SetAutoPotionAnim can still turn it on.
    SetAutoPotionAnim(UserGameSettings::AllowAutoPotion() == always);
}
