/*
 * Leads the player through changing an item's options or sockets, driven by a table row for the
 * kind of changer. SetScreen picks the row and lists suitable items, OnClickSlot opens the view
 * for everything or for single rows, and Ask confirms and uses the changer. The outcome comes back
 * through the item's OnOptionChange event, which ChangerConsumer raises after a success and which
 * leads to ShowResult.
 */
#include "features/items/improve/changers/OptionChangerUI.h"

#include "features/items/improve/CommonResultPopup.h"
#include "features/items/improve/ItemPickList.h"
#include "features/items/improve/puzzle/Sockets.h"
#include "game/Window.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/badges/Notices.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"
#include "user/slots/lists/SlotListUI.h"

COMPONENT(OptionChangerComponent);
COMPONENT(OptionChangerUI);

static constexpr int LimitedText = 264231;

/// The four kinds of option changers. The texts have placeholders for the item's name, and the option's name and value.
struct OptionChangerUI::Kind {
    const ItemType* type;
    // `ofSockets` chooses between sockets and options, `all` between ShowAll and ShowRows.
    bool ofSockets, all;
    int title, info, question, warning, done; // done: 0 for options, which show their result instead
    const char* rowSprite;
};

const OptionChangerUI::Kind& OptionChangerUI::KindOf(const UserItemData& optionChanger) {
    // The title is 0 where `all` is false, because ShowRows doesn't read it. The table is static,
    // so the pointer that SetScreen keeps stays valid.
    static const Kind kinds[] = {
        {ItemType::CHANGE_OPTION_ITEM, false, true, 262625, 262619, 262621, 262622, 0, ""},
        {ItemType::CHANGE_SPECIFIC_OPTION, false, false, 0, 262620, 262623, 262624, 0, "c_icon_100"},
        {ItemType::PUZZLE_TOTAL_INIT, true, true, 269635, 269636, 269637, 262622, 269641, ""},
        {ItemType::PUZZLE_OPTION_INIT, true, false, 0, 269644, 269645, 262624, 269647, "c_btn_20"},
    };
    const auto found = std::ranges::find(kinds, optionChanger.m_Data->m_eItemType(), &Kind::type);
    // An item of another type ends here with an exception, before SetScreen has touched the views.
    if (found == std::end(kinds)) throw ArgumentError("It changes no options", "optionChanger");
    return *found;
}

GamePopup_OptionChangerUI::GamePopup_OptionChangerUI(std::shared_ptr<UserItemData> optionChanger)
    : ScreenRequest(UIScreen::GAME_POPUP_OPTIONCHANGER), optionChanger(std::move(optionChanger)) {}

void OptionChangerComponent::NameFields(Fields& f) {
    f("textOption", textOption);
    f("btnChanger", btnChanger);
}

void OptionChangerUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("Title", title);
    f("listUI", listUI);
    f("randomView", randomView);
    f("selectView", selectView);
    f("mainText", mainText);
    f("textInfo", textInfo);
    f("textOption", textOption);
    f("textMain", textMain);
    f("btnYes", btnYes);
    f("rows", rows);
}

static std::string Red(const std::string& text) { return "[F00FF00F]" + text + "[/c]"; }

/// The texts use two different kinds of placeholders.
static std::string Fill(int text, const std::string& item, const std::string& option = {},
                        const std::string& value = {}) {
    // The named placeholders are filled first, then Format fills {0} with the item and {1} with
    // the option. The value has only a named placeholder.
    return Format(FilledText(text, {{ReplacingValueType::ITEM_NAME, item},
                                    {ReplacingValueType::OPTION_NAME, option},
                                    {ReplacingValueType::VALUE, value}}),
                  item, option);
}

void OptionChangerUI::SetScreen(const OpenRequest& data) {
    optionChanger = RequestAs<GamePopup_OptionChangerUI>(data).optionChanger;
    kind = &KindOf(*optionChanger);
    title->SetText(optionChanger->m_Data->m_strName);
    randomView->SetActive(false);
    selectView->SetActive(false);
    listUI->Object().SetActive(true);
    listUI->SetActiveCloseButton(false); // the popup has its own close button
    const auto fits = [this](const UserItemData& item) {
        // For socket changers, an item qualifies while it has a puzzle group, which the consumers
        // set to 0 once its sockets are empty.
        return kind->ofSockets ? item.m_PuzzleGroupId() != 0 : item.HasChangableOption() && item.IsEquipable();
    };
    ShowItemsToPick(*listUI, fits, [this](const Item& item) { OnClickSlot(item); });
}

void OptionChangerUI::OnClickSlot(const Item& item) {
    selectedItem = item;
    // The copy is taken before anything changes, because ShowResult needs the old state beside the
    // new one.
    baseItem = item->Clone();
    // Removing the handler first keeps a single one if the same item is picked again, so that one
    // change shows one result.
    item->OnOptionChange.RemoveOwner(this);
    item->OnOptionChange.Add(this, [this] { ShowResult(); });
    listUI->Object().SetActive(false);
    (kind->all ? randomView : selectView)->SetActive(true);
    kind->all ? ShowAll() : ShowRows();
}

void OptionChangerUI::ShowAll() {
    const std::string& name = selectedItem->m_Data->m_strName;
    std::string lines = kind->ofSockets ? "" : selectedItem->GetOptionString();
    // For options the condition ends the loop at once, since GetOptionString has already supplied
    // the text. Sockets with levels 2, 0 and 1 give two lines with one line break between them.
    for (int i = 0; kind->ofSockets && i < std::ssize(selectedItem->PuzzleEnchantInfos); ++i)
        if (selectedItem->PuzzleEnchantInfos[i].Level > 0)
            lines += (lines.empty() ? "" : "\n") + SocketOption(*selectedItem, i).Line();
    mainText->SetText(cText::GetText(kind->title));
    textInfo->SetText(kind->ofSockets ? Red(Fill(kind->info, name)) : Fill(kind->info, name));
    textOption->SetText(lines);
    // The index 0 is only a filler: Ask looks up no option when everything changes, and the
    // matching consumers send no choice.
    btnYes->Init(this, [this] { Ask(0); });
}

void OptionChangerUI::ShowRows() {
    const std::string& name = selectedItem->m_Data->m_strName;
    textMain->SetText(kind->ofSockets ? Red(Fill(kind->info, name)) : Fill(kind->info, name));
    // Row i stands for socket or option i, so the index can go on to Ask unchanged. Empty places
    // are hidden, not closed up: with levels 2, 0 and 1, rows 0 and 2 are shown.
    for (int i = 0; i < std::ssize(rows); ++i) {
        const bool isSocket =
            i < std::ssize(selectedItem->PuzzleEnchantInfos) && selectedItem->PuzzleEnchantInfos[i].Level > 0;
        // The option list is read for each row, so it needs at least as many entries as there are
        // rows.
        const bool isShown = kind->ofSockets ? isSocket : selectedItem->m_BasicOptionDataList[i].IsValidOption();
        rows[i]->Object().SetActive(isShown);
        if (!isShown) continue;
        rows[i]->textOption->SetText(kind->ofSockets ? SocketOption(*selectedItem, i).Line()
                                                     : selectedItem->GetSpecificOptionString(i));
        rows[i]->btnChanger->SetBackground(kind->rowSprite);
        rows[i]->btnChanger->Init(this, [this, i] { Ask(i); });
    }
}

void OptionChangerUI::Ask(int index) {
    std::string option, value;
    if (!kind->all && kind->ofSockets) {
        const SocketOption socket(*selectedItem, index);
        option = socket.name;
        value = socket.value;
    } else if (!kind->all) {
        const OptionGameData* data = selectedItem->m_BasicOptionDataList[index].option;
        // A single option with a time limit is refused with a message, before the stored choice
        // changes. An option without data passes.
        if (data && data->timeLimitType != TimeLimit::None) return TellInField(LimitedText);
        option = selectedItem->GetSpecificOptionString(index);
    }
    // Stored before the question, because the answer comes later. The name is kept as text, since
    // an emptied socket can no longer supply it to ShowResult.
    chosen = index;
    chosenOption = option;
    const std::string question = Fill(kind->question, selectedItem->m_Data->m_strName, option, value);
    // Keep the choice visible, so that the player can continue from here after either answer.
    OrvaneUIManager::YesNoPopup(question + "\n\n" + Red(cText::GetText(kind->warning)),
                                Bound(this, [this] { optionChanger->ItemConsumer->Use(selectedItem, chosen); }));
}

// Reached only after a success, so a refused request leaves the popup open with the choice still
// visible.
void OptionChangerUI::ShowResult() {
    if (kind->done) TellInField(Fill(kind->done, selectedItem->m_Data->m_strName, chosenOption));
    else
        OrvaneUIManager::OpenUIControl(
            UIControlType::GAME_POPUP_COMMONRESULT,
            std::make_shared<Game_Popup_CommonResult>(E_COMMON_RESULT_TYPE::Item_OptionChange, CommonSlotData(baseItem),
                                                      CommonSlotData(selectedItem), true));
    Close();
}

void OptionChangerUI::OnDestroy() {
    // The item can outlive this popup and its handler captures `this`, so the handler has to go.
    // selectedItem is null if nothing was picked.
    if (selectedItem) selectedItem->OnOptionChange.RemoveOwner(this);
    OrvaneUIPopup::OnDestroy();
}
