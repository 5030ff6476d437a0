#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "user/slots/CommonSlot.h"

class CustomArea;
class MyUIProgressBar;
class PriceButton;
class SlotListUI;

/// Base class for windows that start an upgrade. It costs gold and materials, and needs up to three pets until it is
/// finished.
class HousingUpgradeWindow : public OrvaneUIWindow {
public:
    // Meant for guides, but unused: they find parts by name.
    Ref<CustomArea> gridLayoutHighlight, furnitureHighlight, possessedItemListHighlight, requiredPetListHighlight,
        upgradeButtonHighlight;

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFrame() override;

protected:
    using Pet = std::shared_ptr<UserPetData>;
    static constexpr size_t MostPets = 3;

    struct Cost {
        int gold, petGrades, seconds;
        std::vector<int> items, counts; // item ids, and how many of each
    };
    void SetCost(const Cost& cost);
    void SetContent(CommonSlot::Showable data, const std::string& name);

    virtual bool MayHelp(const Pet& pet) = 0; // if not, tells the player why
    // called if three pets are already selected; returns whether another one can be selected
    virtual bool MakesRoom() = 0;
    virtual void Send(const Record& payload) = 0;
    static std::vector<int64_t> SerialsOf(const std::vector<Pet>& pets);
    /// Deducts the gold and the used materials. Call this when the server has agreed.
    std::function<void()> Payment() const;

    std::vector<Pet> selectedPetList; // in the order of selection
    RequestGuard guard;

private:
    struct Material {
        const ItemGameData* itemData;
        std::vector<std::shared_ptr<UserItemData>> dCharItemList; // the smallest stacks that are sufficient
        int possessingCount = 0, requiredCount = 0;
    };
    void ShowPets();
    void OnClickPet(const CommonSlot::Showable& slot);
    void RefreshSelectedPetList();
    void ShowMaterials();
    void ShowRemainGradeCount();
    void OnClickUpgradeButton();
    int SelectedGrades() const;
    int Lack() const; // the text that says what is missing; 0 if nothing

    Ref<SlotListUI> invenView;
    Ref<SceneObject> slotPos;
    Ref<CustomTextMesh> itemName, requiredTime, requiredGrade;
    Ref<MyUIProgressBar> petBar;
    std::vector<Ref<SceneObject>> materialPlaces, petPlaces; // material places have a "Count"
    Ref<SceneObject> petsFulfilled, materialsFulfilled;
    Ref<PriceButton> upgradeButton;
    Ref<CommonSlot> profileSlot, curSelectedSlot; // curSelectedSlot: the material whose tooltip is shown
    std::vector<Ref<CommonSlot>> materialSlots, petSlots;

    Cost cost{};
    std::vector<Material> possessingItemDataList;
    std::vector<Pet> wholeUserPetDataList;
    int tab = 0;
};
