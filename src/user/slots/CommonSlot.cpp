#include "user/slots/CommonSlot.h"

#include "engine/Fields.h"
#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"

COMPONENT(CommonSlot);

Ref<CommonSlot> CommonSlotTemplate() {
    return BundlePatchManager::Instance()->ResourcesLoad<CommonSlot>(AssetBundleGroupName::PublicUI, "CommonSlotUI");
}
IMPLEMENT_HOOK(StockedSlot, []() -> Ref<Component> { return CommonSlotTemplate(); });

void CommonSlot::NameFields(Fields& f) {
    f("view", m_UIView);
    f("button", m_btnSlot);
}

/// Takes copies, as the callback may refill the slot.
template <class T, class Data>
static void Call(std::function<void(T)> callback, Data data) {
    if (callback) callback(std::move(data));
}

// Not in OnStart: a slot that is filled in the frame in which it was created would be unblocked again.
void CommonSlot::OnWake() {
    m_btnSlot->Init(this, &CommonSlot::OnClick);
    m_UIView->m_btnCancle->Init(this, [this] { Call(m_OnClickCancle, Ref(this)); });
}

/// If the slot itself does nothing when it is tapped, the row that contains it is tapped instead.
static void TouchRowOf(const SceneObject& slot) {
    const auto parent = slot.Parent();
    const auto row = parent ? parent->GetInParents<Kit2dUIItem>() : nullptr;
    if (row && row->Enabled() && !row->registerPressFromChildren) row->SimulateClick();
}

void CommonSlot::OnClick() {
    using enum E_SLOT_TYPE;
    const Ref self = this;
    const bool isHeard = m_OnClickCommonSlot || m_OnClickItemSlot || m_OnClickPetSlot || m_OnClickShowableDataSlot ||
                         m_OnClickGiftSlot || m_OnClickCashShopSlot;
    if (!isHeard) TouchRowOf(Object());
    if (!self) return;
    if (m_eSlotType == ITEM) Call(m_OnClickItemSlot, m_Data_Item);
    else if (m_eSlotType == PET) Call(m_OnClickPetSlot, m_Data_Pet);
    else if (m_eSlotType == CASHSHOP) Call(m_OnClickCashShopSlot, m_Data_CashShop);
    if (self && m_Data_Gift) Call(m_OnClickGiftSlot, *m_Data_Gift);
    if (self && m_ShowableData) Call(m_OnClickShowableDataSlot, m_ShowableData);
    if (self) Call(m_OnClickCommonSlot, self);
    if (self) SetNewIcon(false);
}

void CommonSlot::Forget() {
    Stop(_CoSetAddTMesh);
    Stop(timerCoroutine);
    m_eSlotType = E_SLOT_TYPE::NONE;
    m_OnClickCommonSlot = m_OnClickCancle = nullptr;
    m_OnClickItemSlot = nullptr;
    m_OnClickPetSlot = nullptr;
    m_OnClickShowableDataSlot = nullptr;
    m_OnClickGiftSlot = nullptr;
    m_OnClickCashShopSlot = nullptr;
    m_ShowableData = nullptr;
    m_Data_Item = nullptr;
    m_Data_Pet = nullptr;
    m_Data_Gift.reset();
    m_Data_Mob = nullptr;
    m_Data_CashShop = nullptr;
    SetBlock(false);
}

bool CommonSlot::Begin(bool hasContent, OnSlot OnClick) {
    Forget();
    if (hasContent) m_OnClickCommonSlot = std::move(OnClick);
    else Init_TempSlot();
    return hasContent;
}

void CommonSlot::Init(Item data, OnSlot OnClick) {
    if (!Begin(data && data->m_Data, OnClick)) return;
    m_Data_Item = data;
    Show(data);
}

void CommonSlot::Init(Pet data, OnSlot OnClick) {
    if (!Begin(data && data->m_PetData(), OnClick)) return;
    m_Data_Pet = data;
    Show(data);
}

void CommonSlot::Init(Showable data, OnSlot OnClick) {
    if (!Begin(data != nullptr, OnClick)) return;
    Show(data);
    if (data->IsSelected) SetSelect(*data->IsSelected);
}

void CommonSlot::Init(std::optional<GiftData> data, OnSlot OnClick) {
    if (!Begin(data.has_value(), OnClick)) return;
    m_Data_Gift = data;
    Show(data);
}

void CommonSlot::Init(const CashShopData* data, OnSlot OnClick) {
    if (!Begin(data, OnClick)) return;
    m_Data_CashShop = data;
    Show(data);
}

void CommonSlot::Init(const MonsterGameData* data, const std::string& item_name) {
    if (!Begin(data, {})) return;
    m_Data_Mob = data;
    Show(data);
    ShowName(item_name);
}

void CommonSlot::Init(const ItemGameData* data, OnSlot OnClick) {
    Init(data ? std::make_shared<UserItemData>(data) : nullptr, OnClick);
}

void CommonSlot::Init(const ItemGameData* data, int count, bool activateEventBuff, OnSlot OnClick) {
    if (!data) return Init_TempSlot();
    const auto item = std::make_shared<UserItemData>(data);
    item->m_nItemCount = static_cast<int16_t>(std::clamp<int>(count, 0, INT16_MAX));
    item->ActivateEventBuff = activateEventBuff;
    Init(item, OnClick);
}

void CommonSlot::Init(const PetGameData* data, OnSlot OnClick) {
    Init(data ? std::make_shared<UserPetData>(0, *data) : nullptr, OnClick);
}

Ref<CommonSlot> CommonSlot::Init(Goods goods, OnSlot OnClick) {
    switch (goods ? goods->GetOrvaneGoodsType() : E_GIFT_TYPE::NOTHING) {
    case E_GIFT_TYPE::NOTHING: Init_TempSlot(); break;
    case E_GIFT_TYPE::PET: Init(std::dynamic_pointer_cast<UserPetData>(goods), OnClick); break;
    case E_GIFT_TYPE::ITEM: Init(std::dynamic_pointer_cast<UserItemData>(goods), OnClick); break;
    default: Init(goods->ToGiftData(), OnClick);
    }
    return this;
}

void CommonSlot::Init_OpenBook(const ItemGameData* data) { Init(data, OnSlot(OpenItemBookUI)); }

void CommonSlot::Init_TempSlot() {
    Forget();
    m_UIView->m_MainSlot->SetActive(false);
    m_UIView->m_select->SetActive(false);
    m_UIView->m_itemText->Object().SetActive(false);
}

void CommonSlot::ShowName(const std::string& name) {
    m_UIView->m_itemText->SetText(name);
    m_UIView->m_itemText->Object().SetActive(true);
}

void CommonSlot::SetSelect(bool bValue) {
    if (bValue == m_bSelect()) return;
    m_UIView->m_select->SetActive(bValue);
    if (m_Data_Item && m_Data_Item->m_Data->m_eItemBaseType == ItemBaseType::FOOD_ITEM) return;
    SetMask(bValue || (m_ShowableData && m_ShowableData->ShowDeco_Mask()));
}

void CommonSlot::SetNewIcon(bool isNew) {
    if (m_ShowableData) m_UIView->m_objNewIcon->SetActive(isNew);
    if (m_Data_Pet && m_Data_Pet->IsNew) m_Data_Pet->IsNew = isNew;
    if (m_Data_Item && m_Data_Item->m_bNew) m_Data_Item->m_bNew = isNew;
}

void CommonSlot::SetBlock(bool bBlock) { m_btnSlot->SetBlock(bBlock); }

void CommonSlot::SetArrow(int up_down) {
    m_UIView->m_upArrow->SetActive(up_down > 0);
    m_UIView->m_downArrow->SetActive(up_down < 0);
}

Ref<CommonSlot> CommonSlot::SetupCancleEvent(OnSlot onClickCancle) {
    m_OnClickCancle = std::move(onClickCancle);
    m_UIView->m_btnCancle->SetActive(true);
    return this;
}

void CommonSlot::SetParent(Ref<SceneObject> trParent) {
    Object().SetParent(trParent, false);
    if (trParent) Object().SetLayerOfTree(trParent->layer);
    Object().SetLocalPosition({});
    Object().SetLocalRotation({});
    Object().SetLocalScale(restScale);
}

void CommonSlot::SetActive(bool bValue) {
    isActivePool = bValue;
    Object().SetActive(bValue);
    if (!bValue) ShowEventBuff(false);
}

Vector2 CommonSlot::GetAddSize() { return m_btnSlot->GetAddSizeByBoxCollider(); }

void CommonSlot::FitTo(float width) {
    const float scale = width / m_UIView->m_spriteBackground_Far->Dimensions().x;
    restScale = {scale, scale, 1};
    Object().SetLocalScale(restScale);
}

void CommonSlot::Stop(Routine& routine) {
    if (!routine) return;
    if (const auto runner = CoroutineManager::Instance()) runner->RemoveCoroutine(this, routine);
    routine = {};
}

void CommonSlot::OnInitInPoolMng() {
    Stop(_CoSetAddTMesh);
    SetParent(Object().Parent());
    isActivePool = true;
}

void CommonSlot::OnDestroyInPoolMng() {
    isActivePool = false;
    restScale = {1, 1, 1};
    Object().SetLocalScale(restScale);
    Forget();
    ReleaseEffects();
    ShowEventBuff(false);
    m_UIView->enchantableIcon->Object().SetActive(false);
    m_UIView->lowerRightBackPanel->Object().SetActive(false);
}

std::vector<Ref<Kit2dUIItem>> CommonSlot::GetPoolButtonList() { return {m_btnSlot->m_btnButton}; }
