/*
 * Component for one circle, which ties a table row to the sprites and button that show its state.
 */
#pragma once
#include "features/growth/board/CircleStates.h"
#include "ground/ui/widgets/controls/StyleButton_Title.h"

/// A circle on the account board.
class StatsCircle : public Component {
public:
    // Null until Init; SetState and Repaint dereference it.
    const AccountBoradData* m_Data = nullptr;
    CircleState state;

    void Init(const AccountBoradData& data, Ref<SceneObject> parent, StyleButton_Title::Action onClick);
    void Repaint(); // updates the caption
    void SetState(CircleState state);
    void SetHighlight(bool on) { m_btnStyle->SetHighlight(on); }
    void NameFields(Fields& f) override;

private:
    Ref<StyleButton_Title> m_btnStyle;
    Ref<Kit2dSprite> m_spriteStyle, m_spriteCross, m_spriteBlind;
};
