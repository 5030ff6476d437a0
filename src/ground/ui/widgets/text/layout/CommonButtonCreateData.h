#pragma once
#include "engine/Vector.h"
#include "ground/core/NamedEnum.h"

#include <string>

NAMED_ENUM(E_COMMON_BUTTON_DATA_TYPE, int, COLLIDER, SPRITE, COMMON, HITBOX, NONE)

/// The part of a [t] or [p] span that is on one line. A button is placed over it.
struct CommonButtonCreateData {
    E_COMMON_BUTTON_DATA_TYPE m_eType = E_COMMON_BUTTON_DATA_TYPE::COLLIDER;
    std::string m_strData_All, m_strData_Part; // characters of the span and of this part, without spaces

    // Set by the layout, in font units.
    int m_nCurrLine = 1;
    float m_fStartPos = 0, m_fEndPos = 0; // distance from the start of the line
    int span = 0;                         // number of the span, which all its parts share

    // Set by SetDatas, in the text's local space.
    float m_fWidth = 0, m_fHeight = 0;
    float m_fOffsetX = 0, m_fOffsetY = 0; // the centre of this part
    float m_fCharSize = 0;

    /// `lineStart` is the upper left corner of the line.
    void SetDatas(float fCharSize, Vector2 lineStart, float lineHeight) {
        m_fCharSize = fCharSize;
        m_fWidth = (m_fEndPos - m_fStartPos) * fCharSize;
        m_fHeight = lineHeight * fCharSize;
        m_fOffsetX = lineStart.x + m_fStartPos * fCharSize + m_fWidth / 2;
        m_fOffsetY = lineStart.y - m_fHeight / 2;
    }
};
