#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"

class CustomTextMesh;

/// What the popups with a message and buttons share. Their templates wire the buttons to the two events.
class MessagePopup : public OrvaneUIPopup {
public:
    Ref<SceneObject> titleGO;
    Ref<CustomTextMesh> imageTextTitle, msg, imageTextYes;
    Ref<CustomTextMesh> imageTextYNo, emphasisText; // absent with one button
    PopupAction OnYesClick, OnNoClick;
    E_POPUP_TYPE m_ePopupType{};

    void Init(const OpenRequest& data, bool) override { OrvaneUIPopup::Init(data, true); }
    void SetTitle(const std::string& value); // an empty one hides the band
    void SetMessage(const std::string& message);

    // The callback runs first, then it closes. It answers once.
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

/// One button; the back key presses it.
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
    bool IsBackButtonSkipEvent = false; // the back key closes it without a callback
    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override;
};

/// Two buttons and a price.
class YesOrNoPopupImageTextShowElly : public MessagePopup {
public:
    Ref<CustomTextMesh> price;
    Ref<Kit2dSprite> ellyIcon;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;
};
