#include "ground/data/tables/items/ItemGameData.h"

#include "engine/Numbers.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/constants/Rules.h"
#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/data/tables/items/OptionDataManager.h"
#include "ground/data/tables/monsters/MonsterBookDataManager.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/data/texts/cText.h"

namespace {

using enum ItemBaseType;

/// The item types from `first` to `last` belong to this category.
constexpr struct {
    ItemGameData::Kind kind;
    ItemBaseType first, last = first;
} kindsOfTypes[] = {
    {ItemGameData::Costume, COSTUME_UPPER, COSTUME_WEAPON},
    {ItemGameData::Costume, COSTUME_LOWER},
    {ItemGameData::Costume, C_ARMOR_NO_DRY},
    {ItemGameData::Costume, C_PANTS_NO_DRY},
    {ItemGameData::Costume, COSTUME_MATERIAL},
    {ItemGameData::Equipment, NONE, EARRING},
    {ItemGameData::Equipment, PET_EQUIP_ITEM},
    {ItemGameData::Weapon, ONE_HAND_SWORD, GUN},
    {ItemGameData::Weapon, PET_EQUIP_ITEM},
    {ItemGameData::Armor, SHIELD, SHOES},
    {ItemGameData::Accessory, NECKLACE, EARRING},
    {ItemGameData::ETC, ITEM_ETC},
    {ItemGameData::Consume, ITEM_PUZZLE, PET_ATTR},
    {ItemGameData::Consume, CHEST_BOX, CHEST_KEY},
    {ItemGameData::Consume, COSTUME_DYING, MULTIDUNGEON_TICKET},
    {ItemGameData::Consume, SELECTABLE_TICKET_ITEM, EVENT_MULTIDUNGEON_TICKET},
    {ItemGameData::Consume, SKILL_UPGRADE_TICKET, REPUTE_ITEM},
    {ItemGameData::Consume, SEED_ITEM, BLU_DIA_ITEM},
    {ItemGameData::Consume, FOOD_ITEM, GACHA_ITEM},
};

int KindBits(ItemBaseType type) {
    int bits = 0;
    for (const auto& row : kindsOfTypes)
        if (row.first <= type && type <= row.last) bits |= 1 << row.kind;
    return bits;
}

const OptionGameData* OptionOf(const ItemData_DB& row) {
    static const OptionGameData none;
    if (ItemBaseType(row.item_type) != ITEM_PUZZLE) return &none;
    return OptionDataManager::Instance()->GetOptionData(row.puzzle_group_id);
}

} // namespace

ItemGameData::ItemGameData(const ItemData_DB& Data) {
    m_nId = Data.item_id;
    m_nGroupId = Data.group_id;
    if (!TryParse(Data.icon, m_nIconSpriteId)) m_nIconSpriteId = -1;
    m_nItemType = Data.item_type;
    m_eWeaponType = WeaponType(Data.item_type);
    m_eItemBaseType = ItemBaseType(Data.item_type);
    m_nItemAppear = Data.item_appear;
    m_nJobBaseType = Data.item_job;
    m_eJobBaseType = JobBaseType(Data.item_job);
    m_nItemGrade = Data.item_grade;
    m_eItemGradeType = ItemGradeType(Data.item_grade);
    m_nItemGender = Data.item_gender;
    m_eItemGenderType = ItemGenderType(Data.item_gender);
    m_nLevel = Data.level;
    m_strName = cText::GetText(Data.name_id);
    m_strDescription = cText::GetText(Data.description_id);
    m_nNameId = Data.name_id;
    m_nDescriptionId = Data.description_id;
    m_nMaxCount = Data.max_count;
    m_nMinValue = Data.item_value_min;
    m_nMaxValue = Data.item_value_max;
    m_nAverValue = (Data.item_value_min + Data.item_value_max) / 2;
    m_PuzzleGroupId = Data.puzzle_group_id;
    m_PuzzleProbIDs = {Data.puzzle_prob_id1, Data.puzzle_prob_id2, Data.puzzle_prob_id3};
    m_ItemRandOptionId = m_nItemRandOptionId = Data.item_rand_option_id;
    m_ItemRandOption = OptionOf(Data);
    m_nItemRandOptionCount = Data.item_rand_option_count;
    m_nSellPrice = Data.sell_gold;
    m_nUpgradeDemandExp = Data.upgrade_exp;
    m_nUpgradeStuffExp = Data.upgrade_stuff_exp;
    m_nItemUpgradeId = Data.item_upgrade_id;
    m_nItemUpgradeConsumeId = Data.item_upgrade_consume_id;
    m_nSetTableId = Data.set_table_id;
    m_nGrindingDurability = Data.grinding_durability;
    m_nGrindingMaxCount = Data.grinding_max_count;
    m_nGrindingAdd = Data.grinding_add;
    m_bBelongItem = Data.belong_item;
    m_bEnableDismantle = Data.enable_dismantle;
    m_DropMapIndex = {Data.drop_map_index1, Data.drop_map_index2, Data.drop_map_index3, Data.drop_map_index4,
                      Data.drop_map_index5};
    m_nBattlePower = Data.add_power;
    m_eItemPos = Constants::GetItemPosByItemType(m_eItemBaseType);
    m_strTypeName = Constants::GetItemTypeText(Data.item_type);
    m_eItemKind = KindBits(m_eItemBaseType);
    isTradable = Data.enable_trade != 0;
    m_group_id = Data.item_group_id;
    m_min_pay = Data.min_pay;
    m_max_pay = Data.max_pay;
    book_category = Data.book_category;
    book_set_id = Data.book_set_id;
    book_score_min = Data.book_score_min;
    book_score_max = Data.book_score_max;
    m_bIsSoul = Data.is_soul == 1;
    isValkyrie = Data.is_soul == 2;
    visable = Data.visable_flag != 0;
    Tier = ::Tier::GetTypeByKey(Data.item_tier);
    ItemLevel = Data.item_level;
    BookMaxRegCount = Data.book_reg_max;
    DisableEnchant = Data.disable_enchant == 1;
    EnableStorage = Data.enable_storage != 0;
    // These two columns contain the opposite of what their names say.
    EnableCostumeDye = Data.enable_costum_dye == 0;
    EnableCostumeCombine = Data.enable_costum_combine == 0;
    CostumeWeaponItemType = Data.cweapon_item_type;
}

const ItemType* ItemGameData::m_eItemType() const { return ItemType::GetByKey(m_eItemBaseType); }

ConsumeType ItemGameData::consumeType() const {
    const ItemType* type = m_eItemType();
    return type ? type->consumeType : ConsumeType::Unconsumable;
}

bool ItemGameData::m_bAvailableDyingCostume() const {
    const ItemBaseType type = m_eItemBaseType;
    return EnableCostumeDye && ((COSTUME_UPPER <= type && type <= COSTUME_WEAPON) || type == COSTUME_LOWER);
}

bool ItemGameData::IsMonsterBookItem() const { return MonsterBookDataManager::Instance()->UsedForMonsterBook(m_nId); }

bool ItemGameData::IsMattarialItem() const {
    for (const MakeData* recipe : MakeDataManager::Instance()->GetMakeDataList())
        if (recipe->make_type == MakeData::Recipe)
            for (const auto& [itemID, count] : MakeDataManager::SetMaterialList(*recipe))
                if (itemID == m_nId) return true;
    return false;
}
