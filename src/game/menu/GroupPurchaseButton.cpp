#include "game/menu/GroupPurchaseButton.h"

#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/account/AccountDataManager.h"
#include "user/account/GroupPurcaseInfo.h"

COMPONENT(GroupPurchaseButton);

void GroupPurchaseButton::NameFields(Fields& f) {
    f("sprite", sprite);
    f.Action("OpenSale", &GroupPurchaseButton::OnClick);
}

void GroupPurchaseButton::Init() {
    const auto season = AccountDataManager::Instance()->groupPurcaseInfo;
    sprite->SetSprite(season && season->IsSeasonValid() ? "scene_icon_220" : "scene_icon_219");
}

void GroupPurchaseButton::OnChangeUpperMenuList(UpperMenuListUI::MenuState state) {
    Object().SetActive(state == UpperMenuListUI::MenuState::Close);
}

void GroupPurchaseButton::OnClick() { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_GROUP_PURCAHSE_UI); }
