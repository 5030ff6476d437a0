#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"

class CustomTextMesh;

/// The base of popups with a message and buttons. Their templates connect the buttons to OnClickEvent and
/// OnNoClickEvent.
class MessagePopup : public OrvaneUIPopup {
public:
    Ref<SceneObject> titleGO;
    Ref<CustomTextMesh> imageTextTitle, msg, imageTextYes;
    Ref<CustomTextMesh> imageTextYNo, emphasisText; // null if there is only one button
    PopupAction OnYesClick, OnNoClick;
    E_POPUP_TYPE m_ePopupType{};

    void Init(const OpenRequest& data, bool) override { OrvaneUIPopup::Init(data, true); }
    void SetTitle(const std::string& value); // an empty title hides the title bar
    void SetMessage(const std::string& message);

    // These call the callback and then close the popup. Only the first call has an effect.
    void OnClickEvent() { Answer(OnYesClick); }
    void OnNoClickEvent() { Answer(OnNoClick); }
    void CloseProcess() { Answer({}); }
    bool OnClickBackBtn() override {
        OnNoClickEvent();
        return false;
    }

    void NameFields(Fields& f) override;

protected:
    void Ask(const std::string& title, const std::string& message, const std::string& emphasis, PopupAction yes,
             PopupAction no = {});

private:
    void Answer(PopupAction callback);
    bool answered = false;
};

/// A message with one button, which the back key also presses.
class YesPopupImageTextNormal : public MessagePopup {
public:
    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override {
        OnClickEvent();
        return false;
    }
};

class YesOrNoPopupImageTextNormal : public MessagePopup {
public:
    bool IsBackButtonSkipEvent = false; // the back key closes it without calling a callback
    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override;
};

/// A message with two buttons and a price.
class YesOrNoPopupImageTextShowElly : public MessagePopup {
public:
    Ref<CustomTextMesh> price;
    Ref<Kit2dSprite> ellyIcon;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;
};
