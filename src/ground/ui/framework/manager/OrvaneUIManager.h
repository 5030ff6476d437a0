#pragma once
#include "ground/core/Hook.h"
#include "ground/core/Singleton.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

class CommonButton;
class Kit2dCamera;
class Loading;
class OrvaneUIBoundary;
class SpriteCollection;
class TextBoardUI;
struct AskedWindow;
struct GameScene;
enum class UISettingType : int;

/// Whether the client is waiting for the reply to a request that blocks input.
inline constinit Hook<bool()> IsReplyAwaited;

/// The window manager, which opens and closes all windows.
///     OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_MAIL);
class OrvaneUIManager : public SingletonGameObject<OrvaneUIManager> {
public:
    using Control = Ref<OrvaneUIControl>;
    using Type = const UIControlType*;
    using Action = std::function<void()>;
    using enum UIPriorType;

    Ref<Kit2dCamera> uiCamera;
    Ref<SceneObject> uiRoot; // the parent of all listed windows

    // Opening. If no further window of the type is allowed, an open one is reused. If the template is missing, or if
    // the window needs a request and gets none, this logs an error and returns null.

    static Control OpenUIControl(Type type, int npcNo = 0);
    static Control OpenUIControl(const AskedWindow& type, int npcNo = 0) = delete; // pass the window's request instead
    static Control OpenUIControl(Type type, const OpenRequest& data, UIPriorType priorType = normal,
                                 bool bInitPos = true);
    using TypedRequest = std::shared_ptr<ScreenRequest>; // a request without a type doesn't compile
    static Control OpenUIControl(const TypedRequest& data, int npcNo = 0, bool bInitPos = true);
    static Control OpenUIControl(const TypedRequest& data, bool bInitPos) { return OpenUIControl(data, 0, bInitPos); }
    static Control OpenUIControl(int uiKey, int npcNo = 0);
    static Control OpenCostUIControl(Type type) { return OpenUIControl(type); }
    /// These two always create a new window, and leave its `UISettings` empty.
    static Control OpenUIControl_Force(Type type, const OpenRequest& data);
    static Control OpenUIControl(int uiKey, const OpenRequest& data);

    /// Messages with one or two buttons that close them. The back key counts as OK with one button, and as cancel with
    /// two.
    static Control YesPopup(const OpenRequest& data, UIPriorType priorType = normal);
    static Control YesPopup(const std::string& message, Action yesClick = {}, UIPriorType priorType = normal);
    // takes a text id; void, so that a function can end with `return YesPopup(id);`
    static void YesPopup(int text, Action yesClick = {});
    static Control YesNoPopup(const std::string& message, Action yesClick = {}, Action cancelClick = {},
                              const std::string& yesName = {}, const std::string& cancelName = {},
                              UIPriorType priorType = normal, bool isBackButtonSkipEvent = false);
    static Ref<TextBoardUI> TextBoard(const std::string& title, const std::string& text);
    /// Write a program error to the log without showing a window.
    static void DebugBreakPopup(std::string_view message);
    static void DebugPopup(std::string_view message) { DebugBreakPopup(message); }

    // Open windows.

    /// The lowest window of a type in the normal list, or else in the system list.
    static Control FindUIControlByUIView(Type uiType);
    static bool CheckUIControl(Type uiType);  // only in the normal list
    static Control GetTopUIControlByUIView(); // the top visible one in the normal list
    static Control FindTopUIControlByUIView(Type uiType);
    bool IsThereUIFrontOf(UIPriorType priorType, Type uiControlType) const;

    const std::vector<Control>& ItemList(UIPriorType priorType) const; // from bottom to top
    const std::vector<Control>& SystemUIItemList() const { return ItemList(system); }
    const std::vector<Control>& HighUIItemList() const { return ItemList(high); }
    int CountActiveUIItem() const { return static_cast<int>(ItemList(normal).size()); }
    bool IsActiveUIItem() const { return CountActiveUIItem() > 0; }
    int nowShowingCount(Type uiType) const;
    bool IsThereWindowUI() const; // whether a window of the category WINDOW is open
    float GetMaxZValueForNormalUI() const;
    float GetTopPositionZ() const; // in front of the top window of the category WINDOW
    /// Whether the camera has already switched to the current screen mode.
    bool IsSafeToOpenScrnDepndntUI() const;

    Signal<> OnUIListChange;  // after each window added or removed
    Signal<> OnAfterChangeUI; // after changes of the normal list
    Signal<> OnCloseAll;
    Signal<bool> OnWindowUIShowingStateChanged; // true: the first WINDOW was opened; false: the last one was closed
    Signal<const std::string&, float> OnChangeTopPositionZ; // name and depth of the top normal window

    // Closing windows. Only CloseAllUIWithoutException also closes those in the high and system lists.

    void CloseAllUI(); // except the dungeon's waiting room and the loading popups
    void CloseAllUIExcept(const std::vector<Type>& uiTypes);
    void CloseAllUIIfNeed(const GameScene* scene);
    void CloseAllUIWithoutException();

    // Called by OrvaneUIControl.
    void AddUIItem(Control control, UIPriorType priorType);
    void DeleteUIItem(Control control);
    void RequestDelayedClose(Control control);
    void Forget(OrvaneUIControl& destroyed); // for a window destroyed without being closed

    // Loading popups.

    bool isNetworkLoadingOn = false;
    void TurnOnNetworkLoadingUI(bool on);
    void CreateNetworkLoadingUI(bool isBundle = false);
    void TurnOnGameLoadingUI(bool on);
    void TurnOnPartyLoadingUI(bool on);
    void StartLoading() { TurnOnPartyLoadingUI(true); }
    void EndLoading() { TurnOnPartyLoadingUI(false); }
    bool isLoadingOn() const { return isNetworkLoadingOn || isGameLoadingOn || partyLoadingUI; }

    // Resources that many windows share. They are loaded on first use, and dropped when the bundles are downloaded
    // again.

    using Collection = std::shared_ptr<SpriteCollection>;
    Collection SkillIconCollectionData();
    Collection SceneUICollectionData();
    Collection CommonUICollectionData();
    Collection WeaponCollectionData();
    Collection ArmorCollectionData();
    Collection g_SocialMotionCollectionData();
    Collection EtcCollectionData();
    Collection CostumeCollectionData();
    Collection PetCollectionData();
    Collection HousingCollectionData();
    Collection MobCollectionData();
    Collection BeautifulCollectionData();
    Collection CraftPoolCollectionData();        // never dropped
    Ref<CommonButton> g_CommonButton_Collider(); // these two are null unless g_bCanLoad is set
    Ref<CommonButton> g_CommonButton_Sprite();
    static const IOrvaneUISetting* GetUISetting(UISettingType settingType);

    bool g_bCanLoad = false, g_bTestMode = false;
    void OnEndGoToTitle();

    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnQuit() override { ending = true; }

private:
    Control CreateUIControl(Type uiType, const OpenRequest& data, int npcNo, bool bInitPos, UIPriorType priorType);
    Control Create(Type uiType, bool bInitPos, bool withBoundary);
    Ref<SceneObject> CreateUIItemGO(Type createType);
    Control InitControl(Control control, Type uiType, const OpenRequest& data, bool bInitPos);
    bool Unlist(const OrvaneUIControl& control);
    void SetOrder(UIPriorType priorType);

    void MoveUIRoot(Rect ext, Rect gameScreenExt, Rect mainUIExt, Rect safeExt);
    void SubscribeToBundles();
    void OnCachingEnd();
    void OnAssetBundlesLoaded();
    void Cleanup();
    Routine CacheTemplates(std::string bundle, std::vector<Type> types);
    Routine Download_Template();
    Collection Shared(const struct AssetBundleGroupName* group, const char* name);

    std::vector<Control> lists[3]; // by UIPriorType
    std::vector<Control> delayCloseRequestList, controlListToClose;
    bool isSingleChange = true, ending = false;

    Ref<Loading> networkLoadingUI;
    Control gameLoadingUI, partyLoadingUI;
    bool isGameLoadingOn = false;

    std::map<Type, Ref<SceneObject>> UIItemDic;
    std::map<std::string, Collection, std::less<>> collections;
    Collection craftPool;
    Ref<OrvaneUIBoundary> boundaryTemplate;
};
