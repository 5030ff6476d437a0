#pragma once
#include "engine/SceneObject.h"
#include "features/looks/CostumeCatalogue.h"

#include <functional>
#include <map>

class CommonSlot;
class UserItemData;
struct ItemGameData;

/// The hero's picture in the bag, surrounded by equipped items: either equipment, or costumes next to looks from the
/// costume book.
class Item_Inventory_MainUI : public Component {
public:
    using Item = std::shared_ptr<UserItemData>;
    std::function<void(const Item&)> onSelectItem;
    std::function<void(const ItemGameData*)> onSelectLook; // for a look from the costume book

    void ShowEquipment();
    void ShowCostume();
    void Hide() { Object().SetActive(false); }

    void OnClickCallNameButton(); // opens the character sheet, where the titles are

    void OnWake() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    /// A place for an equipped item, with its slot and a mark for sets.
    struct Place {
        Ref<SceneObject> anchor, setMark;
        Ref<CommonSlot> slot;
    };
    using Places = std::vector<Place>;
    static Places Fill(const std::vector<Ref<SceneObject>>& anchors);
    void Show(Places& places, bool areCostumes);
    void Show(Place& place, const Item& item);
    void ShowLooks();

    // parents of the slots, in the order of the tables in the .cpp
    std::vector<Ref<SceneObject>> equipSlots, costumeSlots;
    Ref<SceneObject> equipGO, costumeGO, costumeSkinGo;
    Places equipment, costumes;
    CostumeCatalogue catalogue;
};
