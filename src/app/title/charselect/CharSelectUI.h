#pragma once
#include "engine/PerRun.h"
#include "engine/Tween.h"
#include "engine/particles/ParticleSystem.h"
#include "ground/core/ValueSets.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class BoxCollider;
class CommonButton;
class CreateStateUIView;
class CustomizeStateView;
class CustomTextMesh;
class Kit2dUIScrollableArea;
class SelectStateUIView;
class SelectStateViewData;
enum class CharacterSlotState : int;

enum class uiViewType : int { NONE = 0, SELECT = 1, CREATE = 2, CUSTOMIZE = 3 };

/// Floating particles behind the character. They burst when a character appears.
class BgFxView : public Component {
public:
    void Init(Subscriptions& dis);
    void ActivateEffect();
    void NameFields(Fields& f) override;

private:
    void SetBursting(bool on);
    Ref<ParticleSystem> bgFX;
    ParticleSystem::Settings base;
    Tween seq;
};

/// Covers the screen and blocks all touches while the window changes its state.
class BgMaskView : public Component {
public:
    void ActivateMask(std::function<void()> onStart, std::function<void()> onComplete);
    bool IsOn() const;
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dSprite> maskImg;
    Ref<BoxCollider> maskCol;
};

/// The lobby's window, in which players choose, create and delete characters, and start the game.
class CharSelectUI : public OrvaneUIWindow {
public:
    static constexpr int SlotCount = 3;

    inline static PerRun<bool> isGameStart;                  // the game is starting, so there is no way back
    inline static PerRun<Ref<Kit2dUIScrollableArea>> scroll; // dragging its background rotates the model
    inline static PerRun<Ref<BgFxView>> bgFx;
    inline static PerRun<Ref<SceneObject>> landFx;
    static bool isTutorialMode();

    /// JOBEND returns the normal idle clip.
    static std::string GetIdleAnimString(JobBaseType job, GenderType gender);
    static std::string GetCreateAnimString(JobBaseType job, GenderType gender);

    Ref<SelectStateUIView> selectUIView;
    Ref<CreateStateUIView> createUIView;
    Ref<CustomizeStateView> customizeUIView;
    std::vector<Ref<SelectStateViewData>> charDataList;
    bool skipCustomize = true; // leaves out the CUSTOMIZE state: the character is named in the CREATE state

    uiViewType curUIState() const { return state; }
    /// Fades the mask in and out; ignored while it is visible. NONE leads to the title screen.
    void ChangeUIView(uiViewType next);

    static bool IsCharNamingOnServer();
    static void InitOnCompleteCharName(const std::string& nickName);

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void AddEvents() override;
    void InitObservable() override;
    void ClearEvents() override;
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;

private:
    void OnChangedCharList();
    void OnChangedCharState(int cid, CharacterSlotState newState);
    void OnResultCreateChar(bool result);
    void BackBtnHandler();
    void OnClickNextBtn();
    void SkipNameingStep();

    void SwitchView();
    void SwitchToSelectView(bool enable);
    void SwitchToCreateView(bool enable);
    void SwitchToCustomizeView(bool enable);
    bool CheckCharListNeedRefresh() const;
    void CreateCharList();
    void ClearCharList();

    Ref<CustomTextMesh> titleTxt;
    Ref<CommonButton> backBtn;
    Ref<BgFxView> bgFxView;
    Ref<BgMaskView> bgMaskView;
    Ref<SceneObject> charLandEffect;
    Ref<Kit2dUIScrollableArea> dragArea;

    uiViewType state = uiViewType::NONE;
    bool isInited = false; // the first character list has been received
    int orgBackBtnSpriteId = -1;
};
