/*
 * Draws the two kinds of rows in the costume book: the side bar's categories with their progress,
 * and the sets with their pieces. Each SetData keeps a copy of its data, which the click handlers
 * read later, so handlers attached once in OnWake serve whatever the row shows at the time. As
 * rows are reused, SetData has to set or hide every part that an earlier entry may have changed.
 */
#include "features/costume/book/NewCostumeBookSlots.h"

#include "game/Window.h"
#include "ground/core/util/ShareOf.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/sets/Tier.h"
#include "user/account/CostumeBookService.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/ItemSlotShowableData.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(NewCostumeBookSideSlot);
COMPONENT(NewCostumeBookSlot);

// Side bar.

static const std::string FocusedCard = "card_chosen", PlainCard = "card", FullMark = "c_window_245",
                         EmptyMark = "c_window_246";

void NewCostumeBookSideSlot::NameFields(Fields& f) {
    f("background", background);
    f("btnSprite", btnSprite);
    f("mainTextMesh", mainTextMesh);
    f("btn", btn);
    f("progressRoot", progressRoot);
    f("progressBar", progressBar);
}

void NewCostumeBookSideSlot::OnWake() {
    btn->OnClick.Add(this, [this] {
        // copied, since the callback reuses this row
        const auto [id, click] = std::pair(bindData.CategoryId, bindData.ClickAction);
        click(id);
    });
}

void NewCostumeBookSideSlot::SetData(const SideSlotData& data) {
    // Comes first, since SetBtnSprite takes its data from this copy.
    bindData = data;
    mainTextMesh->SetText(data.Text);
    background->SetSprite(data.IsFocus ? FocusedCard : PlainCard);
    progressRoot->SetActive(!data.IsMyListSlot);
    SetBtnSprite();
    const float share = ShareOf(data.possessed, data.total);
    // The cast rounds down, so a bar isn't full before everything is registered: 7 of 10 costumes
    // on a bar of 5 marks give 3.5, thus 3 full marks.
    const int full = static_cast<int>(share * MAX_PROGRESS_BAR_COUNT);
    for (int i = 0; i < std::ssize(progressBar); i++) progressBar[i]->SetSprite(i < full ? FullMark : EmptyMark);
}

void NewCostumeBookSideSlot::SetBtnSprite() {
    // Ordinary categories have a sprite named after their number. In the player's own list, the id
    // is a grade instead, which the switch below maps to a sprite.
    if (!bindData.IsMyListSlot) return btnSprite->SetSprite(std::to_string(bindData.CategoryId));
    switch (E_COSTUME_GRADE{static_cast<uint8_t>(bindData.CategoryId)}) {
    case E_COSTUME_GRADE::NORMAL: return btnSprite->SetSprite("normal");
    case E_COSTUME_GRADE::PREMIUM: return btnSprite->SetSprite("limit");
    case E_COSTUME_GRADE::LIMIT: return btnSprite->SetSprite("event");
    case E_COSTUME_GRADE::ALL: return btnSprite->SetSprite("all");
    }
}

// Sets.

static constexpr float PieceWidth = 50;

void NewCostumeBookSlot::NameFields(Fields& f) {
    f("mainTextMesh", mainTextMesh);
    f("equipSetBtn", equipSetBtn);
    f("costumeHolders", costumeHolders);
    f("alarmIcons", alarmIcons);
}

void NewCostumeBookSlot::OnWake() {
    equipSetBtn->OnClick.Add(this, [this] { bindData.OnClickEquipSet(bindData.set); });
}

void NewCostumeBookSlot::SetData(const SlotData& data) {
    bindData = data;
    mainTextMesh->SetText(data.set.name);
    for (size_t i = 0; i < costumeHolders.size(); i++) {
        // Slots are created on first use and kept for later sets. Slot i belongs to holder i, so
        // they must be appended in this order.
        if (costumeSlots.size() <= i) {
            costumeSlots.push_back(TakeCommonSlot());
            costumeSlots[i]->SetParent(costumeHolders[i]);
        }
        // A set of three pieces in a row with five holders fills the holders 0 to 2 and hides the
        // slots of 3 and 4.
        const bool isShown = i < data.set.pieces.size();
        costumeSlots[i]->SetActive(isShown);
        // Cleared before the check below, so that an unused holder doesn't keep the alarm of an
        // earlier set.
        alarmIcons[i]->SetActive(false);
        if (!isShown) continue;
        const auto& [item, possessed] = data.set.pieces[i];
        // The click handler captures the item pointer by value, as the piece it comes from belongs
        // to `data` and may be gone by then.
        costumeSlots[i]->Init(CommonSlot::Showable(std::make_shared<NewCostumeBookShowableSlot>(*item)),
                              [this, item = item](Ref<CommonSlot>) { bindData.OnClickItem(*item); });
        costumeSlots[i]->FitTo(PieceWidth);
        // Pieces whose look isn't registered stay visible under a mask.
        costumeSlots[i]->SetMask(!possessed);
        alarmIcons[i]->SetActive(
            CostumeBookService::IsListeningAlarmFromCostume(item->m_nItemAppear, item->m_eItemBaseType));
    }
}

ISlotShowableData::Icon<int> NewCostumeBookShowableSlot::GetIconStyle() const { return IconOf(item); }

// An item can lack a tier; its grade style is then an empty name.
std::string NewCostumeBookShowableSlot::GetGradeStyle() const { return item.Tier ? item.Tier->SpriteName : ""; }
