#pragma once
#include "ground/ui/widgets/text/TextProperties.h"
#include "ground/ui/widgets/text/layout/CommonButtonCreateData.h"
#include "ground/ui/widgets/text/layout/Markup.h"

class SizedFont;

/// Where a text has to fit, in font units.
struct TextRegion {
    TextWrapMode mode = TextWrapMode::ExpandFreely;
    float regionWidth = 0;
    // For AutoScaling.
    float maxHeight = 0;
    bool activePairTokenization = true; // what stands in brackets stays on one line
    float lowWaterMark = 0.065f;
    std::optional<float> calculatedSize{}; // the character size to take, without shrinking
};

/// A text laid out in lines, in font units.
struct WrappedText {
    std::vector<CharOutput> wrappedCharacters;
    int realCharacterCount = 0; // those that are drawn
    int extraLineCount = 0;     // lines after the first
    std::vector<float> lineLengthArr;
    float maxLineLength = 0;
    float fCurrLineWidth = 0; // of the last line
    std::vector<int> maxLineCharacterCountList;
    int maxLineCharacterCount = 0;
    std::vector<CommonButtonCreateData> m_CommonButtonWaitingList;

    // Of the reference character.
    float charWidth = 0, lineHeight = 0;
    float baseLineMultiplier = 0; // its share above the base line

    /// Lays the text out and gives the character size to draw it at. The font must hold its characters, the reference
    /// character, the blank and the dot.
    float PrepareText(const TextProperties& text, const SizedFont& font, char16_t reference, const TextRegion& region);
    /// Holds nothing any more, but keeps the measures of the reference character.
    void Cleanup();

    int m_nCurrLine() const { return extraLineCount + 1; }
    /// From one line to the next.
    float LineAdvance(const TextProperties& text) const;
    /// How far the alignment shifts a line, counted from 0.
    float LineIndent(TextAlignment alignment, size_t line) const;
    bool ValidateHeightSize(float charSize, float lineSpacing, float maxHeight) const {
        return lineHeight * m_nCurrLine() * lineSpacing * charSize * 10 < maxHeight;
    }
    /// The characters as they show, with a line feed at every break.
    std::string PlainText() const;
};
