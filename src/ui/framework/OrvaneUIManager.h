#pragma once
#include "core/Singleton.h"
#include "ui/framework/OrvaneUIControl.h"

struct UIControlType;
struct UICreateData;

/// The lists that windows are in; `high` lies in front.
enum class UIPriorType : int { high = 0, system = 1, normal = 2 };

/// The window manager: every window is opened and closed through it.
class OrvaneUIManager : public SingletonGameObject<OrvaneUIManager> {
public:
    /// Asks with one button or two; the back key cancels. The buttons close the popup.
    static Ref<OrvaneUIControl> YesPopup(const std::string& message, std::function<void()> yesClick,
                                         UIPriorType priorType = UIPriorType::normal);
    static Ref<OrvaneUIControl> YesNoPopup(const std::string& message, std::function<void()> yesClick,
                                           std::function<void()> cancelClick, const std::string& yesName,
                                           const std::string& cancelName, UIPriorType priorType = UIPriorType::normal);

    bool isNetworkLoadingOn = false;
    void TurnOnNetworkLoadingUI(bool on);
    void CloseAllUIWithoutException();

    /// Reports a fault of the program to the error log. No window is shown.
    static void DebugBreakPopup(std::string_view message);

    /// The open window of a type; absent if there is none.
    static Ref<OrvaneUIControl> FindUIControlByUIView(const UIControlType* type);
    static Ref<OrvaneUIControl> OpenUIControl(const UIControlType* type, int npcNo = 0);
    static Ref<OrvaneUIControl> OpenUIControl(const UIControlType* type, std::shared_ptr<UICreateData> createData,
                                              UIPriorType priority = UIPriorType::normal, bool bInitPos = false);
};
