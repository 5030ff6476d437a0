#include "game/user/account/HasEnough.h"

#include "game/user/account/Balance.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

bool HasEnough(const PayType* currency, int price) {
    if (Covers(currency, price)) return true;
    OrvaneUIManager::OpenCostUIControl(currency == PayType::DIA ? UIControlType::GAME_POPUP_BUY_DIA
                                                                : UIControlType::GAME_POPUP_BUY_ELLY);
    return false;
}
