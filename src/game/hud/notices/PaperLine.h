#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

class CommonTextLayout;
class Kit2dSlicedSprite;
class Kit2dSprite;

/// A line with a value, its change, and an arrow.
class PaperLine : public Component {
public:
    void InitPos(); // call this first
    void InitByBattlePower(int nDamage, int nPlusDamage);
    /// A name on the left and a value on the right, each `fSpace` away from the end of the line.
    void Init(float fWidth_Pixel, const std::string& strLeftValue, const std::string& strRightValue, float fSpace);
    void Init(float fWidth_Pixel, const std::string& strLeftValue, int nDamage, int nPlusDamage, float fSpace);
    float GetWIdth() const;
    float GetHeight() const;

    void NameFields(Fields& f) override;

private:
    void ShowArrow(int change);

    Ref<CommonTextLayout> m_textLeftValue, m_textRightValue;
    Ref<Kit2dSprite> m_spriteArrow;
    Ref<Kit2dSlicedSprite> m_spriteBackGround; // may be null
    Vector3 m_vStartPosRightValue, m_vStartPosArrow;
    float m_fPaperWidth = 0;
};
