/*
 * Declares the pages that show an owned pet in the detail panel. The panel calls the common Show
 * with a subject and a setting, and each page passes the subject's pet on to its own Show. The
 * weapon page also takes a flag from the setting that allows changes. Pages that borrow common
 * slots give them back in Release, so a page holds them between its first Show and that call.
 */
#pragma once
#include "features/detail/DetailPage.h"

#include <vector>

class CommonButton;
class CommonSlot;
class CustomTextMesh;
class CustomUIProgressBar;
class Kit2dSprite;
class Kit2dUIItem;
class Kit2dUIScrollableArea;
class PetItemListUI;
// Declared without its definition, so a class that holds it in a unique_ptr needs its destructor
// in a source file that knows the full type.
class RequestGuard;
struct SkillData;

// The detail panel's pages for pets, one per tab.

/// The pet's skill, strength and bonuses.
class Pet_Detail_Info : public DetailPage {
public:
    void Show(std::shared_ptr<UserPetData> pet);
    void Show(const DetailSubject& subject, const CommonDetailViewSetting&) override { Show(subject.userPet); }

    void NameFields(Fields& f) override;

private:
    void ShowMain();
    void ShowRate();
    void ShowSkill();
    void ShowWeapons();
    void ShowIcons();
    void ShowSkillDescription();
    void ShowVictimDescription();
    void ShowDmgDetail();

    std::shared_ptr<UserPetData> m_Data;
    // A plain pointer that doesn't own the skill; null until one is set.
    const SkillData* m_SkillData = nullptr;
    Ref<Kit2dUIScrollableArea> m_ScrollArea;
    Ref<CustomTextMesh> m_textMain, m_textMain2, m_textSkillName, m_textSkillDesc, m_textWeaponType, m_textPetWeapon;
    Ref<Kit2dSprite> m_spriteSkill_Icon, m_spriteSkillGrade, m_spriteCurrAttribute, m_spriteTargetAttribute,
        m_spriteCurrMonsterType, m_spriteTargetMonsterType;
    Ref<Kit2dUIItem> m_btnSkill, m_btnVictim, m_btnSkillDmg_Detail;
    Ref<CustomUIProgressBar> exp, skillExp;
};

/// The pet's weapon, and a button to change it.
class Pet_Detail_EquipWeapon : public DetailPage {
public:
    Pet_Detail_EquipWeapon();
    // Defined in the source file, because deleting the guard needs the complete RequestGuard type.
    ~Pet_Detail_EquipWeapon() override;
    void Show(std::shared_ptr<UserPetData> pet, bool enableEquip);
    // enableDataHandling decides whether the player sees the button that changes the weapon.
    void Show(const DetailSubject& subject, const CommonDetailViewSetting& setting) override {
        Show(subject.userPet, setting.enableDataHandling);
    }
    void Release() override;

    void NameFields(Fields& f) override;

private:
    using Weapon = std::shared_ptr<UserItemData>;
    // Draws the weapon from the pet's current data. It is used both when the page is shown and
    // after a successful change.
    void InitEquipedWeapon();
    void OpenItemListUI();
    // Refuses a weapon whose grade is above the pet's, and otherwise opens the comparison that
    // leads to SendEquip.
    void Compare(const Weapon& weapon);
    void SendEquip(const Weapon& weapon);

    // Shared ownership keeps the pet alive while the page shows it.
    std::shared_ptr<UserPetData> userPetData;
    std::unique_ptr<RequestGuard> guard;
    // Kept after opening, so that SendEquip can close the list once the player has confirmed.
    Ref<PetItemListUI> petItemListUI;
    Ref<SceneObject> itemSlot;
    // Taken at the first drawing and null again after Release, which makes the next drawing take a
    // new one.
    Ref<CommonSlot> charItemSlot;
    Ref<CommonButton> changeButton;
    Ref<CustomTextMesh> labelText, itemDamageText, itemOptionText;
};

/// The pet's element, and which elements are stronger than others.
class Pet_Detail_Attribute : public DetailPage {
public:
    void Show(std::shared_ptr<UserPetData> pet);
    void Show(const DetailSubject& subject, const CommonDetailViewSetting&) override { Show(subject.userPet); }
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> attributeDescFont;
    std::vector<Ref<Kit2dSprite>> attributeArrows; // indexed by element
};

/// The partner with which the pet gets a combo bonus.
class Pet_Detail_Combo : public DetailPage {
public:
    void Show(std::shared_ptr<UserPetData> pet);
    void Show(const DetailSubject& subject, const CommonDetailViewSetting&) override { Show(subject.userPet); }
    void Release() override;
    void NameFields(Fields& f) override;

private:
    // After Show, exactly one of existGO and unexistGO is active.
    Ref<SceneObject> existGO, unexistGO, currPetSlotPos, comboPetSlotPos;
    Ref<CustomTextMesh> comboTMesh, comboBonusTMesh;
    std::vector<Ref<CommonSlot>> slots; // for the pet and its partner
};

/// The pet's set. Not used by any tab yet.
class Pet_Detail_Set : public DetailPage {
public:
    void Show(std::shared_ptr<UserPetData> pet);
    void Show(const DetailSubject& subject, const CommonDetailViewSetting&) override { Show(subject.userPet); }
    void Hide();
    void Release() override;
    void NameFields(Fields& f) override;

private:
    Ref<SceneObject> existGO, unexistGO;
    Ref<CustomTextMesh> pSetTMesh;
    // One text for each bonus row. Their number limits how many bonuses can be shown, and those
    // without a row are hidden.
    std::vector<Ref<CustomTextMesh>> pSetDescriptsTMesh;
    std::vector<Ref<SceneObject>> petSlotGOs;
    // Matches petSlotGOs index by index.
    std::vector<Ref<CommonSlot>> petSlots;
};
