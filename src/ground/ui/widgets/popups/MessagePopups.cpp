#include "ground/ui/widgets/popups/MessagePopups.h"

#include "engine/Numbers.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/controls/PriceButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(YesPopupImageTextNormal);
COMPONENT(YesOrNoPopupImageTextNormal);
COMPONENT(YesOrNoPopupImageTextShowElly);

void MessagePopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("TitleBand", titleGO);
    f("Title", imageTextTitle);
    f("msg", msg);
    f("imageTextYes", imageTextYes);
    f.Optional("imageTextYNo", imageTextYNo);
    f.Optional("emphasisText", emphasisText);
    f.Action("Yes", &MessagePopup::OnClickEvent);
    f.Action("No", &MessagePopup::OnNoClickEvent);
}

void MessagePopup::SetTitle(const std::string& value) {
    titleGO->SetActive(!value.empty());
    imageTextTitle->SetText(value);
}

void MessagePopup::SetMessage(const std::string& message) { msg->SetText(message); }

void MessagePopup::Ask(const std::string& title, const std::string& message, const std::string& emphasis,
                       PopupAction yes, PopupAction no) {
    SetTitle(title);
    SetMessage(message);
    if (emphasisText) {
        emphasisText->SetText(emphasis);
        emphasisText->Object().SetActive(!emphasis.empty());
    }
    OnYesClick = std::move(yes);
    OnNoClick = std::move(no);
    answered = false;
}

void MessagePopup::Answer(PopupAction callback) {
    if (isDestroyed() || std::exchange(answered, true)) return;
    const Ref self = this;
    try {
        if (callback) callback();
    } catch (...) { // the popup must close anyway
        PlatformLog::CurrentException("a popup's answer");
    }
    if (self && answered) CloseIfNotDestoried(); // not if the callback has reused the popup for another message
}

void YesPopupImageTextNormal::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<CommonPopup_Yes_Normal>(data);
    Ask(request.titleName, request.msg, {}, request.OnClick);
    imageTextYes->SetText(cText::GetText(ButtonTexts::Ok));
    m_ePopupType = request.m_ePopupType;
}

void YesOrNoPopupImageTextNormal::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<CommonPopup_YesOrNo_Normal>(data);
    Ask(request.titleName, request.msg, request.emphasisMsg, request.OnClick, request.OnCancelClick);
    imageTextYes->SetText(request.yesName);
    imageTextYNo->SetText(request.noName);
    IsBackButtonSkipEvent = request.isBackButtonSkipEvent;
    m_ePopupType = request.m_ePopupType;
}

bool YesOrNoPopupImageTextNormal::OnClickBackBtn() {
    return IsBackButtonSkipEvent ? OrvaneUIControl::OnClickBackBtn() : MessagePopup::OnClickBackBtn();
}

void YesOrNoPopupImageTextShowElly::NameFields(Fields& f) {
    MessagePopup::NameFields(f);
    f("Amount", price);
    f("Icon", ellyIcon);
}

void YesOrNoPopupImageTextShowElly::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<CommonPopup_YesOrNo_Show_Price>(data);
    Ask(request.titleName, request.msg, request.emphasisMsg, request.OnClick);
    imageTextYes->SetText(cText::GetText(ButtonTexts::Ok));
    imageTextYNo->SetText(cText::GetText(ButtonTexts::Close));
    price->SetText(Format("{0:n0}", Parse<int64_t>(request.price)));
    PriceButton::ShowIcon(*ellyIcon, *request.payType);
}
