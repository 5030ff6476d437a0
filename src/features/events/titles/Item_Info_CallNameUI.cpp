#include "features/events/titles/Item_Info_CallNameUI.h"

#include "features/events/titles/CallNameSlotTemplate.h"
#include "features/events/titles/TitleChecks.h"
#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "ground/data/tables/items/OptionDataManager.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/tables/quests/TitleDataManager.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/text/styles/CommonButtonStyle.h"
#include "user/character/OwnData.h"

COMPONENT(Item_Info_CallNameUI);

static constexpr int NotEarnedText = 260100, WornText = 261529, TakenOffText = 261530, TitlesInATab = 100;

Game_Popup_CallName::Game_Popup_CallName() : ScreenRequest(UIScreen::GAME_POPUP_CALLNAME) {}

void Item_Info_CallNameUI::NameFields(Fields& f) {
    OrvaneUIBase::NameFields(f);
    f("viewObject", viewObject);
    f("viewTypeToggleGroup", viewTypeToggleGroup);
    list.NameFields(f, "scrollableArea");
    f("currCallNameTMesh", currCallNameTMesh);
    f("currCallNameOption", currCallNameOption);
    f("currCallNameHowtoGet", currCallNameHowtoGet);
    f("applyBtn", applyBtn);
    f("useSprite", useSprite);
    f("gainSprite", gainSprite);
    f("noGainSprite", noGainSprite);
}

void Item_Info_CallNameUI::Init(const OpenRequest& createData, bool bInitLocalPos) {
    isInit = false;
    OrvaneUIBase::Init(createData, bInitLocalPos);
    applyBtn->Init(this, &Item_Info_CallNameUI::OnClickApplyButton);
    viewTypeToggleGroup->OnChange.RemoveOwner(this);
    viewTypeToggleGroup->OnChange.Add(this, [this](auto) { OnChangeViewType(); });
    OwnData().achievedTitleInfo.reset(); // reload, since the server may have granted a title in the meantime
    OwnData().GetAchievedTitleInfo(Bound(this, [this](const UserCharacterData::TitleBits& earned) {
        if (!earned) return;
        SetCurTabType();
        isInit = true;
        if (std::exchange(isShowAwaited, false)) ShowUI();
    }));
}

void Item_Info_CallNameUI::ShowUI() {
    if (!isInit) {
        isShowAwaited = true;
        return;
    }
    OrvaneUIBase::ShowUI();
    GenerateSlotList();
}

void Item_Info_CallNameUI::CloseProcess() {
    applyBtn->OnDestory();
    viewTypeToggleGroup->OnChange.RemoveOwner(this);
}

// List.

void Item_Info_CallNameUI::SetCurTabType() {
    const TitleData* worn = TitleDataManager::Instance()->GetTitleDataByID(OwnData().CallNameID());
    currTapType = worn ? worn->title_id / TitlesInATab : 0;
    viewTypeToggleGroup->SetSelectedIndex(currTapType);
}

void Item_Info_CallNameUI::OnChangeViewType() {
    const int tab = viewTypeToggleGroup->SelectedIndex();
    if (std::exchange(currTapType, tab) != tab) ShowUI();
}

void Item_Info_CallNameUI::GenerateSlotList() {
    Ref<CallNameSlotTemplate> worn;
    list.Fill(TitleDataManager::Instance()->GetTitleDataListById(currTapType), [&](CallNameSlotTemplate& row,
                                                                                   const TitleData* title) {
        row.Init(*title, Bound(this, [this](Ref<CallNameSlotTemplate> touched) { OnClickCallNameSlot(touched); }));
        if (CheckCurrUseCallName(*title)) worn = &row;
    });
    const auto place = std::ranges::find(list.rows, worn) - list.rows.begin();
    list.scrollArea->contentContainer->Get<Arrangement>()->Arrange();
    list.scrollArea->SetScrollPercentWithoutEvent(
        worn && place ? static_cast<float>(place) / static_cast<float>(list.rows.size() - 1) : 0);
    OnClickCallNameSlot(worn);
}

void Item_Info_CallNameUI::OnClickCallNameSlot(Ref<CallNameSlotTemplate> slot) {
    if (currCallNameSlot) currCallNameSlot->SetSelect(false);
    currCallNameSlot = slot || list.rows.empty() ? slot : list.rows.front();
    if (!currCallNameSlot) return;
    const TitleData& title = currCallNameSlot->CallNameData();
    currCallNameTMesh->SetText(GetCallNameTitle(title));
    currCallNameOption->SetText(GetCallNameOption(title, true));
    currCallNameHowtoGet->SetText(cText::GetText(title.title_desc_id));
    SetStateObject(title);
    currCallNameSlot->SetSelect(true);
}

std::string Item_Info_CallNameUI::GetCallNameTitle(const TitleData& title) {
    return cText::GetText(title.title_name_id);
}

std::string Item_Info_CallNameUI::GetCallNameOption(const TitleData& title, bool isLineFeed) {
    std::string options;
    for (const int id : {title.title_option_type1, title.title_option_type2, title.title_option_type3}) {
        const OptionGameData* option = id == 0 ? nullptr : OptionDataManager::Instance()->GetOptionData(id);
        if (!option) continue;
        if (!options.empty()) options += isLineFeed ? "\n" : ", ";
        options += option->GetOptionString(false);
    }
    return options;
}

// Using a title.

void Item_Info_CallNameUI::SetStateObject(const TitleData& title) {
    for (const auto& badge : {useSprite, gainSprite, noGainSprite}) badge->SetActive(false);
    const auto show = [this, &title](bool has) {
        const bool worn = CheckCurrUseCallName(title);
        (!has ? noGainSprite : worn ? useSprite : gainSprite)->SetActive(true);
        applyBtn->SetStyle(has ? E_COMMON_BUTTON_STYLE::COMMON_YES : E_COMMON_BUTTON_STYLE::COMMON_NO);
        applyBtn->SetText(!has ? NotEarnedText : worn ? ButtonTexts::TakeOff : ButtonTexts::Wear);
        applyBtn->SetBlock(!has);
    };
    CheckAvailable(title, Bound(this, show));
}

void Item_Info_CallNameUI::OnClickApplyButton() {
    if (!currCallNameSlot) return;
    const TitleData& title = currCallNameSlot->CallNameData();
    const auto change = [this, &title](bool has) {
        if (has) SendRegistCallNameReq(CheckCurrUseCallName(title) ? nullptr : &title);
    };
    CheckAvailable(title, Bound(this, change));
}

void Item_Info_CallNameUI::SendRegistCallNameReq(const TitleData* title) {
    const int id = title ? title->title_id : 0;
    const auto wear = [id, character = FindOwnData()](const Record&) {
        character->SetCallNameID(id);
        CharacterManager::Instance()->UpdatePrefixNameStat();
    };
    const auto show = [this, id](const RequestGuard::Answer& answer) {
        if (!answer) return;
        OrvaneUIManager::YesPopup(id ? WornText : TakenOffText);
        ShowUI();
    };
    if (guard.Ask(Protocol::REQUEST_CHANGE_TITLE, Keys({{"1", static_cast<int16_t>(id)}}), wear, show))
        SoundManager::Instance()->PlayUISE(id ? E_SOUND_PLAY_CONDITION::UI_ITEM_EQUIP
                                              : E_SOUND_PLAY_CONDITION::UI_ITEM_UNEQUIP);
}
