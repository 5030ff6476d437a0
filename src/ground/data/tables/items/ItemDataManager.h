#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/items/ItemBookGroup.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/items/ItemProbData.h"
#include "ground/data/tables/items/PuzzleData.h"

struct CashShopData;
struct MAPDATA;

/// A costume, and the product that sells it.
struct BeautyShopData {
    const ItemGameData* m_ItemData;
    const CashShopData* m_CashShopData;
};

/// The items, and the tables of their sockets. Lists are in table order.
class ItemDataManager : public OrvaneDataMono<ItemDataManager, eDataManagerType::ItemDataManager> {
public:
    using ItemList = std::vector<const ItemGameData*>;

    /// Null if there is none, which is logged for an id above 0.
    const ItemGameData* GetItemData(int item_id) const;
    const ItemGameData* GetItemData(int item_id, const std::function<void()>& onError) const; // in place of the log
    const Records<ItemGameData>& Items() const { return itemDataDic.Rows(); }

    // These log what they don't find.
    const ItemGameData* GetItemDataByAppearance(AppearanceGroup group, int code) const;
    const ItemGameData* GetPuzzleItemByPuzzleIndex(int index) const; // the socket piece with that m_nGroupId
    const ItemGameData* GetSocialItem(int social_id) const;
    const ItemList& GetItemListBySetID(int setID) const;

    const ItemList& GetItemListByGroupId(int groupId) const; // by the market's m_group_id
    const ItemList& GetItemByType(ItemBaseType type) const;
    ItemList GetItemByTypeAndGroup(ItemBaseType type, int group) const; // by m_nGroupId
    int ValidEventTicketID(int seasonID) const;                         // -1 if the season has none

    // The four kinds of type, and their items by rising type.
    static bool IsWeapon(ItemBaseType type);
    static bool IsArmor(ItemBaseType type); // shields and accessories too
    static bool IsCostume(ItemBaseType type);
    ItemList GetWeaponList() const { return ItemsOfTypes(IsWeapon); }
    ItemList GetArmorList() const { return ItemsOfTypes(IsArmor); }
    ItemList GetCostumeItemList() const { return ItemsOfTypes(IsCostume); }
    ItemList GetEtcItemList() const;

    // All(key) gives a socket piece's levels, and a socket's chances level by level.
    Table<&::PuzzleData::PuzzleGroupId, Duplicates::FirstWins> PuzzleData;
    Table<&::ItemProbData::Id, Duplicates::FirstWins> ItemProbData;

    // The item book.
    std::unordered_map<int, ItemBookDataGroup> ItemBookDataGroupDic; // by name id
    std::map<E_ITEMBOOK_GROUP, ItemBookGroup> ItemBookGroupDic;
    std::map<std::string, ItemBookGroup> ItemBookGroup_DetailDic; // by m_strDicKey; sorted
    static E_ITEMBOOK_GROUP CalcItemBookGroup(const ItemBookDataGroup& group);

    // Filled on first need.
    void MemorizeDropPlaceDic();
    std::unordered_map<int, ItemList> MapDropItemList; // by map index
    /// By item id; a map that isn't known is null.
    const std::unordered_map<int, std::vector<const MAPDATA*>>& ItemDropPlaceDic();
    void MemorizeSetList();
    std::map<int, std::vector<BeautyShopData>> m_CostumeSetList; // by set id

    void ReadData(OrvaneDB& db) override;

private:
    void ClearDB();
    void File(const ItemGameData& item);
    void BuildItemBook();
    ItemList ItemsOfTypes(bool (*matches)(ItemBaseType)) const;

    Table<&ItemGameData::m_nId> itemDataDic;
    std::map<ItemBaseType, ItemList> itemDataByType;
    std::unordered_map<int, ItemList> setDic, itemListByGroupId;
    std::unordered_map<int, const ItemGameData*> puzzleItemDic, socialItemDic;
    std::unordered_map<AppearanceGroup, std::unordered_map<int, const ItemGameData*>> appearanceItemDataDic;
    std::unordered_map<int, std::vector<const MAPDATA*>> itemDropPlaceDic;
};
