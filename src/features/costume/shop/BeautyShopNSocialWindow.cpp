#include "features/costume/shop/BeautyShopTabs.h"
#include "features/costume/shop/BeautyTill.h"
#include "features/looks/FittingModel.h"
#include "game/Window.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "game/character/motion/MotionCommands.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/constants/ModelValues.h"
#include "ground/data/tables/shops/CashShopData.h"
#include "ground/data/tables/shops/ShopTabType.h"
#include "ground/data/tables/social/SocialMotionDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/items/CanWear.h"

COMPONENT(BeautyShopNSocialWindow);

static constexpr float FadeSeconds = 0.3f;

static const SocialMotionData* MotionOf(const CashShopData& goods) {
    return SocialMotionDataManager::Instance()->GetSocialMotionDataById(goods.drop_list_id);
}

BeautyShopNWindow::Pose BeautyShopNSocialWindow::PoseOfFigure() const {
    constexpr float roomForHat = 0.8f;
    return {Constants::uiCharBuildScale_SocialMotion * roomForHat, 0, false};
}

// List.

void BeautyShopNSocialWindow::InitData() {
    const BeautyGoods all = GoodsOf(static_cast<int>(ShopTabType::BeautyShop_SocialMotion), CommonUtil::CanWearItem);
    till->SetBuyIcon(all.empty() ? nullptr : all[0]->payType());
    SocialMotionDataManager::Instance()->RefreshUpdateKey();
    MotionCommands::WithOwnedMotions(Bound(this, [this] { UpdateSocialMotionData(); }));
}

bool BeautyShopNSocialWindow::IsForSale(const CashShopData& goods) {
    const SocialMotionData* motion = MotionOf(goods);
    return motion && !std::ranges::count(*SocialMotionDataManager::Instance()->g_SpecialMotionIdList, motion->id);
}

void BeautyShopNSocialWindow::UpdateSocialMotionData() {
    BeautyGoods goods = GoodsOf(static_cast<int>(ShopTabType::BeautyShop_SocialMotion), CommonUtil::CanWearItem);
    std::erase_if(goods, [](const CashShopData* each) { return !IsForSale(*each); });
    SortByOrder(goods);
    dataArray.at(0) = std::move(goods);
}

/// Appears when the server has sent the motions that the player already has.
void BeautyShopNSocialWindow::ShowWindow() {
    shop.figure->FaceViewer();
    if (!Protocol::REQUEST_SNS_MOTION_LIST->IsRequesting()) return BeautyShopNWindow::ShowWindow();
    CoroutineManager::Instance()->AddCoroutine(this, WaitSocialMotionListReq());
}

Routine BeautyShopNSocialWindow::WaitSocialMotionListReq() {
    while (Protocol::REQUEST_SNS_MOTION_LIST->IsRequesting()) co_yield nullptr;
    BeautyShopNWindow::ShowWindow();
}

void BeautyShopNSocialWindow::HideWindow() {
    StopPreview();
    BeautyShopNWindow::HideWindow();
}

// Basket.

int BeautyShopNSocialWindow::GetEquipSlotIndex(const CashShopData& goods) const {
    int firstFree = -1;
    for (int slot = SlotCount() - 1; slot >= 0; slot--) {
        if (InSlot(slot) == &goods) return slot;
        if (!InSlot(slot)) firstFree = slot;
    }
    return firstFree;
}

void BeautyShopNSocialWindow::BuyEvent(const BeautyGoods& goods, const BeautyTotal&) {
    purchase.BuyOneByOne(goods, [this](const BeautyPurchase::Result& result) { BuyEndEvent(result.paid); });
}

void BeautyShopNSocialWindow::BuyEndEvent(const BeautyGoods& paid) {
    SocialMotionDataManager::Instance()->RefreshUpdateKey();
    for (BeautyGoods& list : dataArray)
        std::erase_if(list, [&](const CashShopData* each) { return std::ranges::count(paid, each) > 0; });
    if (!paid.empty()) StopPreview();
    BeautyShopNWindow::BuyEndEvent(paid);
}

void BeautyShopNSocialWindow::OnClickReset() {
    SetPlaying(nullptr);
    BeautyShopNWindow::OnClickReset();
}

// Preview.

BeautyShopNListSlot::Buttons BeautyShopNSocialWindow::GetButtons() {
    return {.view = Bound(this, [this](const CashShopData& goods) { OnClickPreview(goods); })};
}

void BeautyShopNSocialWindow::SetPlaying(const CashShopData* goods) {
    playing = goods;
    for (const auto& slot : GetSlotList()) slot->SetPreViewPlaying(goods && slot->Data() == goods);
}

void BeautyShopNSocialWindow::OnClickPreview(const CashShopData& goods) {
    if (playing == &goods) return StopPreview();
    SetPlaying(&goods);
    if (const auto& figure = shop.figure->Figure())
        figure->PlaySocialAnimationCrossFade(MotionOf(goods), FadeSeconds, false, true);
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    CoroutineManager::Instance()->AddCoroutine(this, SocialMotionRoutine());
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ITEM_EQUIP);
}

Routine BeautyShopNSocialWindow::SocialMotionRoutine() {
    while (shop.figure->Figure() && shop.figure->Figure()->IsPlayingAnim()) co_yield nullptr;
    SetPlaying(nullptr);
    PlayBaseMotion();
}

void BeautyShopNSocialWindow::StopPreview() {
    if (const auto routines = CoroutineManager::Instance()) routines->RemoveAllCoroutines(this);
    if (!playing) return;
    SetPlaying(nullptr);
    PlayBaseMotion();
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ITEM_UNEQUIP);
}

void BeautyShopNSocialWindow::PlayBaseMotion() {
    if (const auto& figure = shop.figure->Figure())
        figure->CrossFade(UICharacterBuildData::IdleAnimationKey, FadeSeconds, true);
}
