/*
 * Drives a page on which one pet grows by using up others. The same list first offers targets and,
 * once one is registered, materials. Target, materials and cost are the state from which Repaint
 * and RepaintMaterials redraw the page. A click on the grow button goes through checks and a
 * confirmation, then Grow sends the request, OnAnswer plays the effect, and ShowResult looks up
 * the grown pet and prepares the next round. Derived pages supply the price, the request and the
 * rules for which pets are accepted.
 */
#include "features/pet/growth/PetGrowthUI.h"

#include "engine/Fields.h"
#include "features/items/EffectWindows.h"
#include "features/items/improve/CommonResultPopup.h"
#include "features/pet/window/Pet_InventoryUI.h"
#include "features/pet/window/Pet_Inventory_ListUI.h"
#include "game/Window.h"
#include "game/effects/EffectManager.h"
#include "ground/data/tables/constants/EffectNames.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/texts/ImproveTexts.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/account/Balance.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/CommonUtilPets.h"
#include "user/pets/UserPetData.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(PetMaterialPlace);

static constexpr int WillBeTakenOffText = 261870;

// A material slot.

void PetMaterialPlace::NameFields(Fields& f) {
    f("counter", counter);
    f("count", count);
}

// The slot is borrowed from a shared pool, so OnDestroy gives it back instead of destroying it.
void PetMaterialPlace::OnWake() {
    slot = TakeCommonSlot();
    slot->SetParent(&Object());
    slot->Object().SetLocalPosition({0, 0, -1});
    slot->SetActive(false);
}

static void Release(Ref<CommonSlot> slot) {
    std::vector<Ref<CommonSlot>> slots{slot};
    ReleaseSlots(slots);
}

void PetMaterialPlace::OnDestroy() { Release(slot); }

void PetMaterialPlace::ShowNeed(bool isMet) {
    slot->SetMask(!isMet);
    counter->Object().SetActive(true);
    counter->SetSprite(isMet ? "c_window_58" : "c_window_45");
    count->SetText(isMet ? "1/1" : "0/1");
}

void PetMaterialPlace::HideCounter() { counter->Object().SetActive(false); }

// Page.

void PetGrowthUI::NameFields(Fields& f) {
    IPetUIState::NameFields(f);
    f("places", places);
    f("targetPlace", targetPlace);
    f("extractButton", extractButton);
    f("levelText", levelText);
    f("nameText", nameText);
    f("priceText", priceText);
    f("growButton", growButton);
    f.Action("Grow", &PetGrowthUI::OnClickGrow);
    f.Action("Extract", &PetGrowthUI::ExtractTarget);
}

void PetGrowthUI::OnWake() {
    IPetUIState::OnWake();
    // The gold can change while the page is open, and the grow button's state depends on it.
    Follow(
        this, [] { return OwnData().Gold(); }, &PetGrowthUI::ShowGrowButton);
}

void PetGrowthUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    // The list's callbacks ask IsBusy, which reads petUI, so both members are set first. The old
    // state is cleared before listUI->Init, or a pet selected there would be lost again.
    const auto& common = RequestAs<Window_Pet_UIState_Common>(data);
    petUI = common.petUI;
    listUI = common.listUI;
    IPetUIState::Init(data, bInitLocalPos);
    isShowing = false;
    target = nullptr;
    materials.clear();
    Repaint();
    listUI->Init(Targets(), false); // this may select a pet immediately
}

void PetGrowthUI::HideUI() {
    IPetUIState::HideUI();
    target = nullptr;
    materials.clear();
}

void PetGrowthUI::OnDestroy() {
    Destroy(chosenEffect); // before the slot is returned to the pool
    Release(targetSlot);
    IPetUIState::OnDestroy();
}

// Busy while the window is locked, the growth effect is playing or the guard is closed by a
// request. Code that runs after a popup or an answer has to ask again.
bool PetGrowthUI::IsBusy() const { return petUI->isPetUILocked || isShowing || !guard.IsOpen(); }

// List entries.

std::shared_ptr<Window_Pet_Inventory_List> PetGrowthUI::Targets() {
    const auto request = std::make_shared<Window_Pet_Inventory_List>();
    request->CheckDisplayable = [this](const UserPetData& pet) { return CheckTarget(pet); };
    request->OnSelectItem = [this](const Pet& pet) {
        if (pet && !IsBusy()) SelectTarget(pet);
    };
    return request;
}

void PetGrowthUI::ListMaterials() {
    const auto request = std::make_shared<Window_Pet_Inventory_List>();
    request->CheckDisplayable = [this](const UserPetData& pet) {
        return target && pet.m_nSeq != target->m_nSeq && CheckMaterial(pet);
    };
    request->OnSelectItem = [this](const Pet& pet) {
        // Choosing the target swaps the list under the finger, so the second tap of a double tap
        // would pick a material the player never meant.
        if (pet && !IsBusy() && !DoubleTap::IsSecondHalf()) SelectMaterial(pet);
    };
    request->OnAfterInitSlots = [this] {
        // Runs first, so that any pets it adds to materials are marked by the loop as well.
        EnrollMaterials();
        for (const Pet& pet : materials) listUI->SelectPet(pet, true);
    };
    listUI->Show(request);
}

// The growing pet.

void PetGrowthUI::RegisterTarget(const Pet& pet) {
    if (!pet || IsBusy()) return;
    target = pet;
    materials.clear();
    // The list's filter reads target, which therefore has to be set before this.
    ListMaterials();
    Repaint();
    // ShowTarget creates targetSlot on its first use, so the new effect can be attached only after
    // Repaint. The old one goes first, or effects would pile up on the slot.
    Destroy(chosenEffect);
    chosenEffect =
        EffectManager::Instance()->CreateUIEffect(Constants::uiEffectBaseTarget, &targetSlot->Object(), false);
}

void PetGrowthUI::TakeOffAndRegister(const Pet& pet) {
    OrvaneUIManager::YesNoPopup(cText::GetText(WillBeTakenOffText), Bound(this, [this, pet] {
                                    petUI->InventoryUI()->SendUnEquipReq(pet, Bound(this, [this, pet] {
                                                                             // The answer comes later. If the player has left the
                                                                             // page by then, the pet is taken off but not
                                                                             // registered.
                                                                             if (IsActive()) RegisterTarget(pet);
                                                                         }));
                                }));
}

void PetGrowthUI::ExtractTarget() {
    if (IsBusy()) return;
    target = nullptr;
    materials.clear();
    listUI->Show(Targets());
    Repaint();
}

void PetGrowthUI::Repaint() {
    ShowTarget();
    RepaintMaterials();
}

void PetGrowthUI::RepaintMaterials() {
    cost = target ? Price() : 0;
    ShowMaterials();
    priceText->SetText(Format("{0:n0}", cost));
    ShowGrowButton();
}

// With a cost of 5000, gold of 4999 blocks the button and 5000 doesn't. OnClickGrow doesn't rely
// on this display: MayGrow checks again.
void PetGrowthUI::ShowGrowButton() { growButton->SetBlockDisplay(!IsComplete() || OwnData().Gold() < cost); }

void PetGrowthUI::ShowTarget() {
    extractButton->SetActive(target != nullptr);
    levelText->Object().SetActive(target != nullptr);
    if (targetSlot) targetSlot->SetActive(target != nullptr);
    if (!target) return nameText->SetText(cText::GetText(look.nobodyText));
    // The slot is taken for the first target and then reused; without a target it is merely
    // inactive.
    if (!targetSlot) {
        targetSlot = TakeCommonSlot();
        targetSlot->SetParent(targetPlace);
        targetSlot->Object().SetLocalPosition({0, 0, -1});
    }
    targetSlot->Init(target);
    targetSlot->SetEnchant(true);
    levelText->SetText(Format("LV.{0}", target->m_nLevel()));
    const int skillLevel = PetDataManager::GetEnchantCount(target->m_nSkillId);
    ShowName(skillLevel > 0 ? Format(" +{0}", skillLevel) : "");
}

void PetGrowthUI::ShowName(const std::string& skillLevel) { nameText->SetText(target->GetName() + skillLevel); }

// Materials.

bool PetGrowthUI::HasGrown(const UserPetData& pet) { return pet.m_nLevel() > 1 || pet.m_nSkillLevel() >= 1; }

// A question of 0 means there is nothing to ask, and the action runs at once.
void PetGrowthUI::Confirm(int question, std::function<void()> action) {
    if (question) OrvaneUIManager::YesNoPopup(cText::GetText(question), std::move(action));
    else action();
}

// The first match wins, so at most one question appears: a rare, grown pet with an item brings
// only the one about the item.
void PetGrowthUI::ConfirmUse(const UserPetData& pet, bool isRare, std::function<void()> use) {
    const int question = pet.m_nItemId > 0 ? ImproveTexts::CarriesMore
                         : HasGrown(pet)   ? ImproveTexts::Improved
                         : isRare          ? ImproveTexts::Precious
                                           : 0;
    Confirm(question, std::move(use));
}

bool PetGrowthUI::IsBusyInHouse(const UserPetData& pet) {
    if (!CommonUtil::IsBusyInHouse(pet)) return false;
    OrvaneUIManager::YesPopup(RefusalTexts::PetInHouse);
    return true;
}

// Growing.

bool PetGrowthUI::MayGrow() { return IsComplete() && !IsBusyInHouse(*target) && HasEnough(PayType::ELLY, cost); }

void PetGrowthUI::OnClickGrow() {
    if (!target || IsBusy() || !MayGrow()) return;
    // The choice may change before the player confirms, so the agreed materials are kept as a
    // copy, and growth starts only if the same pets are still chosen in the same order.
    ConfirmMaterials(Bound(this, [this, agreed = materials] {
        if (target && !IsBusy() && materials == agreed) Grow();
    }));
}

void PetGrowthUI::Grow() {
    // A copy, because success can change the pet's own object, as Transcend does, and the result
    // popup shows the pet before and after.
    const Pet before = target->Clone();
    petUI->isPetUILocked = look.locksWindow;
    // The lock is set before asking. If Ask returns false it is taken back here, otherwise
    // OnAnswer releases it.
    if (!Ask(guard, [this, before](const RequestGuard::Answer& answer) { OnAnswer(before, answer); }))
        petUI->isPetUILocked = false;
}

void PetGrowthUI::OnAnswer(const Pet& before, const RequestGuard::Answer& answer) {
    if (look.locksWindow) petUI->isPetUILocked = false;
    if (!answer) {
        if (answer.outcome == RequestGuard::Outcome::Refused && look.despairsWhenRefused)
            petUI->PlayEnchantResultAnimation(false);
        return;
    }
    if (!petUI->Object().ActiveInScene()) return;
    // If the reply came late, the player may have opened another page. Only remove the used-up pets from the list.
    if (!Object().ActiveInScene() || !target || target->m_nSeq != before->m_nSeq) return listUI->Refresh();
    // Keeps IsBusy true until the effect has ended and ShowResult clears the flag.
    isShowing = true;
    std::vector<Ref<CommonSlot>> used;
    for (const auto& place : places) used.push_back(place->slot);
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ENCHANT_ANIMATION);
    EffectWindows::CreateUpgradeUI(&targetSlot->Object(), used, static_cast<int>(materials.size()), look.style,
                                   Bound(this, [this, before] { ShowResult(before); }));
}

void PetGrowthUI::ShowResult(const Pet& before) {
    if (!std::exchange(isShowing, false)) return; // the player left the page
    const AccountPetInfo& pets = AccountDataManager::Instance()->AccountPet();
    // Evolving puts a new object into the account, so the pet is looked up again by its serial
    // number, first among the free pets and then among the equipped ones.
    const Pet free = pets.GetPetBySeq(before->m_nSeq),
              after = free ? free : pets.GetEquipPetDataByPetSeq(before->m_nSeq);
    // ExtractTarget does nothing while the page is busy, so isShowing has to be cleared before
    // this.
    if (!after) return ExtractTarget();
    OrvaneUIManager::OpenUIControl(
        std::make_shared<Game_Popup_CommonResult>(look.result, CommonSlotData(before), CommonSlotData(after), true));
    // After evolving or transcending, the pet starts again at its first level.
    target = after->m_nId == before->m_nId && CheckTarget(*after) ? after : nullptr;
    materials.clear();
    // A pet that kept its id and still passes CheckTarget stays chosen for another round.
    // Otherwise the list offers targets again.
    if (target) ListMaterials();
    else listUI->Show(Targets());
    Repaint();
    petUI->PlayEnchantResultAnimation(true);
    OnPetLvUpResult();
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ENCHANT_SUCCESS);
}
