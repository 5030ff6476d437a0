#include "game/character/player/health/ReBirthPopup.h"

#include "engine/Fields.h"
#include "game/character/player/health/GamePopup_ReBirth.h"
#include "game/character/player/health/RebirthPanel.h"
#include "ground/core/scenes/GameScene.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/Unasked.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/items/UserItemData.h"

COMPONENT(ReBirthPopup);

void ReBirthPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("fieldRebirth", fieldRebirth);
    f("dungeonRebirth", dungeonRebirth);
    f("pvpRebirth", pvpRebirth);
    f("reviveTMesh", reviveTMesh);
}

void ReBirthPopup::Open(const GameScene* deathScene) {
    if (OrvaneUIManager::CheckUIControl(UIControlType::WINDOW_PVP_RESULT)) return;
    const Unasked unasked; // the player may be about to tap something else
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_REBIRTH, std::make_shared<GamePopup_ReBirth>(deathScene));
}

void ReBirthPopup::Init(const OpenRequest& data, bool) {
    OrvaneUIPopup::Init(data, true);
    deathScene = RequestAs<GamePopup_ReBirth>(data).deathScene;
    int count = 0;
    for (const auto& stack : RebirthPanel::RevivalItems()) count += stack->m_nItemCount;
    reviveTMesh->SetText(std::to_string(count));
    Show();
    CommonUtil::CloseUIByType(UIControlType::GAME_POPUP_SETTING);
}

void ReBirthPopup::Show() {
    if (deathScene == GameScene::Tutorial) return;
    const auto used = deathScene == GameScene::MultiDungeon ? dungeonRebirth
                      : deathScene == GameScene::PVP        ? pvpRebirth
                                                            : fieldRebirth;
    for (const auto& panel : {fieldRebirth, dungeonRebirth, pvpRebirth}) panel->Object().SetActive(panel == used);
    used->Init(this);
}
