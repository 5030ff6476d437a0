#pragma once
#include "ground/ui/framework/windows/OrvaneUIControl.h"

enum class E_POPUP_ANCHOR : int { RIGHT = 0, LEFT = 1, NONE = 2 };

/// A window over the others, on a blind. More popups can dock beside it, and close with it.
class OrvaneUIPopup : public OrvaneUIControl {
public:
    static constexpr float D_PANEL_SPACE = 75; // pixels between docked ones

    // The kit's popup has them as Panel, Frame and Blind.
    Ref<SceneObject> m_trPanel;                // what docking moves
    Ref<Kit2dSlicedSprite> m_spriteBackground; // as wide as the popup
    Ref<SceneObject> m_Blind;

    /// The whole object.
    void ShowUI() override;
    void HideUI() override;
    void ShowBlind();
    void HideBlind();

    void AddChildPanel_Right(Ref<OrvaneUIPopup> TargetPopup);
    void AddChildPanel(Ref<OrvaneUIPopup> TargetPopup); // nothing moves
    void RemoveChildPanel(Ref<OrvaneUIPopup> TargetPopup);
    /// Side by side, without a tie.
    static void MixPanel(Ref<OrvaneUIPopup> BasePopup, Ref<OrvaneUIPopup> TargetPopup, float fSpace);
    /// How a docked popup closes: its own docked ones first, and the one it is docked to moves back and shows.
    virtual void ClosePanel();
    void CloseAllChildPanel();
    virtual void HideChildPanel() { HideAllChildPanel(); }
    void HideAllChildPanel();

    void NameFields(Fields& f) override;

protected:
    Ref<OrvaneUIPopup> m_ParentPanel;
    std::vector<Ref<OrvaneUIPopup>> m_ChildPanelList;
    E_POPUP_ANCHOR m_eAnchor = E_POPUP_ANCHOR::NONE;
};

/// A popup whose view has a component of its own.
template <class TView>
class OrvanePopup : public OrvaneUIPopup {
public:
    Ref<TView> View;
    void GetView() override { View = viewObject->Get<TView>(); }
};
