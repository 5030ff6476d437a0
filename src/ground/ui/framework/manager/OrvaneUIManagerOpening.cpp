/*
 * Leads the different ways of asking for a window into one path: check the request, get a window,
 * and pass the request to its Init. CreateUIControl may reuse an open window, while
 * OpenUIControl_Force creates a new one each time. If Init throws, InitControl logs the error,
 * removes the window and returns null. The popup shortcuts build a request and take the same path,
 * and the loading popups are also remembered in members so that they can be hidden or closed
 * later.
 */
#include "ground/core/Debugs.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/OrvaneUISettings.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/OrvaneUIBoundary.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "ground/ui/widgets/popups/Loading.h"
#include "ground/ui/widgets/popups/TextBoardUI.h"
#include "ground/ui/widgets/popups/Unasked.h"

using Control = OrvaneUIManager::Control;
using ScreenWrapper::ScreenMode;

Control OrvaneUIManager::OpenUIControl(Type type, int npcNo) {
    return Instance()->CreateUIControl(type, nullptr, npcNo, true, normal);
}

Control OrvaneUIManager::OpenUIControl(Type type, const OpenRequest& data, UIPriorType priorType, bool bInitPos) {
    return Instance()->CreateUIControl(type, data, 0, bInitPos, priorType);
}

Control OrvaneUIManager::OpenUIControl(const TypedRequest& data, int npcNo, bool bInitPos) {
    // The request carries its window type in its screen, so the caller can't combine it with the
    // wrong one.
    return Instance()->CreateUIControl(RequestAs<ScreenRequest>(data).screen->uiType, data, npcNo, bInitPos, normal);
}

Control OrvaneUIManager::OpenUIControl(int uiKey, int npcNo) {
    return OpenUIControl(UIControlType::GetUIControlTypeByKey(uiKey), npcNo);
}

Control OrvaneUIManager::OpenUIControl(int uiKey, const OpenRequest& data) {
    return OpenUIControl_Force(UIControlType::GetUIControlTypeByKey(uiKey), data);
}

/// Keys from tables are only checked here, as they may belong to any window.
static bool CanOpen(const UIControlType& type, const OpenRequest& data) {
    const bool can = data || !type.needsRequest;
    if (!can) OrvaneUIManager::DebugBreakPopup(Format("The window {0} opens only with its request", type.ToString()));
    return can;
}

Control OrvaneUIManager::OpenUIControl_Force(Type type, const OpenRequest& data) {
    if (!CanOpen(*type, data)) return nullptr;
    // Allows a boundary only in portrait mode, whereas CreateUIControl allows it in each mode
    // except landscape.
    const Control control = Instance()->Create(type, true, ScreenWrapper::CurScreenMode() == ScreenMode::Portrait);
    return control ? Instance()->InitControl(control, type, data, true) : nullptr;
}

Control OrvaneUIManager::CreateUIControl(Type uiType, const OpenRequest& data, int npcNo, bool bInitPos,
                                         UIPriorType priorType) {
    if (!CanOpen(*uiType, data)) return nullptr;
    // A negative limit means that any number may be open. With a limit of 1 and one window in the
    // normal list, that window is reused. The count includes the high list but the lookup doesn't,
    // so a type that is open only there gets a new window.
    const int limit = uiType->maxShowableCount;
    Control control = limit >= 0 && nowShowingCount(uiType) >= limit ? FindUIControlByUIView(uiType) : nullptr;
    if (control) {
        // Has to come before the new priorType is set below, as Unlist searches the list of the
        // old one.
        Unlist(*control);
        // With the same priority, the list is laid out again when the window returns to it. With
        // another one, the old list has to close its gap here.
        if (control->priorType != priorType) SetOrder(control->priorType);
        // Handlers added for the previous opening must not react to this one.
        control->ClearEvents();
    } else control = Create(uiType, bInitPos, ScreenWrapper::CurScreenMode() != ScreenMode::Landscape);
    if (!control) return nullptr;
    // Set before InitControl, so that Init already finds the number, the priority and the settings
    // in place.
    control->NpcNo = npcNo;
    control->priorType = priorType;
    if (const auto settings = CustomConfig::OrvaneUISettings())
        control->UISettings = settings->GetSettings(uiType->RequiredSettings);
    return InitControl(control, uiType, data, bInitPos);
}

Control OrvaneUIManager::Create(Type uiType, bool bInitPos, bool withBoundary) {
    const auto object = CreateUIItemGO(uiType);
    const Control control = object ? object->Get<OrvaneUIControl>() : nullptr;
    // Covers a missing object as well as a template without an OrvaneUIControl.
    if (!control) {
        DestroyNow(object);
        DebugBreakPopup(Format("Load Error!! UIControlType is NULL. ({0}:{1})!!", uiType->Key, uiType->Value));
        return nullptr;
    }
    // Without bInitPos the window starts 500 units to the left of its template's place: x = 100
    // becomes x = -400.
    object->SetLocalPosition(bInitPos ? Vector3{} : object->LocalPosition() - Vector3{500, 0, 0});
    // The boundary template is loaded by OnAssetBundlesLoaded, so windows created before that get
    // no boundary.
    if (withBoundary && boundaryTemplate && !uiType->SupportPortraitMode) {
        const auto boundary = Instantiate(boundaryTemplate, object);
        boundary->Object().SetLocalPosition({});
        boundary->Init(control);
        control->boundary = &boundary->Object();
    }
    return control;
}

Ref<SceneObject> OrvaneUIManager::CreateUIItemGO(Type createType) {
    const std::string_view path = createType->Value;
    Ref<SceneObject> original;
    // Paths containing uiPath are loaded through Resources. Others use the template stored by
    // CacheTemplates, or are loaded from the bundle now if it isn't stored yet.
    if (path.find(Constants::uiPath) != path.npos) original = Resources::Load<SceneObject>(path);
    else if (const auto cached = UIItemDic.find(createType); cached != UIItemDic.end()) original = cached->second;
    else original = BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicUI, path);
    return Instantiate(original, &Object());
}

Control OrvaneUIManager::InitControl(Control control, Type uiType, const OpenRequest& data, bool bInitPos) {
    // Needed before Init, as IsWindow reads the category through it once the window is listed.
    control->UIType = uiType;
    try {
        control->Init(data, bInitPos);
    } catch (const std::exception& error) { // a half-created window would cover the screen without reacting
        Debugs::LogException(error);
        if (control) {
            // The window leaves its list at once, so that those below can show again. Its object
            // stays until OnLateFrame destroys it.
            DeleteUIItem(control);
            RequestDelayedClose(control);
        }
        return nullptr;
    }
    // Init may have closed the window itself, in which case nothing is reported as opened.
    if (control && !control->isDestroyed()) Unasked::OnOpened(*control);
    return control;
}

// Shortcuts.

Control OrvaneUIManager::YesPopup(const OpenRequest& data, UIPriorType priorType) {
    return OpenUIControl(UIControlType::COMMON_POPUP_YES_NORMAL, data, priorType);
}

Control OrvaneUIManager::YesPopup(const std::string& message, Action yesClick, UIPriorType priorType) {
    return YesPopup(std::make_shared<CommonPopup_Yes_Normal>(message, std::move(yesClick)), priorType);
}

void OrvaneUIManager::YesPopup(int text, Action yesClick) { YesPopup(cText::GetText(text), std::move(yesClick)); }

Control OrvaneUIManager::YesNoPopup(const std::string& message, Action yesClick, Action cancelClick,
                                    const std::string& yesName, const std::string& cancelName, UIPriorType priorType,
                                    bool isBackButtonSkipEvent) {
    const auto request = std::make_shared<CommonPopup_YesOrNo_Normal>(
        message, std::move(yesClick), std::move(cancelClick), yesName, cancelName, E_POPUP_TYPE::POPUP_TYPE_NONE,
        isBackButtonSkipEvent);
    return OpenUIControl(UIControlType::COMMON_POPUP_YESorNO_NORMAL, request, priorType);
}

Ref<TextBoardUI> OrvaneUIManager::TextBoard(const std::string& title, const std::string& text) {
    const auto request = std::make_shared<CreateData>(UIControlType::TEXT_BOARD_UI);
    // Both values are stored as std::string, and CreateData finds them only when they are read as
    // exactly that type.
    request->Put("TITLE", title);
    request->Put("TEXT", text);
    return As<TextBoardUI>(OpenUIControl(request));
}

void OrvaneUIManager::DebugBreakPopup(std::string_view message) { PlatformLog::Error(message); }

// Loading popups.

void OrvaneUIManager::CreateNetworkLoadingUI(bool isBundle) {
    // Static because the window keeps this pointer as its UIType, and types are compared by
    // address.
    static const UIControlType fromBundle{{107, "Loading"}, false, eUICategory::POPUP, 100};
    const auto open = [](Type type) { return As<Loading>(OpenUIControl(type, nullptr, high)); };
    // The new popup is opened before the old one is closed, so a failed opening leaves the old one
    // in use.
    if (const auto newer = isBundle ? open(&fromBundle) : nullptr)
        if (const auto older = std::exchange(networkLoadingUI, newer)) older->CloseIfNotDestoried();
    if (!networkLoadingUI || networkLoadingUI->isDestroyed())
        networkLoadingUI = open(UIControlType::COMMON_POPUP_LOADING);
    // The popup is prepared here but stays hidden until TurnOnNetworkLoadingUI shows it.
    isNetworkLoadingOn = false;
    if (!networkLoadingUI) return;
    networkLoadingUI->Object().SetLocalPosition({0, 0, -700});
    networkLoadingUI->HideUI();
}

void OrvaneUIManager::TurnOnNetworkLoadingUI(bool on) {
    if (!networkLoadingUI || networkLoadingUI->isDestroyed()) CreateNetworkLoadingUI();
    // Set after the popup is created, as CreateNetworkLoadingUI resets it to false. It is kept
    // even if there is no popup.
    isNetworkLoadingOn = on;
    if (!networkLoadingUI) return;
    if (on) networkLoadingUI->SetScreen(Loading::eLoadingType::NETWORK);
    on ? networkLoadingUI->ShowUI() : networkLoadingUI->HideUI();
}

void OrvaneUIManager::TurnOnGameLoadingUI(bool on) {
    // The member is emptied before closing, so code that runs during the close no longer finds the
    // old popup. Turning it on twice replaces the popup instead of adding a second.
    if (const auto open = std::exchange(gameLoadingUI, nullptr)) open->CloseIfNotDestoried();
    if (on) gameLoadingUI = OpenUIControl(std::make_shared<CommonPopup_Loading_Game>());
    // isLoadingOn reads this flag, so it is true even if the popup failed to open. For the party
    // popup it checks the window itself.
    isGameLoadingOn = on;
}

void OrvaneUIManager::TurnOnPartyLoadingUI(bool on) {
    if (const auto open = std::exchange(partyLoadingUI, nullptr)) open->CloseIfNotDestoried();
    if (on) partyLoadingUI = OpenUIControl(std::make_shared<CommonPopup_Loading_Party>());
}
