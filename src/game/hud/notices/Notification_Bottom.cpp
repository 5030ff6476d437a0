#include "game/hud/notices/Notification_Bottom.h"

#include "engine/BoxCollider.h"
#include "engine/Clock.h"
#include "engine/Pixels.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/sets/ItemBaseType.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/CanWear.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/requests/Window_Pet_Inventory.h"
#include "user/slots/CommonSlot.h"

COMPONENT(Notification_Bottom);

static constexpr float ScrollGap = 5; // gap between a scrolling name and its copy

static float XOf(const Ref<SceneObject>& object) { return object->LocalPosition().x; }
static void SetX(const Ref<SceneObject>& object, float x) { MoveLocally(*object, {x, object->LocalPosition().y}); }
static void SetWorldY(SceneObject& object, float y) {
    object.SetPosition({object.Position().x, y, object.Position().z});
}

// Which items are shown.

bool Notification_Bottom::CheckEquipable(const ItemGameData& item, const UserCharacterData& wearer) {
    return CommonUtil::CanEquip_CheckJob(item.m_eJobBaseType) &&
           (item.m_nItemGender == 0 || item.m_nItemGender == static_cast<int>(wearer.Gender)) &&
           item.m_nLevel <= static_cast<uint8_t>(wearer.Level());
}

bool Notification_Bottom::IsWorthTelling(const ItemGameData& item, const UserCharacterData& wearer) {
    using enum ITEM_POS;
    if (item.m_eItemPos == INVEN || !CheckEquipable(item, wearer)) return false;
    const auto worn = wearer.CharItemInfo.GetUserItem(item.m_eItemPos);
    if (!worn || !worn->m_Data) return true;
    switch (item.m_eItemPos) {
    case WEAPON: case SHIELD: case HELMET: case ARMOR: case GLOVES: case SHOES:
        return worn->m_Data->m_nMaxValue <= item.m_nMaxValue;
    case NECKLACE: case RING: case EARRING: return item.m_nItemGrade > 2;
    default: return true;
    }
}

Notification_Bottom::ItemSpec Notification_Bottom::GetItemSpec(const ItemGameData& item,
                                                               const UserCharacterData& wearer) {
    const bool weapon = item.IsWeapon();
    const auto worn = wearer.CharItemInfo.GetUserItem(item.m_eItemPos);
    const int now = !worn ? 0 : weapon ? worn->m_nAverageDamageOrDefence() : worn->m_nDefence();
    const int value = weapon ? item.m_nAverValue : item.m_nMinValue;
    return {Constants::GetOptionNameByOptionType(weapon ? OptionType::BAS_ATK : OptionType::DFN), value - now, value};
}

// The box.

void Notification_Bottom::Init() {
    yesButton->OnClick.Add(this, &Notification_Bottom::OpenInventory);
    slot = Instantiate(CommonSlotTemplate(), slotPos);
    slot->Object().SetLocalPosition({});
    slot->Init_TempSlot();
}

void Notification_Bottom::OnStart() {
    OrvaneUIManager::Instance()->uiCamera->OnScreenExtentsChange.Add(this, [this](auto...) { MoveAlarmPos(); });
}

void Notification_Bottom::MoveAlarmPos() {
    const float share = OrvaneUIManager::Instance()->uiCamera->TabletShare();
    const float lift = ScreenWrapper::UseLandscapeView() ? 0 : uprightLift * share;
    SetWorldY(*alarmBoxGO, BattleFieldUI::Instance()->GetAnchorPos(HudAnchor::LowerCenter).y + lift);
}

void Notification_Bottom::SetDetailDisplay(NotificationInfo& info) {
    const bool shows =
        info.type == NotificationType::PET ? ShowPet(info.id) : ShowItem(info.id, info.type != NotificationType::ITEM);
    if (!shows) {
        info.showTime = 0;
        return;
    }
    CheckTextSizeAndProcess(info);
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ALRAM_NEW_ITEM);
}

bool Notification_Bottom::ShowItem(int id, bool forced) {
    const ItemGameData* item = ItemDataManager::Instance()->GetItemData(id);
    const auto own = FindOwnData();
    if (!item || !own || !(forced || IsWorthTelling(*item, *own))) return false;
    ShowName(item->m_strName, item->IsEquipment());
    if (item->IsEquipment()) {
        const ItemSpec spec = GetItemSpec(*item, *own);
        if (spec.increasement < 1) return false;
        ShowEquipmentItemInfo(spec);
    }
    slot->Init(item);
    return true;
}

bool Notification_Bottom::ShowPet(int id) {
    const PetGameData* pet = PetDataManager::Instance()->GetPetDataByID(id);
    if (!pet) return false;
    ShowName(pet->m_strName, false);
    slot->Init(pet);
    return true;
}

void Notification_Bottom::ShowName(const std::string& name, bool withVariation) {
    for (const auto& text : {alarmTMesh, notiCopyTMesh}) {
        text->SetText(name);
        SetWorldY(text->Object(), (withVariation ? topOrgPosition : middleOrgPosition)->Position().y);
    }
    variationGO->SetActive(withVariation);
}

void Notification_Bottom::ShowEquipmentItemInfo(const ItemSpec& spec) {
    // The spaces leave room for the arrow.
    variationTMesh->SetText(Format("{0} {1}({2}    )", spec.optionName, spec.itemOptionValue, spec.increasement));
    const float end = XOf(&variationTMesh->Object()) + variationTMesh->GetTextWidth() + 0.3f;
    SetX(&variationArrowSprite->Object(), end - 3.5f + variationArrowSprite->GetBounds().extents.x);
}

// The two containers and the text area have the same parent.
void Notification_Bottom::CheckTextSizeAndProcess(const NotificationInfo& info) {
    const auto runner = CoroutineManager::Instance();
    runner->RemoveCoroutine(this, std::exchange(scrolling, {}));
    const float left = XOf(&textAreaBox->Object()) + textAreaBox->center.x - textAreaBox->size.x / 2;
    const float width = alarmTMesh->GetTextWidth() + 0.5f;
    SetX(orgTextContainer, left);
    SetX(copyTextContainer, left + width + ScrollGap);
    copyTextContainer->SetActive(width > textAreaBox->size.x);
    if (copyTextContainer->ActiveSelf())
        scrolling = runner->AddCoroutine(this, scrollTextCoroutine(info.showTime, left, width));
}

Routine Notification_Bottom::scrollTextCoroutine(float time, float left, float width) {
    co_yield CoroutineManager::Wait(1);
    for (time -= 1; time > 0; time -= Clock::FixedStep()) {
        float text = XOf(orgTextContainer) - scrollSpeed, copy = XOf(copyTextContainer) - scrollSpeed;
        if (text < left - width) text = copy + width + ScrollGap;
        else if (copy < left - width) copy = text + width + ScrollGap;
        SetX(orgTextContainer, text);
        SetX(copyTextContainer, copy);
        co_yield nullptr;
    }
}

void Notification_Bottom::OpenInventory() {
    if (!curMainlyShowingAlarm) return;
    const auto isOfPet = [](const NotificationInfo& each) { return each.type == NotificationType::PET; };
    const bool opensPets = isOfPet(*curMainlyShowingAlarm);
    const auto elsewhere = std::ranges::stable_partition(
        alarmQue, [=](const NotificationInfo& each) { return isOfPet(each) == opensPets; });
    std::vector<NotificationInfo> untold(std::move_iterator(elsewhere.begin()), std::move_iterator(elsewhere.end()));
    alarmQue.erase(elsewhere.begin(), elsewhere.end());
    if (opensPets) Window_Pet_Inventory::Open(0);
    else Window_Item_Inventory::Open(true, 0);
    QuitShowingCoroutine(); // the player sees all new items in the window that this opens
    for (NotificationInfo& each : untold) AddNotification(std::move(each));
}

void Notification_Bottom::NameFields(Fields& f) {
    NotificationBase::NameFields(f);
    f("yesButton", yesButton);
    f("scrollSpeed", scrollSpeed);
    InPixels(f, "uprightLift", uprightLift);
    f("slotPos", slotPos);
    f("notiCopyTMesh", notiCopyTMesh);
    f("variationGO", variationGO);
    f("variationTMesh", variationTMesh);
    f("variationArrowSprite", variationArrowSprite);
    f("topOrgPosition", topOrgPosition);
    f("middleOrgPosition", middleOrgPosition);
    f("orgTextContainer", orgTextContainer);
    f("copyTextContainer", copyTextContainer);
    f("textAreaBox", textAreaBox);
}
