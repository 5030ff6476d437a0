/*
 * Creates the shared detail panel, opens and closes it, and fills its header. Each public Show()
 * turns its subject into a DetailSubject and a DETAIL kind; the private Show() stores both, along
 * with the setting and the handler, and lets SetDisplay() draw from them. Nearly everything here
 * reads `shown` and `detailState`, so these must be set before anything is drawn. Events travel
 * back through Tell() or Close() to the handler of the latest Show(), until Hide() drops it.
 */
#include "features/detail/CommonDetail.h"

#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/detail/CommonDetail_InfoData.h"
#include "features/detail/CommonDetail_Item.h"
#include "features/detail/Furniture_Detail_Info.h"
#include "features/detail/TokenPrice.h"
#include "ground/core/Debugs.h"
#include "ground/core/edition/Project.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/windows/BackKeyCloses.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "user/house/FurnitureInvenData.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"
#include "user/slots/BasicFurniture.h"
#include "user/slots/CommonSlot.h"

static constexpr int JobNameText = 262659;
static constexpr int PetOfJobText = 269763;

COMPONENT(CommonDetail);

void CommonDetail::Tabs::NameFields(Fields& f) {
    f("group", group);
    f("pages", pages);
}

void CommonDetail::NameFields(Fields& f) {
    f("root", root);
    f("maskObject", maskObject);
    f("closeButton", closeButton);
    f("iconGO", iconGO);
    f("m_textName", m_textName);
    f("m_spriteName_JobIcon", m_spriteName_JobIcon);
    f("petInfoRoot", petInfoRoot);
    f("m_textPetInfoLine", m_textPetInfoLine);
    f("m_textPetInfoLineWeapon", m_textPetInfoLineWeapon);
    f("m_textPetInfoAdditional", m_textPetInfoAdditional);
    f("m_spriteInfo_Attribute", m_spriteInfo_Attribute);
    f("m_spriteInfo_Type", m_spriteInfo_Type);
    f("m_spriteInfo_WeaponType", m_spriteInfo_WeaponType);
    f("m_spriteInfo_WeaponType_1", m_spriteInfo_WeaponType_1);
    f("InfoDataArr", InfoDataArr);
    f("lineWidth", lineWidth);
    f("lineHeight", lineHeight);
    f("details", details);
    f("uiToggleButtonGroups", uiToggleButtonGroups);
    f("setTabNewIcon", setTabNewIcon);
    f("furnitureDetailInfo", furnitureDetailInfo);
    f("costumePreviewUI", costumePreviewUI);
    f("item", item);
    f("unusedButtonRoot", unusedButtonRoot);
    f("leftAnchor", leftAnchor);
    f("rightAnchor", rightAnchor);
    f("bigButton", bigButton);
    f("smallButton", smallButton);
    f("priceButton", priceButton);
}

// Keeps one panel and returns it on later calls. A failed load leaves the pointer null, so the
// next call tries again.
Ref<CommonDetail> CommonDetail::Instance() {
    static PerRun<Ref<CommonDetail>> panel;
    if (*panel) return *panel;
    const Ref<SceneObject> uiRoot = OrvaneUIManager::Instance()->uiRoot; // throws while the app is shutting down
    const auto bundles = BundlePatchManager::Instance();
    *panel = Instantiate(bundles->ResourcesLoad<CommonDetail>(AssetBundleGroupName::PublicUI, "CommonDetail"));
    if (!*panel) return nullptr;
    // The panel goes away when a bundle download starts, and the next Instance() call loads a new
    // one. The exchange empties the static pointer before Destroy() runs, so nobody can be handed
    // the panel that is being destroyed.
    bundles->OnDownloadStartAssetBundles.Add(panel->Get(),
                                             [] { Destroy(Ref(&std::exchange(*panel, nullptr)->Object())); });
    (*panel)->Init(uiRoot);
    return *panel;
}

void CommonDetail::Init(Ref<SceneObject> uiRoot) {
    Object().SetParent(uiRoot, false);
    Object().SetLocalPosition({});
    Object().SetLayerOfTree(uiRoot->layer);
    closeButton->OnClick.Add(this, &CommonDetail::Close);
    // without a close button, the back key closes the window
    BackKeyCloses::AddTo(closeButton->Object(), [this] { Close(); });
    // Each callback holds its own copy of `i`, because the loop variable no longer exists when a
    // tab is tapped. The index tells OnChange() which group of tabs changed.
    for (size_t i = 0; i < uiToggleButtonGroups.size(); i++)
        uiToggleButtonGroups[i].group->OnChange.Add(this, [this, i](auto&&) { OnChange(i); });
    // The number on the icon can change while the panel is open, for example when the player opens one chest after
    // another.
    Follow(this, [this] { return shown.charItem ? shown.charItem->Pieces() : 0; }, [this] {
        // Hide() empties `shown`, which also turns the followed number into 0, so this can be
        // reached without an item.
        if (shown.charItem) ShowIcon();
    });
    // Starts hidden, so IsShowing() is false until the first Show().
    Object().SetActive(false);
}

// Showing.

void CommonDetail::Show(Item item, const Setting& setting, CommonDetailHandler handler) {
    // A missing subject also hides the panel; otherwise the previous one would stay on screen with
    // its buttons and handler.
    if (!item || !item->m_Data) return Debugs::LogError("no item to show the details of"), Hide();
    // Costumes are tested first, so an item that counts as both costume and equipment is shown as
    // a costume. Whatever is neither costume, weapon nor equipment becomes ETC.
    const DETAIL kind = item->IsCostume()                                        ? DETAIL::COSTUME
                        : item->m_Data->IsWeapon() || item->m_Data->IsEquipment() ? DETAIL::EQUIP
                                                                                  : DETAIL::ETC;
    Show(kind, {.charItem = std::move(item)}, setting, std::move(handler));
}

void CommonDetail::Show(Pet pet, const Setting& setting, CommonDetailHandler handler) {
    if (!pet || !pet->m_PetData()) return Debugs::LogError("no pet to show the details of"), Hide();
    Show(DETAIL::PET, {.userPet = std::move(pet)}, setting, std::move(handler));
}

void CommonDetail::Show(Furniture furniture, const Setting& setting, CommonDetailHandler handler) {
    if (!furniture || !furniture->furniData) return Debugs::LogError("no furniture to show the details of"), Hide();
    Show(DETAIL::FURNITURE, {.furniture = std::move(furniture)}, setting, std::move(handler));
}

void CommonDetail::Show(const ItemGameData* costume, const Setting& setting, CommonDetailHandler handler,
                        const CostumePreviewSetting& preview) {
    DetailSubject look{.look = preview};
    // Replaces any EquipItem in the caller's preview setting: the `costume` argument decides which
    // look is shown.
    look.look.EquipItem = costume;
    Show(DETAIL::SKIN, std::move(look), setting, std::move(handler));
}

// Clears whatever was shown before; otherwise a pet could keep the buttons of an item.
void CommonDetail::Show(DETAIL state, DetailSubject what, const Setting& setting, CommonDetailHandler handler) {
    detailState = state;
    shown = std::move(what);
    // Kept because SetDisplay() reads the setting again, for the usage buttons and for the
    // preview.
    lastViewSetting = setting;
    // Needs the handler while it is still intact; it is moved into eventHandler further down.
    ApplyViewSetting(handler);
    StandBeforeTopWindow();
    maskObject->SetActive(setting.showMask);
    eventHandler = std::move(handler);
    Object().SetActive(true);
    SetDisplay();
}

bool CommonDetail::IsShowing() const { return Object().ActiveSelf(); }

void CommonDetail::Hide() {
    // Dropped before the early return, so that even a panel that is already hidden lets go of its
    // handler.
    eventHandler = nullptr;
    if (!IsShowing() || !SlotPoolManager::Instance()) return; // the pool is gone when the game ends
    shown = {};
    // The slot goes back to the pool and `icon` becomes null, which makes m_CommonSlot() fetch
    // another one for the next subject.
    SlotPoolManager::Instance()->RemoveInstance(std::exchange(icon, nullptr));
    // Releases the pages of every group, not just those of the open tab, since earlier calls of
    // Show() may have used other groups.
    for (const Tabs& tabs : uiToggleButtonGroups)
        for (const auto& page : tabs.pages) page->Release();
    item->HidePopups();
    Object().SetActive(false);
    SimpleDescribedUI::Instance()->Hide();
}

void CommonDetail::Close() {
    // Hide() clears eventHandler, so the copy is taken first. The handler runs last and may
    // therefore call Show() again without the new subject being hidden straight away.
    const auto handler = eventHandler;
    Hide();
    if (handler) handler(CommonDetailEvent::GetCloseEvent());
}

// Copied, since the handler may show or hide the panel, which replaces eventHandler.
void CommonDetail::Tell(const CommonDetailEvent& event) {
    if (const auto handler = eventHandler) handler(event);
}

void CommonDetail::EquipSkinEventHandler(int16_t appearId, uint8_t itemType) {
    using enum E_COSTUME_CHANGE_ORDER;
    // The event data takes the item type before the appearance id, the reverse of this method's
    // parameters.
    Tell({CommonDetailEvent::TypeSpecific, CommonDetailEvent::SkinEquip, CDEventChangeSkin{Equip, itemType, appearId}});
}

void CommonDetail::UnequipSkinEventHandler(int16_t appearId, uint8_t itemType) {
    using enum E_COSTUME_CHANGE_ORDER;
    Tell({CommonDetailEvent::TypeSpecific, CommonDetailEvent::SkinUnequip,
          CDEventChangeSkin{UnEquip, itemType, appearId}});
}

// The header.

Ref<CommonSlot> CommonDetail::m_CommonSlot() {
    // One slot serves all subjects until Hide() gives it back; showing another subject in between
    // only fills it anew.
    if (!icon) {
        icon = SlotPoolManager::Instance()->GetInstance(CommonSlotTemplate());
        icon->SetParent(iconGO);
        icon->Object().SetLocalPosition({});
    }
    return icon;
}

// Puts the coloured grade before the name, except for subjects without a grade, for ETC items and,
// in the Halden_Japan edition, for costumes.
std::string CommonDetail::NameOf(const std::string& name, const Tier* tier) const {
    const bool plain = tier == Tier::NONE || detailState == DETAIL::ETC ||
                       (detailState == DETAIL::COSTUME && Project::currentType() == ProjectType::Halden_Japan);
    return plain ? name : tier->GetColoredGradeText() + "  " + name;
}

std::string CommonDetail::PetName() const {
    const PetGameData& pet = *shown.userPet->m_PetData();
    if (!pet.IsJobPet()) return pet.m_strName;
    const std::string job = Constants::GetItemJobText(pet.m_nJobBaseType);
    // If the job yields no text, the plain name is used rather than a combined one with a gap in
    // it.
    if (FilledText(JobNameText, {{"{job_name}", job}}).empty()) return pet.m_strName;
    return FilledText(PetOfJobText, {{"{pet_name}", pet.m_strName}, {"{job_name}", job}});
}

// Pets and furniture always pass and ETC items never do; for other items the edition decides. A
// costume, for example, keeps its mark in Castor_Global but not in Halden_Japan, while pet
// equipment has none in either.
bool CommonDetail::ShowsGradeMark() const {
    if (!shown.charItem) return true;
    if (detailState == DETAIL::ETC) return false;
    const bool isPetEquip = shown.charItem->m_Data->m_eItemBaseType == ItemBaseType::PET_EQUIP_ITEM;
    switch (Project::currentType()) {
    case ProjectType::Halden_Japan: return detailState != DETAIL::COSTUME && !isPetEquip;
    case ProjectType::Castor_Global: return !isPetEquip;
    default: return true;
    }
}

// The last branch takes for granted that there is furniture, so this must not be called for a
// look; SetDisplay() returns before it gets here in that case.
void CommonDetail::ShowIcon() {
    const auto slot = m_CommonSlot();
    if (shown.charItem) {
        slot->Init(shown.charItem);
    } else if (shown.userPet) {
        slot->Init(shown.userPet);
        slot->ShowEnhancedPetSkill();
    } else {
        slot->Init(std::make_shared<BasicFurniture>(*shown.furniture->furniData, true, true));
    }
    // An item without a grade has no mark to show.
    slot->SetEnchant(ShowsGradeMark() && slot->m_UIView->m_spriteIcon_Grade->Object().ActiveSelf());
}

void CommonDetail::SetDisplay() {
    // Show() may follow another Show() without Hide(), so popups opened for the previous item
    // could still be there.
    item->HidePopups();
    costumePreviewUI->Object().SetActive(detailState == DETAIL::SKIN);
    if (detailState == DETAIL::SKIN) { // the preview of a look replaces everything else
        SetDetail();
        return costumePreviewUI->Show(shown, lastViewSetting);
    }

    const Item& own = shown.charItem;
    // Green marks an item with a set table id above 0. The default colour has to be written back
    // for everything else, because the same text object showed the previous subject.
    m_textName->SetColor(own && own->m_Data->m_nSetTableId > 0 ? Color{0, 1, 0, 1} : Color{});
    // Furniture is what remains when there is neither item nor pet; its name gets no grade.
    m_textName->SetText(own             ? NameOf(own->m_Data->m_strName, own->m_Data->Tier)
                        : shown.userPet ? NameOf(PetName(), shown.userPet->m_PetData()->Tier)
                                        : shown.furniture->furniData->furni_name());
    ShowIcon();
    SetInfoData();
    SetDetail();

    const bool showsUsage = own && lastViewSetting.showUsage;
    // Also switches the usage buttons off, for pets, furniture and settings that don't ask for
    // them.
    item->Object().SetActive(showsUsage);
    if (showsUsage) item->Show(own->m_Data);
}
