/*
 * Shows the sets of a costume book once the registered looks have loaded. SetScreen clears what an
 * earlier opening left and starts loading; InitUI then builds the pages and selects a tab. From
 * there a tab fills the side bar, a category in the side bar fills the list of sets, and a search
 * fills that list without a tab. Popups are kept as steps on a stack, and closing removes the top
 * one until the window itself goes. Until the pages exist, tabs, search and score details do
 * nothing.
 */
#include "features/costume/book/NewCostumeBookUI.h"

#include "features/costume/book/CostumeBookDetailPopupUI.h"
#include "features/costume/book/CostumePreviewUI.h"
#include "features/costume/book/NewCostumeBookRewardDetailPopup.h"
#include "features/detail/CommonDetail.h"
#include "features/looks/NewCostumeBookEquipPopup.h"
#include "game/Window.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "user/character/PlayerNames.h"

COMPONENT(NewCostumeBookUI);

using enum MainBtnType;

static constexpr int OwnListText = 263931, OtherListText = 263932, OwnLevelText = 263957, OtherLevelText = 263928,
                     CollectedText = 263929, ChooseText = 964115, NoMatchText = 964116, NoNameText = 964118;
/// The side bar of the tab MY: grades, and the texts for their names.
static constexpr std::pair<E_COSTUME_GRADE, int> MyLists[] = {{E_COSTUME_GRADE::ALL, 263927},
                                                              {E_COSTUME_GRADE::NORMAL, 263923},
                                                              {E_COSTUME_GRADE::PREMIUM, 263924},
                                                              {E_COSTUME_GRADE::LIMIT, 263925}};

void NewCostumeBookUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("tabs", tabs);
    f("searchBar", searchBar);
    f("searchBtn", searchBtn);
    f("clearBtn", clearBtn);
    f("rewardDetailBtn", rewardDetailBtn);
    f("levelText", levelText);
    f("scoreText", scoreText);
    f("titleText", titleText);
    f("collectPercentText", collectPercentText);
    f("hint", hint);
    f("mainBarBackground", mainBarBackground);
    f("scroll", scroll);
    f("sideScroll", sideScroll);
    f("equipPopup", equipPopup);
    f("rewardDetailPopup", rewardDetailPopup);
    f.Action("CloseProcess", &NewCostumeBookUI::CloseProcess);
}

// The helpers made here fill both lists, so this has to run before SetScreen, which already
// renders an empty side bar and page.
void NewCostumeBookUI::OnWake() {
    mainHelper = scroll->ToHelper<NewCostumeBookSlot, SlotData>();
    sideHelper = sideScroll->ToHelper<NewCostumeBookSideSlot, SideSlotData>();
    tabs->OnChange.Add(this, [this](auto&& group) {
        // The types start one above the index: index 0 gives the type with value 1, which is why
        // the casts elsewhere subtract 1. Index -1 means that no tab is selected, as during a
        // search, and is ignored.
        if (group->SelectedIndex() >= 0) OnClickMainBtn(MainBtnType{group->SelectedIndex() + 1});
    });
    searchBtn->OnClick.Add(this, &NewCostumeBookUI::OnClickSearchBtn);
    clearBtn->OnClick.Add(this, [this] { searchBar->SetText(""); });
    rewardDetailBtn->OnClick.Add(this, &NewCostumeBookUI::OnClickRewardDetailBtn);
    costumeBookService.OnChangeAlarm.Add(this, [this](auto&&...) { scroll->Repaint(); });
}

// Opening.

bool NewCostumeBookUI::IsOwn() const { return request.targetUID == OwnData().UID; }

void NewCostumeBookUI::SetScreen(const OpenRequest& data) {
    request = RequestAs<Window_NewCostumeBook>(data);
    steps = {UiStep::MAIN};
    // Without pages, tab and search clicks are ignored until the new looks arrive. The tab type
    // has to be NONE before RenderSideBar runs below, because another type would read a page from
    // the empty optional.
    pages.reset();
    currentBtnType = NONE;
    tabs->SetSelectedIndex(-1);
    searchBar->SetText("");
    for (const auto& text : {levelText, scoreText}) text->SetText("");
    RenderSideBar();

    equipPopup->Object().SetActive(true); // the popup must be active while its figure is created
    equipPopup->Init(OwnData(), [this] { CloseProcess(); });
    equipPopup->Object().SetActive(false);
    rewardDetailPopup->Object().SetActive(false);

    // Another account's book hides the reward details and the first three tabs and opens on MY,
    // which also gets its own caption.
    rewardDetailBtn->Object().SetActive(IsOwn());
    for (const int grade : {0, 1, 2}) tabs->ToggleBtns()[grade]->Object().SetActive(IsOwn());
    tabs->SetText(static_cast<int>(MY) - 1, IsOwn() ? OwnListText : OtherListText);
    if (IsOwn()) CoroutineManager::Instance()->AddCoroutine(this, RequestCostumeBookList());
    else RequestOtherCostumeBookList();
}

Routine NewCostumeBookUI::RequestCostumeBookList() {
    const auto account = AccountDataManager::Instance();
    const auto looks = account->GetRegisteredCostumeList();
    co_yield looks;
    if (looks.IsSuccess()) InitUI(looks.Response(), account->GetBeautyScore(), account->GetBeautyScoreLevel());
    else Close();
}

void NewCostumeBookUI::RequestOtherCostumeBookList() {
    costumeBookService.RequestAnotherBookList(request.targetUID, [this](const RequestGuard::Answer& answer) {
        if (!answer) return Close();
        const RecordReader read("another's costume book", *answer.reply);
        CostumeBookPages::Looks looks;
        for (const Record& record : read.Objects("1")) {
            // A look is stored under its appearance id and item type together; if two records
            // share that key, the later one replaces the earlier.
            const CostumeData look = CostumeData::Read(*record);
            looks[CostumeBookService::AppearKey(look.appearId, look.itemType)] = look;
        }
        const int score = read.Get<int>("2");
        InitUI(std::move(looks), score, CostumeBookService::CalculateBeautyLevel(score));
    });
}

void NewCostumeBookUI::InitUI(CostumeBookPages::Looks registered, int score, int level) {
    // The pages have to exist before the tab is selected below: OnClickMainBtn returns at once
    // without them, and the side bar would stay empty.
    pages.emplace(std::move(registered));
    scoreText->SetText(Format("[DB3FDB3F][F38]{0:n0}[/f][/c]", score));
    const std::string name = PlayerNames::Shown(request.targetName, request.targetCID);
    levelText->SetText(FilledText(IsOwn() ? OwnLevelText : OtherLevelText,
                                  {{"{user_name}", name}, {"{level}", std::to_string(level)}}));
    tabs->SetSelectedIndex(static_cast<int>(IsOwn() ? NORMAL : MY) - 1);
}

// Tabs, categories and sets.

void NewCostumeBookUI::OnClickMainBtn(MainBtnType tab) {
    // Choosing the current tab again would rebuild the side bar and lose the chosen category. A
    // search sets the type to NONE, so the earlier tab can be chosen afterwards.
    if (!pages || tab == currentBtnType) return;
    currentBtnType = tab;
    RenderSideBar();
}

/// Selects no category, so no sets are shown yet.
void NewCostumeBookUI::RenderSideBar() {
    sideSlots.clear();
    // This reads a page through the optional, so the pages have to be set. A type other than NONE
    // guarantees that, as OnClickMainBtn checks the pages before setting one.
    const auto add = [this](int id, int name) {
        const RenderInfo& info = pages->Page(currentBtnType, id);
        sideSlots.push_back({id, cText::GetText(name), false, currentBtnType == MY, info.possesCnt, info.maxCnt,
                             [this](int categoryId) { OnClickSideBtn(categoryId); }});
    };
    if (currentBtnType == MY)
        for (const auto& [grade, name] : MyLists) add(static_cast<int>(grade), name);
    else if (currentBtnType != NONE)
        // the id of a category is also the text id of its name
        for (const int category : pages->Categories(currentBtnType)) add(category, category);
    sideHelper->SetData(sideSlots, true);
    RenderPage({});
    hint->SetText(cText::GetText(ChooseText));
}

void NewCostumeBookUI::OnClickSideBtn(int categoryId) {
    // RenderPage clears the title and hides the collected count, so both are set after it.
    RenderPage(pages->Page(currentBtnType, categoryId));
    for (SideSlotData& slot : sideSlots) {
        slot.IsFocus = slot.CategoryId == categoryId;
        if (slot.IsFocus) titleText->SetText(slot.Text);
    }
    sideHelper->SetData(sideSlots, false);
    // The collected count stays hidden on MY and in another account's book. With 12 of 40 costumes
    // owned, the text gets 12 and 40.
    if (!IsOwn() || currentBtnType == MY) return;
    const RenderInfo& info = pages->Page(currentBtnType, categoryId);
    collectPercentText->Object().SetActive(true);
    collectPercentText->SetText(FilledText(CollectedText, {{"{count}", Format("{0:n0}", info.possesCnt)},
                                                           {"{max_count}", Format("{0:n0}", info.maxCnt)}}));
}

void NewCostumeBookUI::RenderPage(const RenderInfo& info) {
    // Each slot gets its own copy of the set, so the page passed in may be temporary, like the
    // empty one from RenderSideBar.
    std::vector<SlotData> slots;
    for (const SetSlotInfo& set : info.setInfo)
        slots.push_back({set, [this](const ItemGameData& item) { OnClickItem(item); },
                         [this](const SetSlotInfo& outfit) { OnClickEquipSet(outfit); }});
    titleText->SetText("");
    collectPercentText->Object().SetActive(false);
    // Checked before the slots are moved into the list, as the vector's contents can't be relied
    // on afterwards.
    mainBarBackground->SetActive(!slots.empty());
    mainHelper->SetData(std::move(slots), true);
}

void NewCostumeBookUI::OnClickSearchBtn() {
    if (!pages) return;
    // With NONE the side bar comes out empty. RenderSideBar also renders an empty page and sets
    // its own hint, so the found sets and the search hint have to follow it.
    currentBtnType = NONE;
    tabs->SetSelectedIndex(-1);
    RenderSideBar();
    RenderPage(pages->Search(searchBar->Text()));
    hint->SetText(cText::GetText(searchBar->Text().empty() ? NoNameText : NoMatchText));
}

// Details of a set.

void NewCostumeBookUI::OnClickItem(const ItemGameData& item) {
    const CostumeData* look = pages->Registered(item);
    if (IsOwn()) return CostumeBookDetailPopupUI::Open(item, look != nullptr);
    CostumePreviewUI::ViewSetting preview;
    preview.ViewType = CostumePreviewUI::PreviewType::Other;
    preview.EquipItem = &item;
    CommonDetail::Instance()->Show(&item, {}, {}, preview);
}

void NewCostumeBookUI::OnClickEquipSet(const SetSlotInfo& set) {
    OpenUI(UiStep::EQUIP_SET);
    std::vector<const ItemGameData*> outfit;
    for (const auto& piece : set.pieces) outfit.push_back(piece.item);
    equipPopup->Show(outfit, set.name);
}

void NewCostumeBookUI::OnClickRewardDetailBtn() {
    if (!IsOwn() || !pages) return;
    OpenUI(UiStep::SCORE_DETAIL);
    rewardDetailPopup->Init([this] { CloseProcess(); });
}

// Steps.

void NewCostumeBookUI::OpenUI(UiStep step) {
    steps.push_back(step);
    if (step == UiStep::EQUIP_SET) equipPopup->Object().SetActive(true);
    if (step == UiStep::SCORE_DETAIL) rewardDetailPopup->Object().SetActive(true);
}

void NewCostumeBookUI::CloseProcess() {
    if (steps.empty()) return; // the window is already closing
    // With MAIN and EQUIP_SET on the stack, the first call hides the popup and the second closes
    // the window. The stack is then empty, so a further call does nothing.
    const UiStep top = steps.back();
    steps.pop_back();
    if (top == UiStep::EQUIP_SET) equipPopup->Object().SetActive(false);
    if (top == UiStep::SCORE_DETAIL) rewardDetailPopup->Object().SetActive(false);
    if (top == UiStep::MAIN) Close();
}

void NewCostumeBookUI::Close() {
    // The item details opened by OnClickItem are a separate shared view and have to be hidden
    // along with the window.
    CommonDetail::Instance()->Hide();
    OrvaneUIWindow::Close();
}

bool NewCostumeBookUI::OnClickBackBtn() {
    CloseProcess();
    CommonDetail::Instance()->Hide();
    return false; // the window stays on the back key's stack until it closes
}
