#include "features/items/use/choice/SelectableListUI.h"

#include "engine/Fields.h"
#include "features/detail/CommonDetail.h"
#include "features/items/bag/Item_InventoryUI.h"
#include "features/items/bag/options/OptionDetailPopup.h"
#include "features/looks/FittingModel.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CheckBox.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/house/FurnitureInvenData.h"
#include "user/items/CanWear.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(SelectableListUI);

using enum E_GIFT_TYPE;

SelectableListData::SelectableListData(std::shared_ptr<UserItemData> ticket, std::vector<GiftData> choices)
    : ticket(std::move(ticket)), choices(std::move(choices)) {}

void SelectableListData::RequestChoiceList(const std::shared_ptr<UserItemData>& ticket) {
    const auto bag = As<ItemUI>(OrvaneUIManager::FindTopUIControlByUIView(UIControlType::WINDOW_ITEM));
    if (bag) bag->InventoryUI()->TurnOnDetailView(false); // this window has its own details
    const auto come = [ticket](const RequestGuard::Answer& answer) {
        if (!answer) return;
        std::vector<GiftData> choices;
        for (const Record& choice : RecordReader("a ticket's choices", *answer.reply).Objects("1"))
            choices.emplace_back(choice->GetByte("1"), choice->GetInt("2"), 1);
        std::ranges::stable_sort(choices, {}, &GiftData::gift_type);
        OrvaneUIManager::OpenUIControl(UIControlType::SELECTABLE_LIST_POPUP,
                                       std::make_shared<SelectableListData>(ticket, std::move(choices)));
    };
    static PerRun<RequestGuard> guard;
    guard->Ask(Protocol::REQUEST_TICKET_CHOICE_LIST, Keys({{"1", ticket->m_nItemId()}}), {}, come);
}

void SelectableListUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("scrollArea", scrollArea);
    f("filter", filter);
    f("titleText", titleText);
    f("noticeGO", noticeGO);
    f("commonDetailPos", commonDetailPos);
    f("equipUI", equipUI);
    f("costumeName", costumeName);
    f("typeText", typeText);
    f("genderText", genderText);
    f("dyeText", dyeText);
    f("costumeBookText", costumeBookText);
    f("descText", descText);
    f("selectBtn", selectBtn);
    f("optionBtn", optionBtn);
    f("figure", figure);
    f("modelHeight", modelHeight);
}

void SelectableListUI::OnWake() {
    filter->OnCheckChange.Add(this, [this](bool) { RePaint(); });
    selectBtn->OnClick.Add(this, &SelectableListUI::SendRequest);
    optionBtn->OnClick.Add(this, &SelectableListUI::ShowOptions);
}

void SelectableListUI::SetScreen(const OpenRequest& data) {
    request = std::dynamic_pointer_cast<SelectableListData>(data);
    if (!request) throw ArgumentError("this window wants a SelectableListData", "data");
    titleText->SetText(request->ticket->GetName());
    RePaint();
}

void SelectableListUI::Close() {
    HideDetails();
    OrvaneUIWindow::Close();
}

void SelectableListUI::OnDestroy() {
    ReleaseSlots(slotList);
    OrvaneUIWindow::OnDestroy();
}

// Choices.

/// Whether the hero could equip the reward; also true for rewards that aren't equipment.
static bool CanWearChoice(const GiftData& choice) {
    const ItemGameData* item = choice.Kind() == ITEM ? ItemDataManager::Instance()->GetItemData(choice.gift) : nullptr;
    if (!item) return true;
    const UserItemData asOwned(item);
    if (!asOwned.IsCostume() && !asOwned.IsEquipment()) return true;
    const auto& own = OwnData();
    return CommonUtil::CanEquip_CheckJob(item->m_eJobBaseType) && own.Level() >= asOwned.m_nEquipableLevel() &&
           (item->m_nItemGender == 0 || item->m_nItemGender == static_cast<int>(own.Gender)) &&
           CommonUtil::CheckAndNotice_CostumeWeaponCondition(*item, false, false, false);
}

void SelectableListUI::RePaint() {
    if (!request) return; // called while the filter is being initialised
    HideDetails();
    shown = request->choices;
    if (filter->IsChecked()) std::erase_if(shown, [](const GiftData& each) { return !CanWearChoice(each); });
    RefillSlotGrid(*scrollArea, slotList, static_cast<int>(shown.size()), {}, [this](int index) {
        const auto slot = TakeCommonSlot();
        slot->Init(std::optional(shown[index]), Bound(this, [this, index](Ref<CommonSlot>) { SelectSlot(index); }));
        return slot;
    });
}

void SelectableListUI::SelectSlot(int index) {
    const bool isSame = selected == index;
    HideDetails();
    if (isSame) return;
    selected = index;
    slotList.at(index)->SetSelect(true);
    noticeGO->SetActive(false);
    ShowDetail(shown.at(index));
}

void SelectableListUI::HideDetails() {
    if (selected && *selected < std::ssize(slotList)) slotList[*selected]->SetSelect(false);
    selected.reset();
    CommonDetail::Instance()->Hide();
    equipUI->SetActive(false);
    noticeGO->SetActive(true);
}

void SelectableListUI::ShowDetail(const GiftData& choice) {
    const auto item = choice.Kind() == ITEM ? ItemDataManager::Instance()->GetItemData(choice.gift) : nullptr;
    const auto pet = choice.Kind() == PET ? PetDataManager::Instance()->GetPetDataByID(choice.gift) : nullptr;
    const auto owned = item ? std::make_shared<UserItemData>(item) : nullptr;
    if (owned && owned->IsCostume()) return ShowCostume(*item);
    CommonDetailViewSetting setting;
    setting.SetPosition(commonDetailPos->Position());
    setting.hasCloseButton = false;
    setting.AddButton(true, setting.Text, true, cText::GetText(ButtonTexts::Choose));
    const auto heard = Bound(this, [this](const CommonDetailEvent& event) {
        if (event.eventType == CommonDetailEvent::Close) HideDetails();
        if (event.eventType == CommonDetailEvent::UserCustom) SendRequest();
    });
    const auto panel = CommonDetail::Instance();
    if (owned) panel->Show(owned, setting, heard);
    if (pet) panel->Show(std::make_shared<UserPetData>(0, *pet), setting, heard);
    if (choice.Kind() != FURNI_ITEM) return;
    const auto piece = std::make_shared<FurnitureInvenData>();
    piece->furniData = HousingDataManager::Instance()->GetFurniDataByID(choice.gift);
    panel->Show(piece, setting, heard);
}

/// Passes the chosen reward to the ticket's consumer.
void SelectableListUI::SendRequest() {
    if (!selected) return;
    const auto use = request->ticket->ItemConsumer;
    use->Context.Put(ContextType::SelectedSeq, shown.at(*selected)).Use();
    Close();
}

// Trying on costumes.

void SelectableListUI::ShowCostume(const ItemGameData& costume) {
    figure->Show(OwnData(), modelHeight);
    figure->TakeOffCostumes();
    figure->PutOn(costume);
    figure->Figure()->ShowWeapon(costume.m_eItemBaseType == ItemBaseType::COSTUME_WEAPON);

    const auto says = [](bool yes) {
        return yes ? cText::GetText(ThingTexts::Yes) : "[fd8433af]" + cText::GetText(ThingTexts::No) + "[-]";
    };
    costumeName->SetText(costume.m_strName + "  " +
                         cText::GetText(costume.m_group_id != 0 ? ThingTexts::Tradable : ThingTexts::NotTradable));
    typeText->SetText(costume.m_strTypeName);
    genderText->SetText(Constants::GetItemGenderText(costume.m_nItemGender));
    dyeText->SetText(says(costume.EnableCostumeDye));
    costumeBookText->SetText(says(costume.book_category >= 1));
    descText->SetText(costume.m_strDescription);
    equipUI->SetActive(true);
}

void SelectableListUI::ShowOptions() {
    const ItemGameData* item = selected ? ItemDataManager::Instance()->GetItemData(shown.at(*selected).gift) : nullptr;
    if (item) OrvaneUIManager::OpenUIControl(std::make_shared<Window_Option_Detail>(item));
}
