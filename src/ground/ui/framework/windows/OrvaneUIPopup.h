#pragma once
#include "ground/ui/framework/windows/OrvaneUIControl.h"

enum class E_POPUP_ANCHOR : int { RIGHT = 0, LEFT = 1, NONE = 2 };

/// A window in front of others, on a dark background (the "blind"). Other popups can be docked next to it and close
/// with it.
class OrvaneUIPopup : public OrvaneUIControl {
public:
    static constexpr float D_PANEL_SPACE = 75; // in pixels, between docked popups

    // In the kit's popup, these are called Panel, Frame and Blind.
    Ref<SceneObject> m_trPanel;                // moved by docking
    Ref<Kit2dSlicedSprite> m_spriteBackground; // has the width of the popup
    Ref<SceneObject> m_Blind;

    /// Show or hide the whole object.
    void ShowUI() override;
    void HideUI() override;
    void ShowBlind();
    void HideBlind();

    void AddChildPanel_Right(Ref<OrvaneUIPopup> TargetPopup);
    void AddChildPanel(Ref<OrvaneUIPopup> TargetPopup); // docks a popup without moving anything
    void RemoveChildPanel(Ref<OrvaneUIPopup> TargetPopup);
    /// Places two popups next to each other without docking them.
    static void MixPanel(Ref<OrvaneUIPopup> BasePopup, Ref<OrvaneUIPopup> TargetPopup, float fSpace);
    /// Closes a docked popup. First closes those docked to it; then the popup that it was docked to moves back and is
    /// shown.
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

/// A popup whose view has its own component class.
template <class TView>
class OrvanePopup : public OrvaneUIPopup {
public:
    Ref<TView> View;
    void GetView() override { View = viewObject->Get<TView>(); }
};
