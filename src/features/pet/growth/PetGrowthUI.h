#pragma once
#include "features/items/improve/UpgradeUIEffect.h"
#include "features/pet/growth/PetGrowthServices.h"
#include "features/pet/window/PetUI.h"

class CommonButton;
class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;
enum class E_COMMON_RESULT_TYPE : int;

/// Where a material lies. One that a pet needs has a counter, which says whether it is there.
class PetMaterialPlace : public Component {
public:
    Ref<CommonSlot> slot; // from the pool, while the page lives
    void ShowNeed(bool isMet);
    void HideCounter();

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnDestroy() override;

private:
    Ref<Kit2dSprite> counter;
    Ref<CustomTextMesh> count;
};

/// A page where a pet grows: the player chooses the pet from the list and then what is used up for it. Each page has
/// its rules in a .cpp of its own.
class PetGrowthUI : public IPetUIState {
public:
    using Pet = std::shared_ptr<UserPetData>;
    using Pets = std::vector<Pet>;

    const Pet& Target() const { return target; }
    const Pets& Materials() const { return materials; }
    int Cost() const { return cost; }
    bool IsBusy() const;      // it asks, or shows what came of it
    Signal<> OnPetLvUpResult; // it has shown what came of it

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void HideUI() override;
    void OnWake() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

protected:
    struct Look {
        int nobodyText; // in place of a name
        E_COMMON_RESULT_TYPE result;
        UpgradeUIEffect::eUpgradeFXStyle style;
        bool despairsWhenRefused = true;
        bool locksWindow = true; // until the answer is there
    };
    explicit PetGrowthUI(const Look& look) : look(look) {}

    // The rules of a page.
    virtual bool CheckTarget(const UserPetData& pet) const = 0;   // what the list shows first
    virtual bool CheckMaterial(const UserPetData& pet) const = 0; // and once a pet is chosen
    virtual void SelectTarget(const Pet& pet) { RegisterTarget(pet); }
    virtual void SelectMaterial(const Pet&) {}
    virtual void EnrollMaterials() {} // whenever the list has been filled
    virtual void ShowTarget();
    virtual void ShowMaterials() = 0;
    virtual int Price() const = 0;
    virtual bool IsComplete() const { return target && !materials.empty(); }
    virtual bool MayGrow();                                               // else it tells the player why not
    virtual void ConfirmMaterials(std::function<void()> grow) { grow(); } // unless that was asked as they were chosen
    virtual bool Ask(RequestGuard& guard, PetServices::Answered answered) = 0;

    void RegisterTarget(const Pet& pet);
    void TakeOffAndRegister(const Pet& pet); // when the player agrees
    void ExtractTarget();
    void Repaint(); // all but the list
    void RepaintMaterials();
    void ShowName(const std::string& skillLevel);      // beside the level
    static bool IsBusyInHouse(const UserPetData& pet); // it says so
    static bool HasGrown(const UserPetData& pet);
    /// Asks first if the player might regret it: a pet with a weapon, one that has grown, a rare one.
    static void ConfirmUse(const UserPetData& pet, bool isRare, std::function<void()> use);
    static void Confirm(int question, std::function<void()> action); // 0: there is none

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
    bool isShowing = false; // what came of it
    Ref<SceneObject> targetPlace, extractButton, chosenEffect;
    Ref<CommonSlot> targetSlot;
    Ref<CustomTextMesh> priceText;
    Ref<CommonButton> growButton;
};
