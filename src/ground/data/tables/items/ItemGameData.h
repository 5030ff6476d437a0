#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/tables/sets/ItemBaseType.h"

#include <array>
#include <string>

struct ItemData_DB;
struct ItemType;
struct OptionGameData;
struct Tier;
enum class ConsumeType : int; // ItemType.h

NAMED_ENUM(ItemGradeType, int, N = 0, D = 1, C = 2, B = 3, A = 4, S = 5)
NAMED_ENUM(ItemGenderType, int, ALL = 0, MAIL = 1, FEMAILE = 2)

/// Data that all items with the same id share. Texts are in the language that was set while loading.
struct ItemGameData {
    ItemGameData() = default;
    explicit ItemGameData(const ItemData_DB& Data);

    int m_nId = 0, m_nGroupId = 0;
    int m_nIconSpriteId = -1; // -1: none
    uint8_t m_nItemType = 0;  // the next two members contain the same number
    WeaponType m_eWeaponType{};
    ItemBaseType m_eItemBaseType{};
    int16_t m_nItemAppear = 0; // determines the model parts of a worn item

    // Who may use the item.
    uint8_t m_nJobBaseType = 0;
    JobBaseType m_eJobBaseType{};
    uint8_t m_nItemGrade = 0;
    ItemGradeType m_eItemGradeType{};
    uint8_t m_nItemGender = 0;
    ItemGenderType m_eItemGenderType{};
    int16_t m_nLevel = 0;

    std::string m_strName, m_strDescription;
    int m_nNameId = 0, m_nDescriptionId = 0;
    int16_t m_nMaxCount = 0;                                // per stack
    int m_nMinValue = 0, m_nMaxValue = 0, m_nAverValue = 0; // the stat of equipment, or the amount of a consumable

    // Sockets and random options.
    int m_PuzzleGroupId = 0;              // for a socket piece: id of its rows in PuzzleData, and of its option
    std::array<int, 3> m_PuzzleProbIDs{}; // for each socket, the id of its rows in ItemProbData
    int m_ItemRandOptionId = 0;           // id of the item's rows in ItemRandOptionData
    const OptionGameData* m_ItemRandOption = nullptr; // option of a socket piece; other items have a placeholder
    int m_nItemRandOptionId = 0;                      // the same as m_ItemRandOptionId
    uint8_t m_nItemRandOptionCount = 0;

    int m_nSellPrice = 0;
    int m_nUpgradeDemandExp = 0; // enchant experience needed per level
    int m_nUpgradeStuffExp = 0;  // enchant experience that the item gives as a material
    /// The item that this one can be upgraded to. For a treasure box, the id of its rows in BoxDropData.
    int m_nItemUpgradeId = 0;
    int m_nItemUpgradeConsumeId = 0; // the recipe with the materials for that upgrade
    int m_nSetTableId = 0;           // 0: not in a set
    int m_nGrindingDurability = 0;   // number of grinding attempts
    int m_nGrindingMaxCount = 0, m_nGrindingAdd = 0;
    bool m_bBelongItem = false;
    int m_nEnableSell = 0; // always 0: the table has no such column
    bool m_bEnableDismantle = false;
    std::array<int, 5> m_DropMapIndex{}; // 0: none
    int m_nBattlePower = 0;
    ITEM_POS m_eItemPos{};
    std::string m_strTypeName;
    int m_eItemKind = 0; // one bit for each Kind

    // The player market and the books.
    bool isTradable = false;
    int m_group_id = 0; // 0: can't be put on the market
    int m_min_pay = 0, m_max_pay = 0;
    int book_category = 0; // below 1: not in the costume book
    int book_set_id = 0, book_score_min = 0, book_score_max = 0;
    bool m_bIsSoul = false, isValkyrie = false;
    bool visable = false; // visible in the books

    const ::Tier* Tier = nullptr;
    int ItemLevel = 0, BookMaxRegCount = 0;
    bool DisableEnchant = false, EnableStorage = false, EnableCostumeDye = false, EnableCostumeCombine = false;
    uint8_t CostumeWeaponItemType = 0; // the weapon type that a costume weapon is worn with

    enum Kind : int { Costume, Equipment, Weapon, Armor, Accessory, ETC, Consume };
    bool IsCostume() const { return Is(Costume); }
    bool IsEquipment() const { return Is(Equipment); }
    bool IsWeapon() const { return Is(Weapon); }
    bool IsArmor() const { return Is(Armor); }
    bool IsAccessory() const { return Is(Accessory); }
    bool IsETC() const { return Is(ETC); }
    bool IsConsume() const { return Is(Consume); }

    const ItemType* m_eItemType() const; // null if no ItemType has this number
    ConsumeType consumeType() const;     // Unconsumable if no ItemType has this number
    bool m_bValidIconSpriteId() const { return m_nIconSpriteId != -1; }
    bool m_bAvaliableAsStuff() const { return m_nUpgradeStuffExp != 0; }
    bool m_bAvailableDyingCostume() const;
    bool m_bMaterialCostume() const { return m_eItemBaseType == ItemBaseType::COSTUME_MATERIAL; }

    // What the item can still be used for. The filter for selling many items at once checks this.
    bool IsMonsterBookItem() const;
    bool IsMattarialItem() const;

private:
    bool Is(Kind kind) const { return m_eItemKind >> kind & 1; }
};
