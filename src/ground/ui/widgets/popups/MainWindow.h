#pragma once
#include "ground/ui/framework/windows/OrvaneUITabWindow.h"

class MainWindowView : public OrvaneUITabView {};

/// The character's status and the account board, as two tabs. No window type opens it.
class MainWindow : public OrvaneUITabWindow {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void GetView() override;
    void SetScreen(const OpenRequest& data) override;
};
