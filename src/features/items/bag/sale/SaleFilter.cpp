/*
 * Tests a single item or pet against the checked boxes. Both forms of Picks first refuse what must
 * be kept whatever is checked, then look at tier, kind or element, and tradeability. They share
 * one bitset: boxes 0 to 2 are tiers for both, but box 3 is Weapon for an item and Water for a
 * pet, so a filter filled for one must not be used for the other.
 */
#include "features/items/bag/sale/SaleFilter.h"

#include "game/events/BingoDataManager.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/sets/Tier.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"
#include "user/slots/UserItemSlot.h"

// A tier other than these three has no box, so it is refused here whatever is checked.
bool SaleFilter::PicksTier(const Tier* tier) const {
    return (checked[N] && tier == Tier::N) || (checked[R] && tier == Tier::R) || (checked[SR] && tier == Tier::SR);
}

bool SaleFilter::Picks(const UserItemData& item) const {
    const ItemGameData& data = *item.m_Data;
    if (data.m_bIsSoul || item.isLocked() != false || UserItemSlot::AgainstWorn(item) > 0) return false;
    // Items with the tier NONE skip this test, since no tier box could let them through.
    if (data.Tier != Tier::NONE && !PicksTier(data.Tier)) return false;
    return PicksKind(item) && (checked[IncludeTradeable] || !item.canTrade());
}

bool SaleFilter::PicksKind(const UserItemData& item) const {
    const ItemGameData& data = *item.m_Data;
    const bool isPiece = data.m_eItemBaseType == ItemBaseType::ITEM_PUZZLE;
    const bool isGear = data.IsWeapon() || data.IsArmor() || data.IsAccessory() || data.IsCostume();
    const bool isMaterial = data.IsMattarialItem(), isForBingo = BingoDataManager::Instance()->IsBingoItem(data.m_nId),
               isForBook = data.IsMonsterBookItem();
    if (checked[Weapon] && data.IsWeapon()) return true;
    if (checked[Armor] && data.IsArmor()) return true;
    if (checked[Accessory] && data.IsAccessory()) return true;
    if (checked[Costume] && data.IsCostume()) return true;
    // A puzzle piece that also counts as consumable is left to the Puzzle box, so checking Consume
    // alone doesn't pick it.
    if (checked[Consume] && data.IsConsume() && !isPiece) return true;
    if (checked[MonsterBookOrBingo] && (isForBook || (isForBingo && !isMaterial))) return true;
    if (checked[Puzzle] && isPiece) return true;
    if (checked[Material] && isMaterial && !isForBingo && !isGear && !data.IsConsume()) return true;
    if (checked[Etc] && !isMaterial && !isForBingo && !isForBook && data.IsETC()) return true;
    // Materials for bingo are left out by both the bingo box and the Material box. This line picks
    // them when Puzzle and Material are checked together, unless they are gear or consumables.
    return checked[Puzzle] && checked[Material] && isMaterial && !isGear && !data.IsConsume();
}

bool SaleFilter::Picks(const UserPetData& pet) const {
    const PetGameData& data = *pet.m_PetData();
    if (pet.IsLocked() || pet.IsUsedForHousing() || !PicksTier(data.Tier)) return false;
    constexpr std::pair<AttributeType, PetBox> elements[] = {{AttributeType::WATER, Water},
                                                             {AttributeType::FIRE, Fire},
                                                             {AttributeType::WIND, Wind},
                                                             {AttributeType::EARTH, Earth},
                                                             {AttributeType::DARK, Dark}};
    const bool isElement = std::ranges::any_of(
        elements, [&](const auto& each) { return checked[each.second] && data.m_eAttributeType() == each.first; });
    return isElement && (checked[IncludeTradeablePets] || !pet.canTrade());
}
