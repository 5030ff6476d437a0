#pragma once
#include "app/title/intro/states/IntroUIBaseState.h"

/// The terms of service, until the player has accepted them once. Each of them has a check box and a page with its
/// text, which is downloaded when it is first opened.
class TermsOfServiceState : public IntroUIBaseState, public ILocalize {
public:
    enum E_TermType : size_t { TERM1, TERM2 };

    explicit TermsOfServiceState(Ref<IntroUI> introUI);
    void Show(Action onComplete) override;
    void Hide(Action onComplete) override;
    void OnLocalize() override;
    bool GoBack() override;

    static bool IsAccepted();
    /// Splits the text into blocks of this many lines, as a single text mesh can't hold all of it.
    static std::vector<std::string> SplitPolicyText(std::string_view policyText, int divideLineCount);

private:
    struct Term {
        bool agreed = false, loading = false;
        std::optional<std::string> policy;
        int tryCnt = 0;
    };

    void SetAgreed(E_TermType type, bool agreed);
    void Accept();
    void ShowDetailTerm(E_TermType type);
    void CloseDetail();
    void RequestPolicy(E_TermType type);
    void BuildPolicyTextLayout();

    Ref<TermsOfService_View> uiView;
    Term terms[2];
    E_TermType currentTermType = TERM1;
};
