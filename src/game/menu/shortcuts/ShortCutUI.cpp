#include "game/menu/shortcuts/ShortCutUI.h"

#include "game/character/player/CharacterManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/menu/BFMenuUI.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(ShortCutUINewIcon);
COMPONENT(ShortCutUI);

void ShortCutUI::Init() {
    daily->OnClick.Add(this, [] { BFMenuUI::OpenUI(MenuItemType::Quest); });
    btnItem->OnClick.Add(this, [] { BFMenuUI::OpenUI(MenuItemType::ItemInven); });
    btnPet->OnClick.Add(this, [] { BFMenuUI::OpenUI(MenuItemType::PetInven); });
    btnMail->OnClick.Add(this, [] { BFMenuUI::OpenUI(MenuItemType::Mail); });
    for (const auto& mark : BattleFieldUI::Instance()->containerInst->GetAllInChildren<ShortCutUINewIcon>(true)) {
        mark->Object().SetActive(false);
        NewIcon& icon = newIconDic.try_emplace(mark->orderType, mark->parentOrderType).first->second;
        icon.m_spriteList.push_back(mark->newIcon);
    }
    CharacterManager::Instance()->OnUpdateCurrUCD.Add(this, &ShortCutUI::RefreshInvenFullDisPlay);
}

void ShortCutUI::BeforeDestroy() { CharacterManager::Instance()->OnUpdateCurrUCD.RemoveOwner(this); }

void ShortCutUI::RefreshInvenFullDisPlay() {
    const auto own = FindOwnData();
    itemFull->SetActive(own && own->EmptyInventorySlotCount() < 1);
    petFull->SetActive(own && own->EmptyPetInvenSlotCount() < 1);
}

void ShortCutUI::Refresh(bool isNew, E_SHORTCUT_ORDER_TYPE kind) {
    using enum E_SHORTCUT_ORDER_TYPE;
    if (kind == ITEM || kind == PET) {
        RefreshInvenFullDisPlay();
        if ((kind == ITEM ? itemFull : petFull)->ActiveSelf()) isNew = false;
    }
    const auto icon = newIconDic.find(kind);
    if (icon == newIconDic.end() || icon->second.m_bIsNew == isNew) return;
    icon->second.SetActive(isNew);
    const E_SHORTCUT_ORDER_TYPE parent = icon->second.m_eParentOrderType;
    if (parent != NONE && newIconDic.contains(parent)) newIconDic.at(parent).SetParent(isNew);
}

NewIcon& ShortCutUI::GetNewIcon(E_SHORTCUT_ORDER_TYPE kind) {
    return newIconDic.try_emplace(kind, E_SHORTCUT_ORDER_TYPE::NONE).first->second;
}

void ShortCutUI::NameFields(Fields& f) {
    f("Daily", daily);
    f("btnItem", btnItem);
    f("btnPet", btnPet);
    f("btnMail", btnMail);
    f("itemFull", itemFull);
    f("petFull", petFull);
}

void ShortCutUINewIcon::NameFields(Fields& f) {
    f("newIcon", newIcon);
    f("orderType", orderType);
    f("parentOrderType", parentOrderType);
}
