/*
 * Shows one look of the costume book: a slot with its item, a row for each grade and the total of
 * the points. Open packs its arguments into a Request, and SetScreen reads them back. The player's
 * own registered look is fetched through RequestDetail, while other looks are built from the
 * catalogue at once. Both paths end in ShowLook, which fills the window and remembers the item for
 * ShowPlaces.
 */
#include "features/costume/book/CostumeBookDetailPopupUI.h"

#include "features/costume/book/NewCostumeBookSlots.h"
#include "features/looks/CostumeDyes.h"
#include "features/travel/PlaceDetailPopup.h"
#include "game/Window.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(CostumeBookDetailPopupUI);
COMPONENT(CostumeBookGradeCountTemplate);

static constexpr int FailedText = 964117;

namespace {
struct Request : UICreateData {
    Request(const ItemGameData& item, bool isRegistered, bool isMine)
        : item(item), isRegistered(isRegistered), isMine(isMine) {}
    // A reference, not a copy: the item must outlive the request.
    const ItemGameData& item;
    bool isRegistered, isMine;
};
} // namespace

void CostumeBookDetailPopupUI::Open(const ItemGameData& item, bool isRegistered, bool isMine) {
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_COSTUME_BOOK_DETAIL,
                                   std::make_shared<Request>(item, isRegistered, isMine));
}

void CostumeBookDetailPopupUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("contentsRoot", contentsRoot);
    f("slotRoot", slotRoot);
    f("rootOnUnregistered", rootOnUnregistered);
    f("dyeingStatePanel", dyeingStatePanel);
    f("gradeTemplate", gradeTemplate);
    f("gradeScroll", gradeScroll);
    f("leftButton", leftButton);
    f("costumeNameText", costumeNameText);
    f("costumePointText", costumePointText);
    f("dyeColorSprite", dyeColorSprite);
}

void CostumeBookDetailPopupUI::OnWake() { leftButton->OnClick.Add(this, &CostumeBookDetailPopupUI::ShowPlaces); }

void CostumeBookDetailPopupUI::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<Request>(data);
    isRegistered = request.isRegistered;
    dyeingStatePanel->SetActive(isRegistered && request.isMine);
    rootOnUnregistered->SetActive(!isRegistered);
    // Hidden until ShowLook has something to show, so the window doesn't display unfilled contents
    // while the answer is on its way.
    contentsRoot->SetActive(false);
    // Only this case has counts and points to ask for. The others list every item of the look with
    // zeros.
    if (isRegistered && request.isMine) return RequestDetail(request.item);
    std::vector<CostumeGradeInfo> rows;
    const auto items = CostumeCatalogue().GetItemByAppearId(request.item.m_nItemAppear, request.item.m_eItemBaseType);
    for (const ItemGameData* item : items) rows.push_back({item, 0, 0});
    ShowLook(items, std::move(rows));
}

void CostumeBookDetailPopupUI::RequestDetail(const ItemGameData& item) {
    bookService.RequestBookDetailWithCount(
        item.m_nItemAppear, item.m_nItemType, [this](const RequestGuard::Answer& answer) {
            if (!answer) {
                // The contents are still hidden here, so the window is closed once the message is
                // confirmed.
                OrvaneUIManager::YesPopup(FailedText, Bound(this, [this] { Close(); }));
                return;
            }
            const RecordReader read("a look of the costume book", *answer.reply);
            const RecordReader look("a look of the costume book", *answer.reply->GetGSObject("1"));
            std::vector<CostumeGradeInfo> rows;
            const CostumeCatalogue catalogue;
            // An id that the catalogue doesn't know is skipped, so it gets no row and its points
            // are missing from the total.
            for (const Record& entry : read.Objects("2"))
                if (const ItemGameData* each = catalogue.GetItemById(entry->GetInt("1")))
                    rows.push_back({each, entry->GetInt("2"), entry->GetInt("3")});
            dyeColorSprite->SetColor(SwatchOf(look.Get<int16_t>("6")));
            // The look comes from the reply, not from the requested item. The rows hold only what
            // the reply listed, while this list has all items of the look.
            ShowLook(catalogue.GetItemByAppearId(look.Get<int16_t>("3"), ItemBaseType{look.Get<uint8_t>("2")}),
                     std::move(rows));
        });
}

void CostumeBookDetailPopupUI::ShowLook(const CostumeCatalogue::Items& ofLook, std::vector<CostumeGradeInfo> rows) {
    // Copied because the sort below must not reorder the caller's list.
    auto items = ofLook;
    std::ranges::stable_sort(items, {}, &ItemGameData::m_nItemGrade);
    // Without items the contents stay hidden and shownItem is left as it was.
    if (items.empty()) return;
    // The middle grade stands for the look; with an even number it is the upper of the two. Five
    // items give index 2, and so do four.
    shownItem = items[items.size() / 2];
    contentsRoot->SetActive(true);
    SlotIn(slot, slotRoot).Init(CommonSlot::Showable(std::make_shared<NewCostumeBookShowableSlot>(*shownItem)));
    slot->SetMask(!isRegistered);
    costumeNameText->SetText(shownItem->m_strName);

    // By grade, lowest first; rows of the same grade keep the order they came in.
    std::ranges::stable_sort(rows, {}, [](const CostumeGradeInfo& row) { return row.Item->m_nItemGrade; });
    int score = 0;
    for (const CostumeGradeInfo& row : rows) {
        AddRow(row);
        score += row.Score;
    }
    costumePointText->SetText(Format("{0:n0}", score));
}

void CostumeBookDetailPopupUI::AddRow(const CostumeGradeInfo& row) {
    const auto object = Instantiate(gradeTemplate, gradeScroll);
    object->SetLayerOfTree(Object().layer);
    object->Get<CostumeBookGradeCountTemplate>()->Init(*row.Item, row.Count);
}

void CostumeBookDetailPopupUI::ShowPlaces() {
    // shownItem is set by ShowLook, so a click before the answer arrives does nothing.
    if (shownItem) OrvaneUIManager::OpenUIControl(std::make_shared<Window_Place_Detail>(shownItem));
}

// A row.

void CostumeBookGradeCountTemplate::NameFields(Fields& f) {
    f("gradeText", gradeText);
    f("countText", countText);
}

void CostumeBookGradeCountTemplate::Init(const ItemGameData& item, int count) {
    constexpr int GradeText = 269827, noneText = 269828, anyText = 269829, someText = 269830, fullText = 269831,
                  noLimit = -1;
    const int most = item.BookMaxRegCount;
    // With a limit of 5, a count of 3 takes someText and 5 takes fullText. Without a limit, 0
    // takes noneText and anything from 1 up anyText.
    const int text = most == noLimit ? (count < 1 ? noneText : anyText) : (count < most ? someText : fullText);
    gradeText->SetText(FilledText(GradeText, {{"{level}", std::to_string(item.m_nItemGrade)}}));
    // A negative count is shown as 0. For an item without a limit {max_count} becomes -1, so only
    // the texts for limited items can make use of it.
    countText->SetText(
        FilledText(text, {{"{count}", std::to_string(std::max(count, 0))}, {"{max_count}", std::to_string(most)}}));
}
