#include "features/social/motion/SocialMotionPopup.h"

#include "game/Window.h"
#include "game/character/motion/MotionCommands.h"
#include "game/character/motion/SocialMotionManager.h"
#include "game/character/motion/SocialMotionSlot.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/social/SocialMotionDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/character/OwnData.h"
#include "user/requests/CostumeWindows.h"

COMPONENT(SocialMotionPopup);

static constexpr int PageSize = 12, TextBuyIt = 262542, TextGetItem = 262939;
static constexpr float SlowEnough = 2;

void SocialMotionPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("scrollArea", scrollArea);
    f("pageTemplate", pageTemplate);
    f("pageGroup", pageGroup);
    f("socialPos", socialPos);
    f("pageImage", pageImage);
    f("slotTemplate", slotTemplate);
    f("pageOnSpriteName", pageOnSpriteName);
    f("pageOffSpriteName", pageOffSpriteName);
    f.Action("MoveNextPage", &SocialMotionPopup::MoveNextPage);
    f.Action("MovePrevPage", &SocialMotionPopup::MovePrevPage);
}

void SocialMotionPopup::SetScreen(const OpenRequest&) {
    pageImage->Object().SetActive(false);
    MotionCommands::WithOwnedMotions(Bound(this, [this] { Repaint(); }));
}

// Pages.

/// Returns the motions for the hero's gender, without hidden ones.
static std::vector<int> Listable(const std::vector<int>& ids) {
    std::vector<int> listed;
    std::ranges::copy_if(ids, std::back_inserter(listed), [](int id) {
        const SocialMotionData* motion = Motions().GetSocialMotionDataById(id);
        return motion && motion->CheckAvaliable(OwnData().Gender) && !SocialMotionDataManager::IsHidingSocialMotion(id);
    });
    return listed;
}

void SocialMotionPopup::Repaint() {
    SocialMotionManager& manager = *SocialMotionManager::Instance();
    const Ids all = manager.GetSocialList(SOCIAL_MOTION_LIST_TYPE::NORMAL);
    lastSocialList = manager.GetSocialList(SOCIAL_MOTION_LIST_TYPE::LAST);
    Ids usable = Listable(all);
    Ids locked;
    std::ranges::reverse(usable); // newest first
    for (const SocialMotionData& each : Motions().SocialMotionList())
        if (std::ranges::find(all, each.id) == all.end()) locked.push_back(each.id);
    locked = Listable(locked);

    MakePages(usable.size() + locked.size());
    for (size_t i = 0; i < socialSlotList.size(); i++) {
        const bool isOpen = i < usable.size();
        Show(socialSlotList[i], isOpen ? usable[i] : locked[i - usable.size()], isOpen, static_cast<int>(i) / PageSize);
    }
    for (size_t i = lastSocialSlotList.size(); i < lastSocialList.size(); i++)
        lastSocialSlotList.push_back(Instantiate(slotTemplate, socialPos));
    for (size_t i = 0; i < lastSocialList.size(); i++) {
        // another hero, who has more motions, may have used this motion
        const int id = lastSocialList[lastSocialList.size() - 1 - i];
        Show(lastSocialSlotList[i], id, std::ranges::count(usable, id) > 0, -1);
    }
    SetNowPage(std::clamp(*manager.socialPopupPage, 0, maxPage())); // the number of motions may have decreased
    SetPageScroll(false);
}

void SocialMotionPopup::MakePages(size_t slots) {
    for (const auto& page : std::exchange(pages, {})) DestroyNow(page);
    socialSlotList.clear();
    while (socialSlotList.size() < slots) {
        if (socialSlotList.size() % PageSize == 0)
            pages.push_back(Instantiate(pageTemplate, scrollArea->contentContainer));
        socialSlotList.push_back(Instantiate(slotTemplate, pages.back()->Child(0)));
    }
    for (const auto& dot : std::exchange(pageImageList, {})) DestroyNow(Ref(&dot->Object()));
    for (int i = 0; i <= maxPage(); i++) {
        pageImageList.push_back(Instantiate(pageImage, pageGroup));
        pageImageList.back()->Object().SetActive(true);
        pageImageList.back()->SetSprite(pageOffSpriteName);
    }
    _nowPage = -1;
}

void SocialMotionPopup::Show(const Ref<SocialMotionSlot>& slot, int id, bool isOpen, int page) {
    slot->Init(Motions().GetSocialMotionDataById(id), isOpen ? E_SOCIALSLOT_STATE::OPEN : E_SOCIALSLOT_STATE::LOCK,
               E_SOCIALSLOT_TYPE::INVENTORY_SLOT, Bound(this, [this, slot] { OnClickSlot(*slot); }));
    slot->slotPage = page;
    SlotPoolManager::UpdateUIItem(slot->Object().Get<Kit2dUIItem>());
}

void SocialMotionPopup::SetNowPage(int page) {
    if (page == _nowPage) return;
    const auto light = [this](int dot, const std::string& sprite) {
        if (dot >= 0 && dot < std::ssize(pageImageList)) pageImageList[static_cast<size_t>(dot)]->SetSprite(sprite);
    };
    light(_nowPage, pageOffSpriteName);
    light(page, pageOnSpriteName);
    SocialMotionManager::Instance()->socialPopupPage = _nowPage = page;
}

void SocialMotionPopup::SetPageScroll(bool smooth) {
    constexpr float share = 1 / 5.f; // fraction of the distance per frame
    const float way = pageValue() - scrollArea->Value();
    scrollArea->SetValue(smooth ? scrollArea->Value() + way * share : pageValue());
}

int SocialMotionPopup::PageOfScroll() const {
    return static_cast<int>(scrollArea->Value() * static_cast<float>(maxPage()) + 0.5f);
}

void SocialMotionPopup::OnFrame() {
    if (socialSlotList.empty()) return;
    if (scrollArea->IsScrolling()) {
        autoMoving = false;
        SetNowPage(PageOfScroll());
    } else if (autoMoving) SetPageScroll(true);
    else if (scrollArea->ScrollSpeed() < SlowEnough) autoMoving = true;
    else SetNowPage(PageOfScroll());
}

// Taps.

void SocialMotionPopup::OnClickSlot(SocialMotionSlot& slot) {
    // a slot of the next page, which is partly visible
    if (slot.slotPage != -1 && slot.slotPage != _nowPage) return Close();
    switch (slot.m_eState) {
    case E_SOCIALSLOT_STATE::OPEN: return Play(slot);
    case E_SOCIALSLOT_STATE::EMPTY: return SocialMotionManager::Instance()->ShowFailMsg(E_SOCIAL_MOTION_KIND::NONE);
    case E_SOCIALSLOT_STATE::LOCK: return ShowLocked(slot);
    case E_SOCIALSLOT_STATE::BANED: return;
    }
}

/// Tells the player how to get the motion.
void SocialMotionPopup::ShowLocked(const SocialMotionSlot& slot) {
    if (!slot.m_Data) return; // used recently, but no longer in the tables
    enum Goods { InShop = 1, ByItem = 2 };
    const int goods = slot.m_Data->social_goods_type;
    if (goods == InShop)
        OrvaneUIManager::YesNoPopup(cText::GetText(TextBuyIt),
                                    [] { Window_Beauty_Shop::Open(BeautyShopType::SOCIAL); });
    if (goods != ByItem) return;
    if (const auto* item = ItemDataManager::Instance()->GetSocialItem(slot.m_Data->id))
        OrvaneUIManager::YesPopup(FilledText(TextGetItem, {{ReplacingValueType::ITEM_NAME, item->m_strName}}));
}

void SocialMotionPopup::Play(const SocialMotionSlot& slot) {
    if (!slot.m_Data) return;
    const int id = slot.m_Data->id;
    if (const auto own = OwnCharacter()) own->playerSocialMotion->PlaySocialMotion(slot.m_Data, false, true);
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_CLICK_SOCIALMOTION_SLOT);
    std::erase(lastSocialList, id);
    lastSocialList.push_back(id);
    SocialMotionManager::Instance()->SaveSocialList(SOCIAL_MOTION_LIST_TYPE::LAST, lastSocialList);
    Close();
}
