#pragma once
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/RowList.h"
#include "user/requests/IShop.h"

class MonsterBookSlotTemplate;
class MonsterBookStatsPopup;
class MonsterBook_DetailUI;
class OrvaneUIDropDownMenu;
class VilleageSlot;

/// The monster book: lists the monsters of a town, or those that raise a stat. Each registration raises the stat
/// permanently.
class MonsterBookUI : public OrvaneUIPopup, public IShop {
public:
    Signal<Ref<MonsterBookUI>> OnEndMosterListLoad;
    const std::vector<Ref<MonsterBookSlotTemplate>>& MapSlotList() const { return monsters.rows; }
    Ref<MonsterBook_DetailUI> DetailUI() const { return detailUI; }
    void RefreshSlots();

    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override;
    void ChangeShop(ShopTabType) override {}
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    enum eFilterType { Area, Option };
    const MAPDATA* GetMapDataOrDummy(int mapIndex);
    void ShowEntries();
    void Select(VilleageSlot& entry);
    void ShowMonsters(const VilleageSlot& entry);
    void ShowStats();

    std::map<int, MAPDATA> dummies; // places in the book that players can't visit
    RowList<VilleageSlot> entries;  // towns or stats
    RowList<MonsterBookSlotTemplate> monsters;
    Ref<OrvaneUIDropDownMenu> m_filterMenu;
    Ref<MonsterBookStatsPopup> statPopup;
    Ref<MonsterBook_DetailUI> detailUI;
};
