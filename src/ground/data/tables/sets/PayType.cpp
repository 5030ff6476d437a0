/*
 * Defines the payment types and chooses their icons, preferring those of the running edition over
 * the general ones.
 */
#include "ground/data/tables/sets/PayType.h"

#include "ground/core/edition/Project.h"

// The variadic part keeps the braced icon lists whole, as their commas would otherwise split them
// into extra arguments.
#define ROW(name, description, ...) {{{ePayType::name, description}}, __VA_ARGS__},
DEFINE_ENUM_WITH(PayType, PAY_TYPES, ROW)
#undef ROW

namespace {

const PayType::Icons& IconsOf(const PayType& type) {
    // Most rows list no edition, so the loop does nothing and the general icons are used.
    for (const auto& [edition, icons] : type.editionIcons)
        if (edition == Project::currentType()) return icons;
    return type.icons;
}

} // namespace

std::string PayType::imgId() const { return std::string(IconsOf(*this).SceneResourceIconName); }
std::string PayType::imgId2() const { return std::string(IconsOf(*this).CashShopResourceIconName); }
