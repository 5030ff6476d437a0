#include "features/gacha/GachaShopService.h"

#include "ground/core/edition/Project.h"
#include "ground/ui/framework/manager/UIControlType.h"

const UIControlType* GachaShopService::GetCurrentGachaShopUIType() {
    switch (Project::currentType()) {
        case ProjectType::Halden_Japan: return UIControlType::THIRD_GACHASHOP;
        case ProjectType::Castor_Global: return UIControlType::FOURTH_GACHASHOP;
        case ProjectType::Marlowe_TH:
        case ProjectType::Marlowe_SEA: return UIControlType::WINDOW_RENEWAL_GACHA_SHOP;
        default: return UIControlType::WINDOW_GACHA_SHOP;
    }
}
