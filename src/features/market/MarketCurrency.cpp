/*
 * Picks the currency of market prices by edition; both the deduction and the shop to open follow
 * that one choice, so they can't disagree.
 */
#include "features/market/MarketCurrency.h"

#include "game/Window.h"
#include "ground/core/edition/Project.h"
#include "user/account/Balance.h"
#include "user/requests/CashShopService.h"

const PayType* MarketCurrency::UsingPriceTokenType() {
    using enum ProjectType;
    // Editions that aren't in this list pay with blue diamonds.
    return Project::ContainProjectType(Pollworth_HK, Pollworth_HK_WebShop, Tessary_ENG, Tessary_JPN) ? PayType::DIA
                                                                                                   : PayType::BLUE_DIA;
}

void MarketCurrency::Pay(int price) { DeductPrice(UsingPriceTokenType(), price); }

void MarketCurrency::OpenShop() {
    CashShopService::Open(UsingPriceTokenType() == PayType::DIA ? ShopTabType::CashShop_Dia
                                                                : ShopTabType::CashShop_BluDia);
}
