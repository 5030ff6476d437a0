#include "data/tables/sets/PayType.h"

#include "core/Project.h"
#include "engine/Pending.h"

#define ROW(name, description, ...) {{{ePayType::name, description}}, __VA_ARGS__},
DEFINE_ENUM_WITH(PayType, PAY_TYPES, ROW)

namespace {

const PayType::Icons& IconsOf(const PayType& type) {
    for (const auto& [edition, icons] : type.editionIcons)
        if (edition == Project::currentType()) return icons;
    return type.icons;
}

} // namespace

std::string PayType::imgId() const { return std::string(IconsOf(*this).SceneResourceIconName); }
std::string PayType::imgId2() const { return std::string(IconsOf(*this).CashShopResourceIconName); }

bool PayType::IsBuyable(int price, std::string& message, bool showPopup) const { return PENDING("balances", false); }

bool PayType::IsBuyable(int price, bool showPopup) const {
    std::string message;
    return IsBuyable(price, message, showPopup);
}

void PayType::DeductPrice(int price) const { PENDING("balances"); }
