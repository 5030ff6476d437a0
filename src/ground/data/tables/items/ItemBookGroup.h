#pragma once
#include <string>
#include <vector>

struct ItemGameData;

/// The sections of the item book.
enum class E_ITEMBOOK_GROUP : int { WARRIOR, KNIGHT, MAGE, ARCHER, ARMOR, ACCESSORY, ETC, NONE };

/// An entry of the item book: all items with the same name.
struct ItemBookDataGroup {
    std::vector<const ItemGameData*> m_ItemDataList; // by ascending grade
    E_ITEMBOOK_GROUP m_eItemBookGroup = E_ITEMBOOK_GROUP::NONE;
    std::string m_strDicKey; // section and tab: "0_4"
    bool m_isVisible = false;

    void Add(const ItemGameData* item);
    const ItemGameData* GetFirstItem() const { return m_ItemDataList.empty() ? nullptr : m_ItemDataList.front(); }
    const ItemGameData* GetLastItem() const; // the last visible item; null if there is none
    std::string GetTabKey() const;
};

/// The entries in a section or tab.
struct ItemBookGroup {
    std::vector<const ItemBookDataGroup*> m_ItemBookList;

    void Add(const ItemBookDataGroup* entry) { m_ItemBookList.push_back(entry); }
    void Sort(); // by tier, level and strength; invisible entries last
};
