#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "user/slots/CustomUtilsBag.h"

class CustomTextMesh;
class GSObject;
class Kit2dSprite;
class OrvaneUIControl;
class SlotListUI;

/// Shows how many of a material the player has and needs.
class CountBox : public Component {
public:
    void Init(int maxCount, int curCount, bool masksWhatIsShort = true);
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dSprite> backGround;
    Ref<CustomTextMesh> countText;
    Ref<SceneObject> mask; // visible while the player has too few
};

/// The materials of a recipe (`Craft/MaterialSlots`). Normal materials are taken from the bag automatically; for a
/// group of items, the player picks one. Equipped and locked items are never used.
///     materials->Show(recipe.materialInfos);
///     const auto mats = materials->Gather();
///     if (!mats.result) return SayWhatIsMissing();
///     MaterialSlots::Put(*payload, mats); // and after a successful reply: MaterialSlots::UseUp(mats)
class MaterialSlots : public Component {
public:
    using Item = std::shared_ptr<UserItemData>;
    using Materials = std::vector<MakeData::MaterialInfo>;

    /// Shows the materials for crafting `times` pieces, and clears the picked items. `kept` is never used as a
    /// material.
    void Show(Materials materials, const Item& kept = nullptr, int times = 1);
    void Refresh();                           // counts the materials again, and keeps the picked items
    CustomUtils::GatheredMats Gather() const; // the materials for one piece
    void ClosePicking();
    Signal<> OnPick; // raised when an item was picked or removed, or the bag has changed

    static void Put(GSObject& payload, const CustomUtils::GatheredMats& mats);
    static void UseUp(const CustomUtils::GatheredMats& mats);

    void OnWake() override;
    void OnDisable() override { ClosePicking(); }
    void NameFields(Fields& f) override;

private:
    using Items = CharacterItemInfo::Items;
    Items Unusable() const;
    Items Candidates(size_t index) const; // items of a group that aren't picked yet
    void ShowMaterial(size_t index);
    void Touch(size_t index);
    void ShowCandidates(size_t index);
    void ShowDetails(size_t index, const Item& candidate);
    void Pick(size_t index, const Item& item);
    void ShowArrowAtUnselectedSlot();
    void ShowArrowAt(size_t index);

    std::vector<Ref<SceneObject>> places, highlightingArrow;
    std::vector<Ref<CountBox>> countBoxes;
    std::vector<Ref<CommonSlot>> slots;
    Materials materialInfos;
    std::vector<Item> picked; // the item picked for each material; null unless the material is a group
    Item kept;
    int times = 1;
    Ref<OrvaneUIControl> materialListUI;
    /// Optional: the window's own list, used instead of the popup. With it, the slots also count picked items, show
    /// details first, and tell the player if nothing fits a group.
    Ref<SlotListUI> candidates;
};
