#include "features/costume/shop/BeautyShopNUI.h"

#include "features/costume/shop/BeautyShopNBuyPopup.h"
#include "features/looks/FittingModel.h"
#include "game/Window.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/data/tables/constants/ModelValues.h"
#include "ground/ui/sound/SpecialMusic.h"

COMPONENT(BeautyShopNUI);

using enum BeautyShopType;

void BeautyShopNUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("menuToggle", menuToggle);
    f("costumeTab", window[0]);
    f("cosmeticTab", window[1]);
    f("socialTab", window[2]);
    f("buyPopup", buyPopup);
    f("figure", figure);
    f("emptyText", emptyText);
    f("warningText", warningText);
    f("warningIcon", warningIcon);
    f("itemListHighlight", itemListHighlight);
    f("characterHighlight", characterHighlight);
    f("buyAllHighlight", buyAllHighlight);
}

void BeautyShopNUI::SetUp() {
    constexpr int emptyTexts[] = {261571, 261572}, warning = 261570;
    isSetUp = true;
    emptyText->SetText(cText::GetText(emptyTexts[0]) + "\n" + cText::GetText(emptyTexts[1]));
    warningText->SetText("[t]　  [/t] " + cText::GetText(warning));
    warningText->MatchCommonButton(0, &warningIcon->Object());
    buyPopup->Hide();
    figure->Show(OwnData(), Constants::uiCharBuildScale_BeautyShop_CostumeInventory);
    for (const auto& tab : window) {
        tab->Init({figure, buyPopup, Bound(this, [this] { RefreshWindowList(); })});
        tab->HideWindow();
    }
    menuToggle->OnChange.Add(this, [this](auto) { OnChangeMenuTab(); });
}

void BeautyShopNUI::SetScreen(const OpenRequest& data) {
    const auto* request = dynamic_cast<const Window_Beauty_Shop*>(data.get());
    const BeautyShopType type = request ? request->openType : COSTUME;
    if (!isSetUp) SetUp();
    if (menuToggle->SelectedIndex() != static_cast<int>(type)) menuToggle->SetSelectedIndex(static_cast<int>(type));
    else OnChangeMenuTab();
    SpecialMusic::Play(E_SOUND_PLAY_CONDITION::BGM_BEAUTY_SHOP);
    TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::BeautyShop, false);
}

void BeautyShopNUI::OnChangeMenuTab() {
    const int tab = menuToggle->SelectedIndex();
    if (tab < 0 || tab >= std::ssize(window)) return;
    window.at(static_cast<size_t>(curShopType))->HideWindow();
    curShopType = BeautyShopType{tab};
    window.at(static_cast<size_t>(tab))->ShowWindow();
    RefreshWindowList();
}

void BeautyShopNUI::ChangeShop(ShopTabType tabType) {
    switch (tabType) {
    case ShopTabType::BeautyShop_Face:
    case ShopTabType::BeautyShop_Dying: return menuToggle->SetSelectedIndex(static_cast<int>(COSMETIC));
    case ShopTabType::BeautyShop_Costume: return menuToggle->SetSelectedIndex(static_cast<int>(COSTUME));
    case ShopTabType::BeautyShop_SocialMotion: return menuToggle->SetSelectedIndex(static_cast<int>(SOCIAL));
    default: return;
    }
}

void BeautyShopNUI::RefreshWindowList() {
    const BeautyShopNWindow& tab = *window.at(static_cast<size_t>(curShopType));
    emptyText->Object().SetActive(tab.Object().ActiveSelf() && !tab.IsExistSlot());
}

void BeautyShopNUI::Close() {
    window.at(static_cast<size_t>(curShopType))->HideWindow();
    OrvaneUIWindow::Close();
    SpecialMusic::Stop(E_SOUND_PLAY_CONDITION::BGM_BEAUTY_SHOP);
}

/// If the confirmation popup is open, closes only that popup.
bool BeautyShopNUI::OnClickBackBtn() {
    if (!buyPopup->Object().ActiveSelf()) return OrvaneUIWindow::OnClickBackBtn();
    buyPopup->Hide();
    return false;
}
