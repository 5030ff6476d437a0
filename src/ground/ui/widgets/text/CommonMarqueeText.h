#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

class BoxCollider;
class CommonTextLayout;

enum class E_COMMONM_MARQUEE_SPACE_TYPE : int { NO_SPACE, ONE_BLOCK, CUSTOM, HALF_BLOCK };

/// The gap between the end of a marquee's text and its next start.
struct CommonMarqueeSpace {
    E_COMMONM_MARQUEE_SPACE_TYPE m_eSpaceType;
    float m_fCustomSpace = 0; // in widths of the text
    float m_fSpace = 0;

    CommonMarqueeSpace(E_COMMONM_MARQUEE_SPACE_TYPE eSpaceType = {}, float fCustomSpace = 0)
        : m_eSpaceType(eSpaceType) {
        SetSpace(fCustomSpace);
    }
    void SetSpace(float fCustomSpace); // which only CUSTOM takes
    void CalcSpace(float fTextMeshWidth) { m_fSpace = m_fCustomSpace * fTextMeshWidth; }
};

/// One line that runs endlessly from right to left through a view, which begins at its object. Two copies of the text
/// take turns in the lead.
class CommonMarqueeText : public Component {
public:
    Ref<CommonTextLayout> m_textMain, m_textTail; // anchored left
    Ref<BoxCollider> m_collMainArea;              // as wide as the view

    /// Lays the band out; neither starts nor stops it.
    void Init(std::string_view strText, CommonMarqueeSpace Space);
    void Init(int nLanguageId, CommonMarqueeSpace Space);
    void Play(float fSpeed, float fDelayTime = 0);
    void PlayAuto(float fSpeed, float fDelayTime); // only if the text is wider than the view
    void Replay() { Play(m_fSpeed); }
    void Stop();
    void SetTextColor(Color color);
    Ref<CommonTextLayout> TextMain() const { return m_textMain; } // the copy that leads

    void NameFields(Fields& f) override;

private:
    Routine Scroll(float delay);
    bool CheckLine() const;
    void Reset();

    float m_fSpeed = 0, m_fTextMeshWidth = 0, m_fOneBlockWidth = 0;
};
