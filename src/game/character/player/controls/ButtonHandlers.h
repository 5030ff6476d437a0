#pragma once
#include "engine/Signal.h"
#include "game/character/player/controls/ButtonViews.h"

/// The logic of a button of the controls, which exists longer than its views. It stores what to show, passes that to
/// each new view, and forwards the touches of the current one. It also works without a view.
class ButtonControllerHandler : public Mortal, public HighlightState {
public:
    Signal<> OnDown, OnUp, OnRelease; // raised like the signals of Kit2dUIItem

    bool IsActive() const { return isActive; }
    void SetActiveButton(bool value);
    bool IsPressed() const;
    bool IsLifted() const; // true if the finger has been lifted, but OnUp hasn't been raised yet
    Ref<SceneObject> RootObject() const;
    Ref<BoxCollider> GetTouchBox() const { return bound ? bound->GetTouchBox() : nullptr; }

protected:
    void BindObj(Ref<ButtonView> view);

private:
    Ref<ButtonView> bound;
    bool isActive = true;
};

/// The base of the handlers below.
template <class View>
class ButtonViewLayer : public ButtonControllerHandler {
protected:
    /// Connects a new view, or null. Returns whether there is a view now.
    bool Bind(Ref<View> view) {
        BindObj(curView = view);
        return bool(view);
    }
    void ResetHandler() {
        Bind(nullptr);
        SetActiveButton(true);
    }
    /// Stores a value, and passes it to the view only if it has changed.
    template <class T>
    void Store(T& kept, T value, void (View::*show)(T)) {
        if (std::exchange(kept, value) != value && curView) (*curView.*show)(value);
    }

    Ref<View> curView;
};

class AttackButtonViewLayer : public ButtonViewLayer<AttackButtonView> {
public:
    void ResetLayer();
    void BindView(Ref<AttackButtonView> view);
    void SetColor(Color value) { Store(color, value, &AttackButtonView::SetColor); }
    void ResetButtonPos();
    bool IsDoingGuideAnimation() const { return guides; }
    void SetActiveGuidAnimation(bool value) { Store(guides, value, &AttackButtonView::SetActiveGuidAnimation); }

private:
    Color color;
    bool guides = false;
};

class JumpButtonViewLayer : public ButtonViewLayer<JumpButtonView> {
public:
    void ResetLayer();
    void BindView(Ref<JumpButtonView> view);
    void SetColor(Color value) { Store(color, value, &JumpButtonView::SetColor); }

private:
    Color color;
};

class SkillButtonViewLayer : public ButtonViewLayer<SkillButtonView> {
public:
    enum class Event : int { OnClickPlus = 0 };

    void Init(int index, bool withPlus, std::function<void(int, Event)> handler);
    void ResetLayer(); // call SetSkill again afterwards
    void BindView(Ref<SkillButtonView> view);
    void OnClickPlus();

    void SetSkill(const SkillData* skillData);
    void SetCouplingEffect(bool on) { Store(shown.isCoupling, on, &SkillButtonView::SetCouplingEffect); }
    void SetComboEffect(bool on) { Store(shown.isCombo, on, &SkillButtonView::SetComboEffect); }
    void SetActiveMask(bool on) { Store(shown.showMask, on, &SkillButtonView::SetActiveMask); }
    void SetCooltime(float seconds) { Store(shown.coolTime, seconds, &SkillButtonView::SetCooltime); }

private:
    struct {
        const SkillData* skillData = nullptr;
        bool isCoupling = false, isCombo = false, showMask = false;
        float coolTime = 0;
    } shown;
    int id = 0;
    bool showPlus = false;
    std::function<void(int, Event)> viewEventHandler;
};
