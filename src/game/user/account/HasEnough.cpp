#include "game/user/account/HasEnough.h"

#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

bool HasEnough(const PayType* currency, int price) {
    if (currency->Covers(price)) return true;
    OrvaneUIManager::OpenCostUIControl(currency == PayType::DIA ? UIControlType::GAME_POPUP_BUY_DIA
                                                                : UIControlType::GAME_POPUP_BUY_ELLY);
    return false;
}
