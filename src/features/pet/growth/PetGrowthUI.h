#pragma once
#include "features/items/improve/UpgradeUIEffect.h"
#include "features/pet/growth/PetGrowthServices.h"
#include "features/pet/window/PetUI.h"

class CommonButton;
class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;
enum class E_COMMON_RESULT_TYPE : int;

/// A slot for a material. If a particular pet is needed, a counter shows whether the player has it.
class PetMaterialPlace : public Component {
public:
    Ref<CommonSlot> slot; // from the pool; kept as long as the page exists
    void ShowNeed(bool isMet);
    void HideCounter();

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnDestroy() override;

private:
    Ref<Kit2dSprite> counter;
    Ref<CustomTextMesh> count;
};

/// Base class for pages where a pet grows: the player selects the pet, and then the materials to use up. The rules of
/// each page are in its own .cpp.
class PetGrowthUI : public IPetUIState {
public:
    using Pet = std::shared_ptr<UserPetData>;
    using Pets = std::vector<Pet>;

    const Pet& Target() const { return target; }
    const Pets& Materials() const { return materials; }
    int Cost() const { return cost; }
    bool IsBusy() const;      // waiting for a reply or showing the result
    Signal<> OnPetLvUpResult; // raised after the result was shown

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void HideUI() override;
    void OnWake() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

protected:
    struct Look {
        int nobodyText; // text shown instead of a name while no pet is selected
        E_COMMON_RESULT_TYPE result;
        UpgradeUIEffect::eUpgradeFXStyle style;
        bool despairsWhenRefused = true;
        bool locksWindow = true; // whether the window is locked until the reply arrives
    };
    explicit PetGrowthUI(const Look& look) : look(look) {}

    // Rules that each page defines.
    // whether the list offers the pet before a pet is selected
    virtual bool CheckTarget(const UserPetData& pet) const = 0;
    // whether the list offers the pet as a material, once a pet is selected
    virtual bool CheckMaterial(const UserPetData& pet) const = 0;
    virtual void SelectTarget(const Pet& pet) { RegisterTarget(pet); }
    virtual void SelectMaterial(const Pet&) {}
    virtual void EnrollMaterials() {} // called each time the list has been filled
    virtual void ShowTarget();
    virtual void ShowMaterials() = 0;
    virtual int Price() const = 0;
    virtual bool IsComplete() const { return target && !materials.empty(); }
    virtual bool MayGrow();                                               // if not, tells the player why
    // some pages already ask when the player selects a material
    virtual void ConfirmMaterials(std::function<void()> grow) { grow(); }
    virtual bool Ask(RequestGuard& guard, PetServices::Answered answered) = 0;

    void RegisterTarget(const Pet& pet);
    void TakeOffAndRegister(const Pet& pet); // asks whether to unequip the pet, and then selects it
    void ExtractTarget();
    void Repaint(); // updates everything except the list
    void RepaintMaterials();
    void ShowName(const std::string& skillLevel);      // shows the pet's name, followed by this text
    static bool IsBusyInHouse(const UserPetData& pet); // if so, tells the player
    static bool HasGrown(const UserPetData& pet);
    /// Asks for confirmation if the player might regret it, because the pet has a weapon, has grown, or is rare.
    static void ConfirmUse(const UserPetData& pet, bool isRare, std::function<void()> use);
    // if `question` is 0, runs the action without asking
    static void Confirm(int question, std::function<void()> action);

    Ref<PetUI> petUI;
    Ref<Pet_Inventory_ListUI> listUI;
    Pet target;
    Pets materials;
    int cost = 0;
    std::vector<Ref<PetMaterialPlace>> places;
    Ref<CustomTextMesh> levelText, nameText;

private:
    std::shared_ptr<struct Window_Pet_Inventory_List> Targets();
    void ListMaterials();
    void ShowGrowButton();
    void OnClickGrow();
    void Grow();
    void OnAnswer(const Pet& before, const RequestGuard::Answer& answer);
    void ShowResult(const Pet& before);

    const Look look;
    RequestGuard guard;
    bool isShowing = false; // during the result animation
    Ref<SceneObject> targetPlace, extractButton, chosenEffect;
    Ref<CommonSlot> targetSlot;
    Ref<CustomTextMesh> priceText;
    Ref<CommonButton> growButton;
};
