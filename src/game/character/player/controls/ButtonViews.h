#pragma once
#include "engine/Vector.h"
#include "game/character/player/controls/HighlightedView.h"

#include <functional>

class BoxCollider;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;
class TweensScale;
struct SkillData;

// The visible buttons. Their handlers (ButtonHandlers.h) decide what they show.

class ButtonView : public HighlightedView {
public:
    Ref<Kit2dUIItem> GetUIItem() const { return uiItem; }
    Ref<BoxCollider> GetTouchBox() const;
    /// Called when the handler releases this view.
    virtual void OnRelease() { TurnOffHighlighting(); }

    void NameFields(Fields& f) override;

protected:
    Ref<Kit2dUIItem> uiItem;
};

class AttackButtonView : public ButtonView {
public:
    void Init();
    void OnRelease() override;
    void SetColor(Color color);
    void ResetButtonPos();
    void SetActiveGuidAnimation(bool value);

    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    void OnFullHighlight() override;
    void ShowImageAt(Vector3 position);

    Ref<Kit2dSprite> attackButtonImg; // shown under the finger, or pulsing as a hint
    Ref<SceneObject> controlGuidePos;
    float controlGuideAnimTime = 1, elapsedTime = 0;
    bool doGuideAnimation = false;
};

class JumpButtonView : public ButtonView {
public:
    void SetColor(Color color);
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dSprite> buttonSprite;
};

class SkillButtonView : public ButtonView {
public:
    void Init();
    void OnBind(std::function<void()> onPlus) { onClickPlus = std::move(onPlus); }
    void TogglePlus(); // shows or hides the plus; an empty button without a plus is hidden

    void SetSkill(const SkillData* skillData, bool showPlus);
    void SetCouplingEffect(bool on);
    void SetComboEffect(bool on);
    void SetActiveMask(bool on);
    void SetCooltime(float coolTime);

    void NameFields(Fields& f) override;

private:
    Ref<Kit2dSprite> iconSprite;
    Ref<Kit2dUIItem> plusButton; // null for a pet's button
    Ref<SceneObject> couplingEffectRoot, comboEffectSprite, mask;
    Ref<TweensScale> comboEffectTweenScale;
    Ref<CustomTextMesh> coolTimeText;
    std::function<void()> onClickPlus;
};
