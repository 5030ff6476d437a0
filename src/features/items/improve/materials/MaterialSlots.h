#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "user/slots/CustomUtilsBag.h"

class CustomTextMesh;
class GSObject;
class Kit2dSprite;
class OrvaneUIControl;
class SlotListUI;

/// How many of a material are owned and needed.
class CountBox : public Component {
public:
    void Init(int maxCount, int curCount, bool masksWhatIsShort = true);
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dSprite> backGround;
    Ref<CustomTextMesh> countText;
    Ref<SceneObject> mask; // while there are too few
};

/// The materials of a recipe (`Craft/MaterialSlots`). Plain ones are taken from the bag by themselves; for a group the
/// player picks an item. What is worn or locked is never used.
///     materials->Show(recipe.materialInfos);
///     const auto mats = materials->Gather();
///     if (!mats.result) return SayWhatIsMissing();
///     MaterialSlots::Put(*payload, mats); // and when the server has taken them: MaterialSlots::UseUp(mats)
class MaterialSlots : public Component {
public:
    using Item = std::shared_ptr<UserItemData>;
    using Materials = std::vector<MakeData::MaterialInfo>;

    /// For a recipe that is made `times` over. Forgets what was picked.
    void Show(Materials materials, const Item& kept = nullptr, int times = 1);
    void Refresh();                           // counts again, and keeps it
    CustomUtils::GatheredMats Gather() const; // to make it once
    void ClosePicking();
    Signal<> OnPick; // an item was picked for a group, or put back, or the bag holds others now

    static void Put(GSObject& payload, const CustomUtils::GatheredMats& mats);
    static void UseUp(const CustomUtils::GatheredMats& mats);

    void OnWake() override;
    void OnDisable() override { ClosePicking(); }
    void NameFields(Fields& f) override;

private:
    using Items = CharacterItemInfo::Items;
    Items Unusable() const;
    Items Candidates(size_t index) const; // of a group, that aren't picked yet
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
    std::vector<Item> picked; // for the groups, by the material's index
    Item kept;
    int times = 1;
    Ref<OrvaneUIControl> materialListUI;
    /// A window may have a list of its own in place of that popup. Then it also counts what is picked, shows the
    /// details first, and says what a group wants that nothing fits.
    Ref<SlotListUI> candidates;
};
