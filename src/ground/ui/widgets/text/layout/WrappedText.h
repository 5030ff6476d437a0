#pragma once
#include "ground/ui/widgets/text/TextProperties.h"
#include "ground/ui/widgets/text/layout/CommonButtonCreateData.h"
#include "ground/ui/widgets/text/layout/Markup.h"

class SizedFont;

/// The area into which a text must fit, in font units.
struct TextRegion {
    TextWrapMode mode = TextWrapMode::ExpandFreely;
    float regionWidth = 0;
    // For AutoScaling.
    float maxHeight = 0;
    bool activePairTokenization = true; // text in brackets stays on one line
    float lowWaterMark = 0.065f;
    std::optional<float> calculatedSize{}; // use this character size instead of shrinking
};

/// A text laid out in lines, in font units.
struct WrappedText {
    std::vector<CharOutput> wrappedCharacters;
    int realCharacterCount = 0; // only characters that are drawn
    int extraLineCount = 0;     // lines after the first one
    std::vector<float> lineLengthArr;
    float maxLineLength = 0;
    float fCurrLineWidth = 0; // width of the last line
    std::vector<int> maxLineCharacterCountList;
    int maxLineCharacterCount = 0;
    std::vector<CommonButtonCreateData> m_CommonButtonWaitingList;

    // Measurements of the reference character.
    float charWidth = 0, lineHeight = 0;
    float baseLineMultiplier = 0; // the fraction of the character's height above the base line

    /// Lays out the text and returns the character size for drawing it. The font must already contain the text's
    /// characters, the reference character, the space and the dot.
    float PrepareText(const TextProperties& text, const SizedFont& font, char16_t reference, const TextRegion& region);
    /// Clears everything except fCurrLineWidth and the measurements of the reference character.
    void Cleanup();

    int m_nCurrLine() const { return extraLineCount + 1; }
    /// The distance from one line to the next.
    float LineAdvance(const TextProperties& text) const;
    /// How far the alignment moves a line (counted from 0) to the right.
    float LineIndent(TextAlignment alignment, size_t line) const;
    bool ValidateHeightSize(float charSize, float lineSpacing, float maxHeight) const {
        return lineHeight * m_nCurrLine() * lineSpacing * charSize * 10 < maxHeight;
    }
    /// The visible characters, with a line feed at each line break.
    std::string PlainText() const;
};
