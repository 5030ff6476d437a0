#pragma once
#include "engine/SceneObject.h"
#include "features/looks/CostumeCatalogue.h"

#include <functional>
#include <map>

class CommonSlot;
class UserItemData;
struct ItemGameData;

/// What the character wears, around its picture in the bag: equipment, or costumes with the looks from the costume book
/// beside them.
class Item_Inventory_MainUI : public Component {
public:
    using Item = std::shared_ptr<UserItemData>;
    std::function<void(const Item&)> onSelectItem;
    std::function<void(const ItemGameData*)> onSelectLook; // one of the costume book

    void ShowEquipment();
    void ShowCostume();
    void Hide() { Object().SetActive(false); }

    void OnClickCallNameButton(); // the titles stand in the character sheet

    void OnWake() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    /// Where something is worn: its slot from the pool, and the mark of a set.
    struct Place {
        Ref<SceneObject> anchor, setMark;
        Ref<CommonSlot> slot;
    };
    using Places = std::vector<Place>;
    static Places Fill(const std::vector<Ref<SceneObject>>& anchors);
    void Show(Places& places, bool areCostumes);
    void Show(Place& place, const Item& item);
    void ShowLooks();

    std::vector<Ref<SceneObject>> equipSlots, costumeSlots; // where they stand, in the order of the tables in the .cpp
    Ref<SceneObject> equipGO, costumeGO, costumeSkinGo;
    Places equipment, costumes;
    CostumeCatalogue catalogue;
};
