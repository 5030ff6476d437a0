#include "features/items/improve/grinding/UseGrindingProtectUI.h"

#include "game/Window.h"
#include "ground/data/texts/FilledText.h"
#include "user/items/UserItemData.h"

COMPONENT(UseGrindingProtectUI);
COMPONENT(UseGrindingProtectUIView);

static constexpr int GrindingsText = 263685, AskToProtectText = 263688;

void UseGrindingProtectUIView::NameFields(Fields& f) {
    DetailItemListUIView::NameFields(f);
    f("ConditionText", ConditionText);
    f("ItemDescText", ItemDescText);
}

void UseGrindingProtectUIView::ShowDesc(const std::shared_ptr<UserItemData>& ticket) {
    DetailItemListUIView::ShowDesc(ticket);
    descPanelSlot->Init(ticket);
    nameText->SetText(ticket->m_Data->m_strName);
    ConditionText->SetText(FilledText(GrindingsText, {{ReplacingValueType::VALUE, ticket->m_Data->m_nMinValue}}));
    ItemDescText->SetText(cText::GetText(ticket->m_Data->m_nDescriptionId));
}

void UseGrindingProtectUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("view", view);
}

void UseGrindingProtectUI::OnWake() {
    view->Init();
    view->confirmButton->OnClick.Add(this, [this] { UseProtectTicket(); });
    view->closeDescButton->OnClick.Add(this, [this] { view->HideDesc(); });
}

void UseGrindingProtectUI::SetScreen(const OpenRequest& data) {
    OrvaneUIPopup::SetScreen(data);
    const auto& request = RequestAs<CreateData>(data);
    onClickUseButton = request.Get<OnUse>("onClickUseButton");
    view->HideDesc();
    view->ShowList(request.Get<std::vector<Item>>("items"));
}

void UseGrindingProtectUI::UseProtectTicket() {
    if (!view->currentSelectedSlot) return;
    const Item ticket = view->currentSelectedSlot->m_Data_Item;
    const std::string question =
        FilledText(AskToProtectText, {{ReplacingValueType::ITEM_NAME, ticket->m_Data->m_strName}});
    OrvaneUIManager::YesNoPopup(question, Bound(this, [this, ticket] {
                                    if (onClickUseButton) onClickUseButton(ticket);
                                    Close();
                                }));
}
