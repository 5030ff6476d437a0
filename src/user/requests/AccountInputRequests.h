#pragma once
#include "ground/ui/framework/manager/UICreateData.h"

#include <functional>
#include <string>
#include <vector>

/// Opens a popup for account data. `onCommit` gets the texts exactly as typed. `onCancel` is optional.
struct AccountInputRequest : UICreateData {
    using Text = const std::string&;
    std::function<void(const std::vector<std::string>& lines)> onCommit;
    std::function<void()> onCancel;
};

/// For COMMON_POPUP_INPUT_LOGIN_ACCOUNT.
struct CommonPopup_Input_LoginAccount : AccountInputRequest {
    explicit CommonPopup_Input_LoginAccount(std::function<void(Text id, Text password)> commit,
                                            std::function<void()> cancel = {}) {
        onCommit = [commit](const auto& lines) { commit(lines.at(0), lines.at(1)); };
        onCancel = std::move(cancel);
    }
};

/// For COMMON_POPUP_INPUT_CREATE_ACCOUNT.
struct CommonPopup_Input_CreateAccount : CommonPopup_Input_LoginAccount {
    using CommonPopup_Input_LoginAccount::CommonPopup_Input_LoginAccount;
};

/// For COMMON_POPUP_INPUT_LOGIN_ACCOUNT_KEY. The texts are the account key and the pass key.
struct CommonPopup_Input_LoginAccountKey : CommonPopup_Input_LoginAccount {
    using CommonPopup_Input_LoginAccount::CommonPopup_Input_LoginAccount;
};

/// For COMMON_POPUP_INPUT_CHANGE_PASSWORD.
struct CommonPopup_Input_ChangePassword : AccountInputRequest {
    explicit CommonPopup_Input_ChangePassword(std::function<void(Text id, Text password, Text newPassword)> commit,
                                              std::function<void()> cancel = {}) {
        onCommit = [commit](const auto& lines) { commit(lines.at(0), lines.at(1), lines.at(2)); };
        onCancel = std::move(cancel);
    }
};

/// For COMMON_POPUP_INPUT_SIGNATURE, where the player types a sentence to confirm.
struct CommonPopup_Input_Signature : AccountInputRequest {
    CommonPopup_Input_Signature(std::function<void()> commit, std::function<void()> cancel) {
        onCommit = [commit](const auto&) { commit(); };
        onCancel = std::move(cancel);
    }
};
