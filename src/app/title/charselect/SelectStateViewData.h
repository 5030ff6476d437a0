#pragma once
#include "engine/Observable.h"
#include "engine/PerRun.h"
#include "engine/SceneObject.h"
#include "engine/Tween.h"

#include <optional>

class CharSelectUI;
class CommonButton;
class CommonTextLayout;
class Kit2dSprite;
class SelectStateViewData;
class UICharacterBuildData;
class UserCharacterData;
enum class CharacterSlotState : int;
struct DCharSimpleInfo;
struct SocialMotionData;

/// The card for one character slot.
class CharSelectSlotTemplate : public Component {
public:
    int slotIndex = 0;

    void Init(int index) { slotIndex = index; }
    void SetData(Ref<SelectStateViewData> entry);
    void Refresh(); // updates the card after a change of the slot's state
    void OnClickDeleteBtn();

    void NameFields(Fields& f) override;
    void OnLateFrame() override;

private:
    void OnClickSelectBtn();
    void SetText();
    void TweenOnSelect(int selectedIndex);
    void EnableOutLine(bool enable);

    Ref<SelectStateViewData> data;
    Ref<SceneObject> rootObject;
    Ref<Kit2dSprite> mask, jobIcon, outLine, addIcon, deleteTimerBG, mainCharIcon;
    Ref<CommonTextLayout> lvTxt, nickName, deleteTimer, addTxt;
    Ref<CommonButton> selectBtn, deleteBtn;
    Tween mainSeq, refreshSeq, outLineSeq;
};

/// The contents of a slot: the character, its model and the time until its deletion. It is a component of the slot's
/// object.
class SelectStateViewData : public Component {
public:
    inline static PerRun<ReactiveProperty<Ref<SelectStateViewData>>> selData; // the selected slot

    // These three are null if the slot is empty.
    std::shared_ptr<DCharSimpleInfo> info;
    std::shared_ptr<UserCharacterData> ucd;
    std::shared_ptr<UICharacterBuildData> modelData;
    CharacterSlotState state{};
    Ref<CharSelectSlotTemplate> slot;
    Ref<CharSelectUI> parentUI;
    bool IsMainChar = false;

    void Init(std::shared_ptr<DCharSimpleInfo> character, Ref<CharSelectSlotTemplate> card, Ref<SceneObject> modelTrans,
              Ref<CharSelectUI> window, bool isMainChar);
    void ChangeState(CharacterSlotState newState);
    void Clear(); // destroys the model and the slot
    void SetModelCharacterOnClick(bool enable);
    void AskToCompleteDeletion() const;
    static bool HidesNames(); // true in the main tutorial of some editions

    void OnFrame() override;

private:
    Ref<SceneObject> Model() const;
    void SetAnims();
    void Idle();
    void RotateModelCharacter();
    void CountDown();

    std::vector<const SocialMotionData*> socialAnimList;
    double deleteDeadline = 0;          // real time
    std::optional<float> prevMousePosX; // where the drag started
    Quaternion prevRotation;
};
