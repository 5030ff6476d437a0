#pragma once
#include "app/title/intro/popups/eInputPopupErrorType.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "user/requests/AccountInputRequests.h"

class CustomTextMesh;
class InputPopupLineSpace;

/// A popup for entering account data. Once the input is valid, it is passed to the code that opened the popup.
class AccountInputPopup : public OrvaneUIPopup {
public:
    Ref<CustomTextMesh> popupErrorMsg;
    // the second one is shown while the input is invalid, and only looks like a button
    Ref<SceneObject> commitBtn_OnEnable, commitBtn_OnDisable;

    void OnTextChanged();
    void OnCommitBtnClicked();
    void onCancelBtnClicked();

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void Close() override;
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;

protected:
    /// Shows errors in the input. Returns whether it can be submitted.
    virtual bool Check() = 0;
    /// Checks an id and then passwords. Each line is only checked if the lines before it are valid and it isn't empty.
    bool CheckAccount(bool lastRepeats);

    std::vector<Ref<InputPopupLineSpace>> lines;

private:
    AccountInputRequest uiData;
};

class InputPopup_LoginAccount : public AccountInputPopup {
public:
    bool OnClickBackBtn() override;

private:
    bool Check() override { return CheckAccount(false); }
};

class InputPopup_CreateAccount : public AccountInputPopup {
    bool Check() override { return CheckAccount(true); }
};

class InputPopup_ChangePassword : public AccountInputPopup {
    bool Check() override { return CheckAccount(true); }
};

class InputPopup_LoginAccountKey : public AccountInputPopup {
    bool Check() override;
};

/// The player has to type the text that the line shows as its placeholder.
class InputPopup_Signature : public AccountInputPopup {
    bool Check() override;
};

/// Shows the keys for moving an account to another device. Open it with a CreateData that contains "AccountKey" and
/// "AccountPassKey".
class AccountKeyInfoPopup : public OrvaneUIPopup {
public:
    Ref<CustomTextMesh> Description;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;
};
