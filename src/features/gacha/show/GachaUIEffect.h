#pragma once
#include "engine/AnimationCurve.h"
#include "game/effects/EffectManager.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

class CustomTextMesh;
class GachaResultTemplate;
class GSArray;
class Kit2dSlicedSprite;
class Kit2dSprite;
class Kit2dUIItem;
class OpenedBox;
struct ItemGameData;
struct PetGameData;

/// Reveals prizes one by one. Pets and items first come out of a machine, whose lever the player drags. Then each tap
/// opens one; a summary follows, and a last tap closes it. This only displays prizes that are already in the account.
class GachaUIEffect : public OrvaneUIControl {
public:
    using Action = std::function<void()>;

    // The additional pet or item comes last; 0 if there is none. `afterWork` is called once, when the window closes.
    void Init_Pet(const std::vector<int>& petIDs, int additionalPetID, Action afterWork);
    void Init_Item(const std::vector<int>& itemIDs, int additionalItemID, Action afterWork);
    /// `data` are goods in the format of server replies. `customIcon` is a sprite that replaces the box; -1: none.
    void Init_Treasure(int exp, int gold, const std::shared_ptr<GSArray>& data, int customIcon, eGachaType type,
                       Action afterWork, bool forceSkip);

    void Close() override;
    void OnEnable() override { steps.Resume(); }
    bool OnClickBackBtn() override;
    void SetScreen(const OpenRequest&) override {}
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    struct Entry {
        const PetGameData* pet = nullptr;
        const ItemGameData* item = nullptr;
        std::optional<GiftData> gift; // set if the prize comes from a box
        int Grade() const;
    };
    // The current phase: waiting to open the first capsule; opening capsules; showing the summary.
    enum class eTouchButtonType { None, Capsul, Skip };
    using Step = std::shared_ptr<Process>;
    bool IsBox() const { return g_type >= eGachaType::Treasure; }
    bool IsHighGrade(const Entry& entry) const;
    std::string SpriteOf(const Entry& entry) const;

    // Machine and capsules.
    void SetPlayScene();
    Step DropCapsules();
    void SetResultScene();
    Step WaitTouch();
    Step OpenCapsule(size_t id);
    void PlaceCapsule(size_t id);
    void SetLeftCount(int count);
    void OnSkipButton();
    void LastResultScreen();
    void AddClosing(); // adds the last steps of the animation

    // Cards.
    Ref<GachaResultTemplate> GetGachaResult(size_t id);
    void ShowCard(size_t id);
    void GetLastGachaResult(); // arranges all cards

    // Effects, created on first use.
    Ref<SceneObject> ShowEffect(const std::string& name, Ref<SceneObject> parent);
    void HideEffects();

    ProcessExecuter steps{this};
    Ref<SceneObject> PlayScene, ResultScene, TouchArea, ResultArea, Capsuls, Cards;
    Ref<SceneObject> LeverTrans;
    Ref<Kit2dSprite> LeverArrow, LeverTouchTMesh, TouchCapsul, TouchSprite, spriteBackGround;
    Ref<Kit2dSlicedSprite> BlackScreen;
    Ref<Kit2dUIItem> LeverTouchArea, TouchButton, SkipButton;
    Ref<CustomTextMesh> TouchTMesh, CountTMesh;
    Ref<GachaResultTemplate> GachaResult;
    Ref<OpenedBox> opened;
    Vector2 TemplateInterval; // distance between cards in the summary, in world units

    float LeverArrowAlphaDuration = 1, LeverRotValue = 300, LeverRotDuration = 1, CapsulInterval = 1,
          FadeInDuration = 1;
    float TouchSpriteAlphaDuration = 1, DelayCapsulStrength = 1, DelayCapuslDuration = 1;
    float CapsulShakeStrength = 1, CapsulShakeDuration = 1, RepeatDelay = 0.5f;
    AnimationCurve LeverRotAnimCurve = AnimationCurve::EaseInOut(), DelayCapsulAnimeCurve = AnimationCurve::Linear();
    AnimationCurve CapsulShakeAnimeCurve{{{0, 1, -1, -1}, {1, 0, -1, -1}}}; // the shaking fades away

    eGachaType g_type = eGachaType::None;
    std::vector<Entry> entries;
    std::vector<Ref<GachaResultTemplate>> gachaResultList;
    eTouchButtonType isTouchButton = eTouchButtonType::None;
    int customIcon = -1;
    Vector3 OriginCapsulPosition;
    Action OnAfterWork;
    std::map<std::string, Ref<SceneObject>> effects;
};
