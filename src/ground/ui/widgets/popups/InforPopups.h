#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"

class CustomTextMesh;

/// A notice that closes after some time, or when it is tapped.
class TimedPopup : public OrvaneUIPopup {
public:
    void Init(const OpenRequest& data, bool) override { OrvaneUIPopup::Init(data, true); }
    void hide(); // calls the callback, then closes
    void NameFields(Fields& f) override;

protected:
    void ShowUntil(double endTime, PopupAction onClose);
    bool _isShow = false;
    double _endTime = 0;

private:
    PopupAction _onClose;
};

/// Closes after a time in real time.
class InforPopup : public TimedPopup {
public:
    Ref<CustomTextMesh> title, text;

    void TurnOn(bool isOn); // shows or hides the texts
    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override {
        hide();
        return false;
    }
    void NameFields(Fields& f) override;
    void OnWake() override { TurnOn(false); }
    void OnAfterFrame() override;

private:
    bool Says(const CommonPopup_Infor& request) const;
    bool _isInited = false;
};

/// Closes after a time in game time. The back key closes it without calling the callback.
class InforDoubleLinePopup : public TimedPopup {
public:
    Ref<CustomTextMesh> textTitle, textDiscribe;

    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;
    void OnFrame() override;
};

/// A title and a message that don't form a window.
class BaseCommonPopup : public Component {
public:
    std::string _title, _msg;
    Ref<SceneObject> TitleGO, TextGO;

    void show();
    void NameFields(Fields& f) override;
};
