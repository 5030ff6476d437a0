#include "ground/ui/widgets/text/layout/WrappedText.h"

#include "engine/Text.h"
#include "ground/core/util/StringUtils.h"
#include "ground/ui/widgets/text/layout/SizedFont.h"

namespace {

using Markup::Tag;
using ButtonType = E_COMMON_BUTTON_DATA_TYPE;

constexpr float proseLineAdvance = 1.25f; // as a multiple of the font size
constexpr float shrinkStep = 0.005f;
constexpr float m_fCustomEndSpace = 7; // half the extra space for a visible button that is split by a line break

constexpr std::pair<char, char> PairSeparatorList[] = {{'(', ')'}, {'{', '}'}, {'[', ']'}};
constexpr std::string_view SingleSeparatorList = " \n\t";

// Code points that never occur in texts. They replace escaped characters while the text is split into words.
constexpr char16_t firstStandIn = 0xFDD0;
constexpr std::u16string_view escapable = u"[\\] ";

/// Chinese, Japanese and Thai are written without spaces, so a line can break between any two characters.
bool BreaksAnywhere(char16_t c) {
    return (c >= 0x0E00 && c <= 0x0E7F) || (c >= 0x2E80 && c <= 0x9FFF) || (c >= 0xF900 && c <= 0xFFEF);
}
constexpr std::u16string_view neverFirst = u"、。，．！？：；）」』ーะาำๆ";
constexpr std::u16string_view neverLast = u"（「『เแโใไ";
bool CanBeginLine(char16_t c) { return neverFirst.find(c) == neverFirst.npos; }
bool CanEndLine(char16_t c) { return neverLast.find(c) == neverLast.npos; }

/// Whether this space is between a number and its unit, as in "4 s". The line must not break there.
bool KeepsUnit(std::u16string_view text, size_t blank) {
    if (blank >= text.size() || text[blank] != ' ') return false;
    size_t numberEnd = blank;
    while (numberEnd > 0 && text[numberEnd - 1] == ']') // skips a tag
        numberEnd = std::min(text.rfind('[', numberEnd - 1), numberEnd - 1);
    if (numberEnd == 0 || text[numberEnd - 1] < '0' || text[numberEnd - 1] > '9') return false;
    const std::u16string_view rest = text.substr(blank + 1);
    return std::ranges::any_of(std::array{u"s", u"min", u"h", u"d"}, [rest](std::u16string_view unit) {
        const char16_t next = rest.size() > unit.size() ? rest[unit.size()] : ' ';
        return rest.starts_with(unit) && (next < 'a' || next > 'z');
    });
}

/// Lays out a text once and fills an empty WrappedText.
class Pass {
public:
    Pass(WrappedText& out, const TextProperties& text, const SizedFont& font, const TextRegion& region)
        : out(out), text(text), font(font), region(region), source(Text::Units(text.text)),
          plain{.size = text.fontSize, .top = text.fontColorTop, .bottom = text.fontColorBottom},
          remaining(region.regionWidth) {}

    void Run(float charSize) {
        switch (region.mode) {
        case TextWrapMode::ExpandFreely:
        case TextWrapMode::ExpandHeight:
        case TextWrapMode::FixedSize:
            Scan();
            out.lineLengthArr.push_back(out.fCurrLineWidth);
            CutSpans();
            break;
        case TextWrapMode::TrimExcess:
            if (const auto dot = font.Find('.')) remaining -= 3 * dot->advance;
            Scan();
            while (!openSpans.empty()) CloseSpan();
            break;
        case TextWrapMode::AutoScaling:
            for (const std::u16string& word : Words()) PlaceWord(word, charSize);
            out.lineLengthArr.push_back(out.fCurrLineWidth);
            break;
        }
        CountLine();
        for (CommonButtonCreateData& part : out.m_CommonButtonWaitingList) part.m_strData_All = spanTexts[part.span];
    }

private:
    // Character by character.

    void Scan() {
        while (next < source.size() && !stopped) {
            if (const auto tag = Markup::ReadTag(source, next)) {
                next += tag->length;
                if (ParseSymbol(*tag)) continue;
                next -= tag->length;
            }
            const char16_t c = source[next++];
            const char16_t escaped = c == '\\' && next < source.size() ? source[next] : 0;
            if (escaped == 'n' || escaped == 'r') next++;
            if (c == '\n' || escaped == 'n') {
                if (region.mode == TextWrapMode::TrimExcess) stopped = true;
                else BreakLine(style.Over(plain));
            } else if (escaped != 'r') {
                Place(c);
            }
        }
    }

    bool ParseSymbol(const Tag& tag) {
        if (tag.kind == Tag::Kind::Escape) {
            Place(tag.letter);
        } else if (tag.letter != 'p' && tag.letter != 't' && tag.letter != 'E') {
            return style.Apply(tag);
        } else if (tag.kind == Tag::Kind::Open) {
            OpenSpan(tag.letter == 'p' ? ButtonType::SPRITE : ButtonType::COLLIDER);
            if (tag.letter == 'p') PadButton();
        } else {
            if (openSpans.empty()) return false;
            if (tag.letter == 'p') PadButton();
            CloseSpan();
        }
        return true;
    }

    void Place(char16_t c) {
        const auto glyph = font.Find(c);
        if (!glyph || stopped) return;
        const float step = Step(*glyph);
        if (Wraps() && text.prose) {
            if (BreaksBefore(c, step)) {
                DropTrailingBlanks();
                BreakLine(plain);
            }
            Feed(c);
        } else if (Wraps()) {
            Feed(c);
            if (step > 0 && remaining < step) BreakLine(plain);
        } else if (region.mode == TextWrapMode::TrimExcess && remaining < step) {
            return Trim();
        } else {
            Feed(c);
        }
        Emit(c, step);
        remaining -= text.prose ? Scaled(step) : step;
    }

    bool Wraps() const { return region.mode == TextWrapMode::ExpandHeight || region.mode == TextWrapMode::FixedSize; }

    float Step(const GlyphShape& glyph) const {
        if (!Wraps()) return glyph.advance;
        const float cell = glyph.width == 0 || text.useKerning ? text.fontSize : glyph.width;
        return glyph.advance + cell * text.characterExtraSpacing;
    }

    void Trim() {
        stopped = true;
        if (!font.Find('.')) return;
        CharOutput dot = plain;
        dot.character = '.';
        out.wrappedCharacters.insert(out.wrappedCharacters.end(), 3, dot);
        out.realCharacterCount += 3;
    }

    // Prose.

    static bool IsGap(char16_t before, char16_t after) {
        if (Markup::IsSpace(before)) return true;
        return (BreaksAnywhere(before) || BreaksAnywhere(after)) && CanEndLine(before) && CanBeginLine(after);
    }

    /// Moves a whole word to the next line, unless it is too long for any line.
    bool BreaksBefore(char16_t c, float step) const {
        if (lineCharacters == 0 || step == 0 || c == ' ') return false;
        if (remaining < Scaled(step)) return true;
        if (!IsGap(out.wrappedCharacters.back().character, c) || KeepsUnit(source, next - 2)) return false;
        const float word = Scaled(step) + RestOfWord(c);
        return remaining < word && word <= region.regionWidth;
    }

    float RestOfWord(char16_t last) const {
        float width = 0;
        RunningStyle ahead = style;
        for (size_t i = next; i < source.size() && width <= region.regionWidth;) {
            const auto tag = Markup::ReadTag(source, i);
            const char16_t c = tag ? tag->letter : source[i];
            i += tag ? tag->length : 1;
            if (tag && tag->kind != Tag::Kind::Escape) {
                ahead.Apply(*tag);
                continue;
            }
            const bool lineEnds = c == '\n' || (!tag && c == '\\' && i < source.size() && source[i] == 'n');
            const bool keepsUnit = KeepsUnit(source, i - 1);
            if (lineEnds || (!keepsUnit && (Markup::IsSpace(c) || IsGap(last, c)))) break;
            if (const auto glyph = font.Find(c)) width += Step(*glyph) * ahead.Over(plain).size / text.fontSize;
            last = keepsUnit ? 0 : c;
        }
        return width;
    }

    /// Trailing spaces would move a centred line to the side.
    void DropTrailingBlanks() {
        out.fCurrLineWidth = widthWithoutBlanks;
        for (; lineCharacters > 0 && out.wrappedCharacters.back().character == ' '; lineCharacters--)
            out.wrappedCharacters.pop_back();
    }

    // Word by word.

    std::vector<std::u16string> Words() const {
        std::u16string copy;
        for (size_t i = 0; i < source.size(); i++) {
            const auto tag = Markup::ReadTag(source, i);
            if (tag && tag->kind == Tag::Kind::Escape) {
                copy += static_cast<char16_t>(firstStandIn + escapable.find(tag->letter));
                i += 2;
            } else if (source[i] == '\\' && (source[i + 1] == 'n' || source[i + 1] == 'r')) {
                if (source[++i] == 'n') copy += '\n';
            } else if (KeepsUnit(source, i)) {
                copy += static_cast<char16_t>(firstStandIn + escapable.find(' '));
            } else if (source[i] < 0xD800 || source[i] > 0xDFFF) {
                copy += source[i];
            }
        }
        const std::span pairs(PairSeparatorList, region.activePairTokenization ? std::size(PairSeparatorList) : 0);
        std::vector<std::u16string> words;
        for (const std::string& token : StringUtils::Tokenize(Text::FromUnits(copy), SingleSeparatorList, pairs))
            for (const std::string& word :
                 StringUtils::SplitAndKeepSeparators(token, "\n", StringSplitOptions::RemoveEmptyEntries))
                words.push_back(Text::Units(word));
        return words;
    }

    void PlaceWord(std::u16string_view word, float charSize) {
        if (word == u"\n") return BreakLine(style.Over(plain));
        while (const auto tag = Markup::ReadTag(word, 0)) {
            if (!SkipSpanTag(*tag) && !style.Apply(*tag)) break;
            word.remove_prefix(tag->length);
        }
        float width = 0;
        for (const char16_t c : word)
            if (const auto glyph = font.Find(Unescaped(c))) width += glyph->advance;
        const float scale = charSize * 10, taken = scale * width;
        // If prose is at its minimum size and a word is still too long for a line, the word is split, provided that
        // there is room for a second line.
        const bool breaks = text.prose && charSize <= region.lowWaterMark && taken > region.regionWidth &&
                            2 * out.LineAdvance(text) * scale < region.maxHeight;
        if (!breaks && lineCharacters > 0 && taken > 0 && remaining < taken) BreakLine(plain);
        for (const char16_t c : word) {
            const auto glyph = font.Find(Unescaped(c));
            if (!glyph) continue;
            if (breaks && remaining < scale * glyph->advance) BreakLine(plain);
            Emit(Unescaped(c), glyph->advance);
            remaining -= scale * glyph->advance;
        }
    }

    static char16_t Unescaped(char16_t c) {
        return c >= firstStandIn && c < firstStandIn + escapable.size() ? escapable[c - firstStandIn] : c;
    }

    /// A text that shrinks gets no buttons, but their tags are hidden too.
    bool SkipSpanTag(const Tag& tag) {
        if (tag.letter != 'p' && tag.letter != 't' && tag.letter != 'E') return false;
        if (tag.kind == Tag::Kind::Close && skippedSpans == 0) return false;
        skippedSpans += tag.kind == Tag::Kind::Open ? 1 : -1;
        return true;
    }

    // Lines.

    float Scaled(float width) const { return width * style.Over(plain).size / text.fontSize; }

    void Emit(char16_t c, float step) {
        out.wrappedCharacters.push_back(style.Over(plain));
        out.wrappedCharacters.back().character = c;
        out.fCurrLineWidth += text.useKerning ? Scaled(step) : text.fontSize;
        lineCharacters++;
        if (c == ' ') return;
        out.realCharacterCount++;
        widthWithoutBlanks = out.fCurrLineWidth;
    }

    void CountLine() {
        out.maxLineLength = std::max(out.maxLineLength, out.fCurrLineWidth);
        out.maxLineCharacterCount = std::max(out.maxLineCharacterCount, lineCharacters);
        out.maxLineCharacterCountList.push_back(std::exchange(lineCharacters, 0));
    }

    void BreakLine(CharOutput lineFeed) {
        lineFeed.character = '\n';
        out.wrappedCharacters.push_back(lineFeed);
        out.lineLengthArr.push_back(out.fCurrLineWidth);
        CountLine();
        const bool buttonGoesOn = CutSpans();
        out.extraLineCount++;
        out.fCurrLineWidth = widthWithoutBlanks = 0;
        remaining = region.regionWidth;
        if (const auto blank = font.Find(' '); blank && buttonGoesOn)
            for (int i = 0; i < 2; i++) {
                Emit(' ', Step(*blank));
                remaining -= Step(*blank);
            }
    }

    // Spans of buttons.

    void OpenSpan(ButtonType type) {
        CommonButtonCreateData& part = openSpans.emplace_back();
        part.m_eType = type;
        part.m_nCurrLine = out.m_nCurrLine();
        part.m_fStartPos = out.fCurrLineWidth;
        part.span = static_cast<int>(spanTexts.size());
        spanTexts.emplace_back();
    }

    void PadButton() {
        for (int i = 0; i < 2; i++) Place(' ');
        widthWithoutBlanks = out.fCurrLineWidth;
    }

    void Feed(char16_t c) {
        if (c == ' ') return;
        for (CommonButtonCreateData& part : openSpans) {
            part.m_strData_Part += Text::FromCode(c);
            spanTexts[part.span] += Text::FromCode(c);
        }
    }

    void Finish(CommonButtonCreateData part, float extraRoom) {
        if (text.prose && part.m_strData_Part.empty()) return; // its first word moved to the next line
        part.m_fEndPos = out.fCurrLineWidth + extraRoom;
        out.m_CommonButtonWaitingList.push_back(std::move(part));
    }

    void CloseSpan() {
        Finish(std::move(openSpans.back()), 0);
        openSpans.pop_back();
    }

    /// Ends the open parts at the end of the line and continues them on the next one. Returns true if one of them is a
    /// visible button.
    bool CutSpans() {
        bool visible = false;
        for (auto part = openSpans.rbegin(); part != openSpans.rend(); ++part) {
            const bool sprite = part->m_eType == ButtonType::SPRITE;
            Finish(*part, sprite ? 2 * m_fCustomEndSpace : 0);
            part->m_strData_Part.clear();
            part->m_fStartPos = 0;
            part->m_nCurrLine++;
            visible |= sprite;
        }
        return visible;
    }

    WrappedText& out;
    const TextProperties& text;
    const SizedFont& font;
    const TextRegion& region;
    const std::u16string source;
    const CharOutput plain;

    size_t next = 0;
    bool stopped = false;
    RunningStyle style;
    float remaining, widthWithoutBlanks = 0;
    int lineCharacters = 0, skippedSpans = 0;
    std::vector<CommonButtonCreateData> openSpans;
    std::vector<std::string> spanTexts;
};

} // namespace

float WrappedText::PrepareText(const TextProperties& text, const SizedFont& font, char16_t reference,
                               const TextRegion& region) {
    const GlyphShape shape = font.Find(reference).value_or(GlyphShape{});
    const auto orFontSize = [&](float measure) { return measure != 0 ? measure : text.fontSize; };
    lineHeight = orFontSize(shape.maxY - shape.minY);
    charWidth = orFontSize(text.useKerning ? 0 : shape.width);
    baseLineMultiplier = orFontSize(shape.maxY) / lineHeight;

    const bool shrinks = region.mode == TextWrapMode::AutoScaling && !region.calculatedSize;
    float size = region.calculatedSize.value_or(text.charSize);
    for (;;) {
        Cleanup();
        fCurrLineWidth = 0;
        Pass(*this, text, font, region).Run(size);
        const float widest = text.prose ? maxLineLength * size * 10 : maxLineLength;
        const bool fits =
            widest <= region.regionWidth && ValidateHeightSize(size, LineAdvance(text) / lineHeight, region.maxHeight);
        const float smaller = std::max(size - shrinkStep, region.lowWaterMark);
        if (!shrinks || fits || !(smaller < size) || smaller <= 0) return size;
        size = smaller;
    }
}

void WrappedText::Cleanup() {
    wrappedCharacters.clear();
    lineLengthArr.clear();
    maxLineCharacterCountList.clear();
    m_CommonButtonWaitingList.clear();
    realCharacterCount = extraLineCount = maxLineCharacterCount = 0;
    maxLineLength = 0;
}

float WrappedText::LineAdvance(const TextProperties& text) const {
    return std::max(lineHeight * text.lineSpacing, text.prose ? proseLineAdvance * text.fontSize : 0);
}

float WrappedText::LineIndent(TextAlignment alignment, size_t line) const {
    return line < lineLengthArr.size() ? static_cast<int>(alignment) * 0.5f * (maxLineLength - lineLengthArr[line]) : 0;
}

std::string WrappedText::PlainText() const {
    std::u16string units;
    for (const CharOutput& each : wrappedCharacters) units += each.character;
    return Text::FromUnits(units);
}
