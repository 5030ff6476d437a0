#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

class BoxCollider;
class CommonTextLayout;

enum class E_COMMONM_MARQUEE_SPACE_TYPE : int { NO_SPACE, ONE_BLOCK, CUSTOM, HALF_BLOCK };

/// The gap between the end of a scrolling text and its next start.
struct CommonMarqueeSpace {
    E_COMMONM_MARQUEE_SPACE_TYPE m_eSpaceType;
    float m_fCustomSpace = 0; // as a multiple of the text's width
    float m_fSpace = 0;

    CommonMarqueeSpace(E_COMMONM_MARQUEE_SPACE_TYPE eSpaceType = {}, float fCustomSpace = 0)
        : m_eSpaceType(eSpaceType) {
        SetSpace(fCustomSpace);
    }
    void SetSpace(float fCustomSpace); // only has an effect for CUSTOM
    void CalcSpace(float fTextMeshWidth) { m_fSpace = m_fCustomSpace * fTextMeshWidth; }
};

/// A line of text that scrolls endlessly from right to left through a visible area, which begins at its object. It uses
/// two copies of the text, which take turns.
class CommonMarqueeText : public Component {
public:
    Ref<CommonTextLayout> m_textMain, m_textTail; // anchored on the left
    Ref<BoxCollider> m_collMainArea;              // sets the width of the visible area

    /// Sets the text and its layout, without starting or stopping it.
    void Init(std::string_view strText, CommonMarqueeSpace Space);
    void Init(int nLanguageId, CommonMarqueeSpace Space);
    void Play(float fSpeed, float fDelayTime = 0);
    void PlayAuto(float fSpeed, float fDelayTime); // only if the text is wider than the visible area
    void Replay() { Play(m_fSpeed); }
    void Stop();
    void SetTextColor(Color color);
    Ref<CommonTextLayout> TextMain() const { return m_textMain; } // the copy that is in front

    void NameFields(Fields& f) override;

private:
    Routine Scroll(float delay);
    bool CheckLine() const;
    void Reset();

    float m_fSpeed = 0, m_fTextMeshWidth = 0, m_fOneBlockWidth = 0;
};
