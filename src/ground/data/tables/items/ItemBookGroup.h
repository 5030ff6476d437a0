#pragma once
#include <string>
#include <vector>

struct ItemGameData;

/// The sections of the item book.
enum class E_ITEMBOOK_GROUP : int { WARRIOR, KNIGHT, MAGE, ARCHER, ARMOR, ACCESSORY, ETC, NONE };

/// An entry of the item book: the items of one name.
struct ItemBookDataGroup {
    std::vector<const ItemGameData*> m_ItemDataList; // by rising grade
    E_ITEMBOOK_GROUP m_eItemBookGroup = E_ITEMBOOK_GROUP::NONE;
    std::string m_strDicKey; // its section and tab: "0_4"
    bool m_isVisible = false;

    void Add(const ItemGameData* item);
    const ItemGameData* GetFirstItem() const { return m_ItemDataList.empty() ? nullptr : m_ItemDataList.front(); }
    const ItemGameData* GetLastItem() const; // of the visible ones; null if none is
    std::string GetTabKey() const;
};

/// The entries of a section or a tab.
struct ItemBookGroup {
    std::vector<const ItemBookDataGroup*> m_ItemBookList;

    void Add(const ItemBookDataGroup* entry) { m_ItemBookList.push_back(entry); }
    void Sort(); // by tier, level and strength; last what isn't visible
};
