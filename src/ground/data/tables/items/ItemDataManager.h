#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/items/ItemBookGroup.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/items/ItemProbData.h"
#include "ground/data/tables/items/PuzzleData.h"

struct CashShopData;
struct MAPDATA;

/// A costume and the product with which it is sold.
struct BeautyShopData {
    const ItemGameData* m_ItemData;
    const CashShopData* m_CashShopData;
};

/// The items, and the tables for their sockets. Lists are in table order.
class ItemDataManager : public OrvaneDataMono<ItemDataManager, eDataManagerType::ItemDataManager> {
public:
    using ItemList = std::vector<const ItemGameData*>;

    /// Null if there is no such item. That is logged if the id is above 0.
    const ItemGameData* GetItemData(int item_id) const;
    // calls onError instead of logging
    const ItemGameData* GetItemData(int item_id, const std::function<void()>& onError) const;
    const Records<ItemGameData>& Items() const { return itemDataDic.Rows(); }

    // These log a failed search.
    const ItemGameData* GetItemDataByAppearance(AppearanceGroup group, int code) const;
    const ItemGameData* GetPuzzleItemByPuzzleIndex(int index) const; // the socket piece with this m_nGroupId
    const ItemGameData* GetSocialItem(int social_id) const;
    const ItemList& GetItemListBySetID(int setID) const;

    const ItemList& GetItemListByGroupId(int groupId) const; // by m_group_id, for the market
    const ItemList& GetItemByType(ItemBaseType type) const;
    ItemList GetItemByTypeAndGroup(ItemBaseType type, int group) const; // by m_nGroupId
    int ValidEventTicketID(int seasonID) const;                         // -1 if the season has none

    // Four categories of item types. The lists are sorted by type.
    static bool IsWeapon(ItemBaseType type);
    static bool IsArmor(ItemBaseType type); // includes shields and accessories
    static bool IsCostume(ItemBaseType type);
    ItemList GetWeaponList() const { return ItemsOfTypes(IsWeapon); }
    ItemList GetArmorList() const { return ItemsOfTypes(IsArmor); }
    ItemList GetCostumeItemList() const { return ItemsOfTypes(IsCostume); }
    ItemList GetEtcItemList() const;

    // All(key) returns all levels of a socket piece, or a socket's chances at all levels.
    Table<&::PuzzleData::PuzzleGroupId, Duplicates::FirstWins> PuzzleData;
    Table<&::ItemProbData::Id, Duplicates::FirstWins> ItemProbData;

    // The item book.
    std::unordered_map<int, ItemBookDataGroup> ItemBookDataGroupDic; // by name id
    std::map<E_ITEMBOOK_GROUP, ItemBookGroup> ItemBookGroupDic;
    std::map<std::string, ItemBookGroup> ItemBookGroup_DetailDic; // by m_strDicKey; sorted
    static E_ITEMBOOK_GROUP CalcItemBookGroup(const ItemBookDataGroup& group);

    // Call these Memorize functions before reading the lists: the first call fills them.
    void MemorizeDropPlaceDic();
    std::unordered_map<int, ItemList> MapDropItemList; // by map index
    /// By item id. Unknown maps are null.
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
