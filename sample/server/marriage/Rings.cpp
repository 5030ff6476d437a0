// The couple's ring: it gains experience from potions, and is upgraded with materials. Both partners see the changes.
#include "ground/data/tables/items/MakeData.h"
#include "sample/server/Basis.h"
#include "sample/server/improve/Materials.h"
#include "sample/server/marriage/Marriages.h"

static constexpr int PotionType = 72, Levels = 10;

static const ItemData_DB& RowOf(int item) {
    const ItemData_DB* row = SampleTable<&ItemData_DB::item_id>("ItemData").Find(item);
    if (!row) throw Refused{ResultCode::NOT_EXISTS};
    return *row;
}

/// The experience from this level to the next.
static int Needed(const ItemData_DB& ring, int level) {
    return ring.upgrade_exp + level * level * (Basis(BasisType::MARRY_RING_EXP_GRADE_WEIGHT) + ring.item_grade);
}

/// The ring's maximum experience.
static int Full(const ItemData_DB& ring) {
    int sum = 0;
    for (int level = 0; level < Levels; level++) sum += Needed(ring, level);
    return sum;
}

COMMAND(MARRY_RING_ENCHANT) {
    Couple& couple = Marriages::Own(user);
    OwnedCharacter& own = PlayedBy(user);
    OwnedItem& potion = own.Item(request.GetLong("1"));
    const int full = Full(RowOf(couple.ring));
    const ItemData_DB& kind = KindOf(potion);
    const int exp = std::max<int>(kind.item_value_min, 1), useful = (full - couple.ringExp + exp - 1) / exp;
    const int count = std::min(request.GetInt("2"), std::max(useful, 1)); // the partner may have been faster
    if (kind.item_type != PotionType || count < 1 || count > potion.Pieces())
        throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    if (couple.ringExp >= full) throw Refused{ResultCode::NOT_IN_PROGRESS};
    couple.ringExp = std::min(couple.ringExp + count * kind.item_value_min, full);
    reply.PutLong("1", potion.serial);
    reply.PutInt("2", count);
    reply.PutInt("3", couple.ringExp);
    own.UseUp(potion, count);
    Marriages::TellOfChange(user.world, couple, &user);
}

/// The materials for the ring's next upgrade, as item ids and counts. Empty for the last ring.
static std::vector<std::pair<int, int>> Recipe(const ItemData_DB& ring) {
    const MakeData* recipe =
        ring.item_upgrade_id ? SampleTable<&MakeData::make_id>().Find(ring.item_upgrade_consume_id) : nullptr;
    if (!recipe) return {};
    std::vector<std::pair<int, int>> materials{{recipe->item_id_0, recipe->item_size_0},
                                               {recipe->item_id_1, recipe->item_size_1},
                                               {recipe->item_id_2, recipe->item_size_2},
                                               {recipe->item_id_3, recipe->item_size_3},
                                               {recipe->item_id_4, recipe->item_size_4}};
    std::erase_if(materials, [](const auto& each) { return each.first <= 0; });
    return materials;
}

COMMAND(MARRY_RING_UPGRADE_RECEIPT_REGISTER) {
    Couple& couple = Marriages::Own(user);
    OwnedCharacter& own = PlayedBy(user);
    const auto recipe = Recipe(RowOf(couple.ring));
    couple.ringMaterials.resize(std::max<size_t>(recipe.size(), couple.ringMaterials.size()));
    if (request.GetInt("1") != couple.ring) {
        user.Send(Protocol::MARRY_RING_UPGRADE_RECEIPT_REGISTER,
                  Keys({{"0", ResultCode::NOT_IN_PROGRESS->Key}, {"3", couple.ring}, {"4", couple.ringExp},
                        {"5", couple.ringMaterials}}));
        throw NoAnswer{};
    }
    OwnedItem& stack = own.Item(request.GetLong("2"));
    const auto wanted = std::ranges::find(recipe, stack.id, &std::pair<int, int>::first);
    if (wanted == recipe.end()) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    int16_t& registered = couple.ringMaterials[static_cast<size_t>(wanted - recipe.begin())];
    // The partner may have been faster.
    const auto count = static_cast<int16_t>(std::min<int>(request.GetShort("3"), wanted->second - registered));
    if (registered >= wanted->second) throw Refused{ResultCode::NOT_IN_PROGRESS};
    if (count < 1 || count > stack.Pieces()) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    registered = static_cast<int16_t>(registered + count);
    reply.PutLong("1", stack.serial);
    reply.PutShort("2", count);
    reply.PutShortArray("5", couple.ringMaterials);
    own.UseUp(stack, count);
    Marriages::TellOfChange(user.world, couple, &user);
}

COMMAND(MARRY_RING_UPGRADE_ENCHANT) {
    Couple& couple = Marriages::Own(user);
    const ItemData_DB& ring = RowOf(couple.ring);
    const auto recipe = Recipe(ring);
    bool hasAll = !recipe.empty() && couple.ringExp >= Full(ring) && couple.ringMaterials.size() >= recipe.size();
    for (size_t i = 0; hasAll && i < recipe.size(); i++) hasAll = couple.ringMaterials[i] >= recipe[i].second;
    if (request.GetInt("1") != couple.ring || !hasAll) {
        user.Send(Protocol::MARRY_RING_UPGRADE_ENCHANT,
                  Keys({{"0", ResultCode::NOT_IN_PROGRESS->Key}, {"1", couple.ring}, {"2", couple.ringExp}}));
        throw NoAnswer{};
    }
    couple.ring = ring.item_upgrade_id;
    couple.ringExp = 0;
    couple.ringMaterials.assign(5, 0);
    reply.PutInt("1", couple.ring);
    reply.PutInt("2", 0);
    Marriages::TellOfChange(user.world, couple, &user);
}
