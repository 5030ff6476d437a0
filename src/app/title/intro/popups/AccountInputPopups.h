#pragma once
#include "app/title/intro/popups/eInputPopupErrorType.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "user/requests/AccountInputRequests.h"

class CustomTextMesh;
class InputPopupLineSpace;

/// Collects account data in the lines of its template, and hands them to its opener once they pass its check.
class AccountInputPopup : public OrvaneUIPopup {
public:
    Ref<CustomTextMesh> popupErrorMsg;
    Ref<SceneObject> commitBtn_OnEnable, commitBtn_OnDisable; // the second only looks like a button

    void OnTextChanged();
    void OnCommitBtnClicked();
    void onCancelBtnClicked();

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void Close() override;
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;

protected:
    /// Shows what is wrong, and says whether the lines may be committed.
    virtual bool Check() = 0;
    /// An id, then passwords; a line is looked at once those before it pass and it isn't empty.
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

/// The player types the line's own placeholder.
class InputPopup_Signature : public AccountInputPopup {
    bool Check() override;
};

/// Shows the keys that move an account; opened with a CreateData of "AccountKey" and "AccountPassKey".
class AccountKeyInfoPopup : public OrvaneUIPopup {
public:
    Ref<CustomTextMesh> Description;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;
};
