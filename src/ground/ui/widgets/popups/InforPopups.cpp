#include "ground/ui/widgets/popups/InforPopups.h"

#include "engine/Clock.h"
#include "engine/PerRun.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(InforPopup);
COMPONENT(InforDoubleLinePopup);
COMPONENT(BaseCommonPopup);

void TimedPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f.Action("hide", &TimedPopup::hide);
}

void TimedPopup::ShowUntil(double endTime, PopupAction onClose) {
    _onClose = std::move(onClose);
    _endTime = endTime;
    _isShow = true;
    SetVisible(true);
}

void TimedPopup::hide() {
    if (!std::exchange(_isShow, false)) return;
    const Ref self = this;
    try {
        if (const auto onClose = std::exchange(_onClose, {})) onClose();
    } catch (...) { // the popup must close anyway
        PlatformLog::CurrentException("a notice's end");
    }
    if (self && !_isShow) CloseIfNotDestoried();
}

void InforPopup::NameFields(Fields& f) {
    TimedPopup::NameFields(f);
    f("title", title);
    f("text", text);
}

void InforPopup::TurnOn(bool isOn) {
    title->Object().SetActive(isOn);
    text->Object().SetActive(isOn);
}

bool InforPopup::Says(const CommonPopup_Infor& request) const {
    return text->Text() == request.text && title->Text() == request.title;
}

void InforPopup::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<CommonPopup_Infor>(data);
    // The latest popup is closed if the new one says the same, as many popups would hide all other windows.
    static PerRun<Ref<InforPopup>> latest;
    if (const auto last = std::exchange(*latest, this); last && last != this && last->Says(request)) last->hide();
    text->SetText(request.text);
    title->SetText(request.title);
    title->SetFontColorBottom(request.titleBottomColor);
    ShowUntil(Clock::RealTime() + request.delay, request.OnClose);
}

void InforPopup::OnAfterFrame() {
    if (!_isShow) return;
    if (Clock::Reached(_endTime)) hide();
    else if (!std::exchange(_isInited, true)) TurnOn(true);
}

void InforDoubleLinePopup::NameFields(Fields& f) {
    TimedPopup::NameFields(f);
    f("textTitle", textTitle);
    f("textDiscribe", textDiscribe);
}

void InforDoubleLinePopup::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<CommonPopup_Infor_DoubleLine>(data);
    textTitle->SetText(request.strTextTitle);
    textDiscribe->SetText(request.strTextDiscribe);
    ShowUntil(Clock::Time() + request.delay, request.OnClose);
}

void InforDoubleLinePopup::OnFrame() {
    if (_isShow && _endTime <= Clock::Time()) hide();
}

void BaseCommonPopup::NameFields(Fields& f) {
    f("_title", _title);
    f("_msg", _msg);
    f("TitleGO", TitleGO);
    f("TextGO", TextGO);
}

void BaseCommonPopup::show() {
    TitleGO->Get<CustomTextMesh>()->SetText(_title);
    TextGO->Get<CustomTextMesh>()->SetText(_msg);
}
