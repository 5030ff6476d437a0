/*
 * Shows the total of a tab in one of two layouts, a plain price or a full price beside a reduced
 * one. SetBuyIcon sets the currency and SetTotalPrice the amounts and the state of the button;
 * neither calls the other.
 */
#include "features/costume/shop/BeautyTill.h"

#include "features/costume/shop/BeautyGoods.h"
#include "game/Window.h"
#include "ground/ui/widgets/controls/CommonButton.h"

COMPONENT(BeautyTill);

void BeautyTill::NameFields(Fields& f) {
    f("buyBlockGo", buyBlockGo);
    f("totalPriceRoot", totalPriceRoot);
    f("totalSalePriceRoot", totalSalePriceRoot);
    f("buyBtn", buyBtn);
    f("buyPriceIcon", buyPriceIcon);
    f("buySalePriceIcon", buySalePriceIcon);
    f("totalPriceText", totalPriceText);
    f("totalSalePriceLText", totalSalePriceLText);
    f("totalSalePriceRText", totalSalePriceRText);
}

void BeautyTill::SetBuyIcon(const PayType* currency) {
    buyBlockGo->SetActive(currency != nullptr);
    // Both layouts get the icon, because SetTotalPrice can switch between them later without
    // touching the icons.
    if (const std::string icon = BeautyCurrencyIcon(currency); !icon.empty())
        for (const auto& sprite : {buyPriceIcon, buySalePriceIcon}) sprite->SetSprite(icon);
}

// A non-empty saleSet selects the sale layout. With full 1200 and price 900 it reads "1,200" on
// the left and "900" on the right. Whether buying is blocked is decided by the caller.
void BeautyTill::SetTotalPrice(const BeautyTotal& total, bool isBlocked) {
    const bool isSale = !total.saleSet.empty();
    totalPriceRoot->SetActive(!isSale);
    totalSalePriceRoot->SetActive(isSale);
    totalPriceText->SetText(Format("{0:n0}", total.price));
    totalSalePriceLText->SetText(Format("{0:n0}", total.full));
    totalSalePriceRText->SetText(Format("{0:n0}", total.price));
    buyBtn->SetBlock(isBlocked);
}
