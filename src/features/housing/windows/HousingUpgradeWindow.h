#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "user/slots/CommonSlot.h"

class CustomArea;
class MyUIProgressBar;
class PriceButton;
class SlotListUI;

/// Where the owner pays for an upgrade: with gold, materials, and up to three pets who help until it is done.
class HousingUpgradeWindow : public OrvaneUIWindow {
public:
    // For the guide.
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
        std::vector<int> items, counts; // what lies at one index belongs together
    };
    void SetCost(const Cost& cost);
    void SetContent(CommonSlot::Showable data, const std::string& name);

    virtual bool MayHelp(const Pet& pet) = 0; // says why, if it may not
    virtual bool MakesRoom() = 0;             // three have been chosen already
    virtual void Send(const Record& payload) = 0;
    static std::vector<int64_t> SerialsOf(const std::vector<Pet>& pets);
    /// What the server has taken: gold, and materials stack by stack.
    std::function<void()> Payment() const;

    std::vector<Pet> selectedPetList; // in the order of their choice
    RequestGuard guard;

private:
    struct Material {
        const ItemGameData* itemData;
        std::vector<std::shared_ptr<UserItemData>> dCharItemList; // the smallest stacks that do
        int possessingCount = 0, requiredCount = 0;
    };
    void ShowPets();
    void OnClickPet(const CommonSlot::Showable& slot);
    void RefreshSelectedPetList();
    void ShowMaterials();
    void ShowRemainGradeCount();
    void OnClickUpgradeButton();
    int SelectedGrades() const;
    int Lack() const; // the text that says what is missing; 0 for nothing

    Ref<SlotListUI> invenView;
    Ref<SceneObject> slotPos;
    Ref<CustomTextMesh> itemName, requiredTime, requiredGrade;
    Ref<MyUIProgressBar> petBar;
    std::vector<Ref<SceneObject>> materialPlaces, petPlaces; // a place has a Count where there are materials
    Ref<SceneObject> petsFulfilled, materialsFulfilled;
    Ref<PriceButton> upgradeButton;
    Ref<CommonSlot> profileSlot, curSelectedSlot; // the latter: the material whose tooltip shows
    std::vector<Ref<CommonSlot>> materialSlots, petSlots;

    Cost cost{};
    std::vector<Material> possessingItemDataList;
    std::vector<Pet> wholeUserPetDataList;
    int tab = 0;
};
