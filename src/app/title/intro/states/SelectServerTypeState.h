#pragma once
#include "app/title/intro/states/IntroUIBaseState.h"

/// The list of servers with their current status. The player's choice is saved and leads to a new main screen.
class SelectServerTypeState : public IntroUIBaseState, public ILocalize {
public:
    explicit SelectServerTypeState(Ref<IntroUI> introUI);
    void Show(Action onComplete) override;
    void Hide(Action onComplete) override;
    void OnLocalize() override;

private:
    struct ServerItem {
        AuthServerList dat;
        Ref<ServerLine_View> line;
    };
    void OnLoadComplete();
    void InitView();
    void Pick(const std::string& entry);

    Ref<ServerSelect_View> uiView;
    std::vector<ServerItem> serverItemList;
};
