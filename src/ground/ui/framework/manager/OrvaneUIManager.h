#pragma once
#include "ground/core/FromAbove.h"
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

/// Whether a request that holds the player up waits for its reply.
inline constinit FromAbove<bool()> IsReplyAwaited;

/// The window manager: every window is opened and closed through it.
///     OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_MAIL);
class OrvaneUIManager : public SingletonGameObject<OrvaneUIManager> {
public:
    using Control = Ref<OrvaneUIControl>;
    using Type = const UIControlType*;
    using Action = std::function<void()>;
    using enum UIPriorType;

    Ref<Kit2dCamera> uiCamera;
    Ref<SceneObject> uiRoot; // above every listed window

    // Opening. An open window of a type that allows no more is used again. Absent, with an error, if there is no
    // template, or if a window that needs a request gets none.

    static Control OpenUIControl(Type type, int npcNo = 0);
    static Control OpenUIControl(const AskedWindow& type, int npcNo = 0) = delete; // make the window's request
    static Control OpenUIControl(Type type, const OpenRequest& data, UIPriorType priorType = normal,
                                 bool bInitPos = true);
    using TypedRequest = std::shared_ptr<ScreenRequest>; // one without a type doesn't compile
    static Control OpenUIControl(const TypedRequest& data, int npcNo = 0, bool bInitPos = true);
    static Control OpenUIControl(const TypedRequest& data, bool bInitPos) { return OpenUIControl(data, 0, bInitPos); }
    static Control OpenUIControl(int uiKey, int npcNo = 0);
    static Control OpenCostUIControl(Type type) { return OpenUIControl(type); }
    /// These two always make a new one, and give it no settings.
    static Control OpenUIControl_Force(Type type, const OpenRequest& data);
    static Control OpenUIControl(int uiKey, const OpenRequest& data);

    /// Messages with one button or two, which close them. The back key is OK for the first and cancel for the second.
    static Control YesPopup(const OpenRequest& data, UIPriorType priorType = normal);
    static Control YesPopup(const std::string& message, Action yesClick = {}, UIPriorType priorType = normal);
    static void YesPopup(int text, Action yesClick = {}); // by text id; void, so that a check can return it
    static Control YesNoPopup(const std::string& message, Action yesClick = {}, Action cancelClick = {},
                              const std::string& yesName = {}, const std::string& cancelName = {},
                              UIPriorType priorType = normal, bool isBackButtonSkipEvent = false);
    static Ref<TextBoardUI> TextBoard(const std::string& title, const std::string& text);
    /// Report a fault of the program to the error log. No window is shown.
    static void DebugBreakPopup(std::string_view message);
    static void DebugPopup(std::string_view message) { DebugBreakPopup(message); }

    // What is open.

    /// The lowest of a type in the normal list, else in the system list.
    static Control FindUIControlByUIView(Type uiType);
    static bool CheckUIControl(Type uiType);  // in the normal list
    static Control GetTopUIControlByUIView(); // the top one that shows, of the normal list
    static Control FindTopUIControlByUIView(Type uiType);
    bool IsThereUIFrontOf(UIPriorType priorType, Type uiControlType) const;

    const std::vector<Control>& ItemList(UIPriorType priorType) const; // from the bottom
    const std::vector<Control>& SystemUIItemList() const { return ItemList(system); }
    const std::vector<Control>& HighUIItemList() const { return ItemList(high); }
    int CountActiveUIItem() const { return static_cast<int>(ItemList(normal).size()); }
    bool IsActiveUIItem() const { return CountActiveUIItem() > 0; }
    int nowShowingCount(Type uiType) const;
    bool IsThereWindowUI() const; // one of the category WINDOW
    float GetMaxZValueForNormalUI() const;
    float GetTopPositionZ() const; // in front of the top WINDOW
    /// Whether the camera has caught up with the screen mode.
    bool IsSafeToOpenScrnDepndntUI() const;

    Signal<> OnUIListChange;  // after every addition and removal
    Signal<> OnAfterChangeUI; // of the normal list
    Signal<> OnCloseAll;
    Signal<bool> OnWindowUIShowingStateChanged;             // the first WINDOW comes, or the last goes
    Signal<const std::string&, float> OnChangeTopPositionZ; // the top normal one's name and depth

    // Closing. All but the last leave the high and the system list alone.

    void CloseAllUI(); // but for the dungeon's waiting room and the loading popups
    void CloseAllUIExcept(const std::vector<Type>& uiTypes);
    void CloseAllUIIfNeed(const GameScene* scene);
    void CloseAllUIWithoutException();

    // For OrvaneUIControl.
    void AddUIItem(Control control, UIPriorType priorType);
    void DeleteUIItem(Control control);
    void RequestDelayedClose(Control control);
    void Forget(OrvaneUIControl& destroyed); // without having been closed

    // Loading popups.

    bool isNetworkLoadingOn = false;
    void TurnOnNetworkLoadingUI(bool on);
    void CreateNetworkLoadingUI(bool isBundle = false);
    void TurnOnGameLoadingUI(bool on);
    void TurnOnPartyLoadingUI(bool on);
    void StartLoading() { TurnOnPartyLoadingUI(true); }
    void EndLoading() { TurnOnPartyLoadingUI(false); }
    bool isLoadingOn() const { return isNetworkLoadingOn || isGameLoadingOn || partyLoadingUI; }

    // What many windows share: loaded on first use, forgotten when the bundles are fetched anew.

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
    Collection CraftPoolCollectionData(); // never forgotten
    Ref<CommonButton> g_CommonButton_Collider(); // these two are absent unless g_bCanLoad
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
