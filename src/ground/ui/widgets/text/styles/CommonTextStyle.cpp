#include "ground/ui/widgets/text/styles/CommonTextStyle.h"

#include "ground/core/edition/Project.h"

namespace {

using enum E_COMMON_TEXTLAYOUT_STYLE;
using enum TextAnchor;
using enum TextAlignment;

constexpr std::string_view designFont = "NANUMBARUNGOTHICBOLD";
constexpr bool on = true, off = false;

struct Rgb : Color {
    constexpr Rgb(int hex) : Color{(hex >> 16) / 255.f, (hex >> 8 & 255) / 255.f, (hex & 255) / 255.f, 1} {}
    constexpr Rgb(float r, float g, float b) : Color{r, g, b, 1} {}
};
struct Outline {
    bool enabled;
    Rgb color;
    float width;
    bool highQuality = true;
};

constexpr CommonTextStyle StyleRow(E_COMMON_TEXTLAYOUT_STYLE key, float charSize, TextAnchor anchor,
                                   TextAlignment alignment, float lineSpacing, Rgb color, Outline outline,
                                   float shadowY) {
    return {key, designFont, 32, charSize, anchor, alignment, lineSpacing, 0, color, color, false, Rgb(0),
            {0, shadowY, 0}, outline.enabled, outline.color, outline.width, outline.highQuality};
}
constexpr CommonTextStyle Large(CommonTextStyle style, float fontSize, Rgb bottom) {
    style.m_fFontSize = fontSize;
    style.m_BottomColor = bottom;
    return style;
}
constexpr CommonTextStyle Thai(std::string_view font, CommonTextStyle style) {
    style.m_strFontName = font;
    return style;
}

// Key, character size, anchor, alignment, line spacing, colour, outline, y of the shadow. Local chat messages have a
// light blue, as their panel is dark.
constexpr CommonTextStyle m_StyleList[] = {
    StyleRow(COMMON_BUTTON, 0.09f, MiddleCenter, Center, 1, 0xFFFFFF, {on, 0x9A7225, 2}, 0),
    StyleRow(COMMON_TITLE, 0.1f, MiddleCenter, Center, 1, 0xFFFFFF, {on, 0x000000, 2}, 0),
    StyleRow(COMMON_SIDETAP_ON, 0.09f, MiddleCenter, Center, 1, 0xFFFFFF, {off, 0x000000, 2}, 0),
    StyleRow(COMMON_SIDETAP_OFF, 0.09f, MiddleCenter, Center, 1, 0xC7C3A6, {off, 0x000000, 2}, 0),
    StyleRow(COMMON_MAINTAP_ON, 0.09f, MiddleCenter, Center, 1, 0x000000, {off, 0x000000, 2}, 0),
    StyleRow(COMMON_MAINTAP_OFF, 0.09f, MiddleCenter, Center, 1, 0xC7C3A6, {off, 0x000000, 2}, 0),
    StyleRow(COMMON_SUBTITLE_MAIN, 0.1f, MiddleLeft, Center, 1, 0x443411, {off, 0x000000, 2}, 0),
    StyleRow(ITEMBOOK_DETAIL_DESCRIPTION, 0.08f, UpperCenter, Left, 1, 0x656259, {off, 0x000000, 2}, 0),
    StyleRow(ITEMBOOK_DETAIL_ITEM_TITLE, 0.088f, MiddleLeft, Center, 1, 0xFFFFFF, {on, 0x000000, 2}, 0),
    StyleRow(ITEMBOOK_DETAIL_SUBTITLE, 0.09f, MiddleLeft, Center, 1, 0x443411, {off, 0x000000, 2}, 0),
    StyleRow(ITEMBOOK_DETAIL_NUMBER, 0.088f, MiddleCenter, Center, 1, 0xFFFFFF, {on, 0x000000, 2}, 0),
    StyleRow(MAKE_DETAIL_SUBTITLE, 0.085f, MiddleCenter, Center, 1, 0x443411, {off, 0x000000, 2}, 0),
    StyleRow(MAKE_DETAIL_SLOT_ITEMNAME, 0.09f, MiddleLeft, Center, 1, 0x000000, {off, 0x000000, 2}, 0),
    StyleRow(MAKE_DETAIL_SLOT_NEEDCOUNT, 0.09f, MiddleCenter, Center, 1, 0x000000, {off, 0x000000, 2}, 0),
    StyleRow(COMMON_MARQUEE_TEXT, 0.08f, MiddleLeft, Center, 1, 0xFFFFFF, {on, 0x000000, 2}, 0),
    StyleRow(SOCIALMOTION_SHOP_TAP_ON, 0.085f, LowerCenter, Center, 1, 0x000000, {off, 0x000000, 0.3f, false}, -1),
    StyleRow(SOCIALMOTION_SHOP_TAP_OFF, 0.085f, LowerCenter, Center, 1, 0x7A746A, {off, 0x000000, 0.3f, false}, -1),
    StyleRow(SOCIALMOTION_SLOT_NAME, 0.072f, MiddleCenter, Center, 1, 0xFFFFFF, {on, 0x000000, 2}, 0),
    StyleRow(PAPER_LINE_VALUE_BASIC_LEFT, 0.073f, MiddleLeft, Center, 1, 0x443411, {off, 0x000000, 2}, 0),
    StyleRow(PAPER_LINE_VALUE_BASIC_RIGHT, 0.073f, MiddleRight, Center, 1, 0x443411, {off, 0x000000, 2}, 0),
    Large(StyleRow(PUSHBAR_TITLE, 0.055f, MiddleRight, Center, 1, 0xFFFFFF, {on, 0x000000, 2.625f}, -1), 70, 0xFFFF00),
    StyleRow(PUSHBAR_PARTY_TITLE, 0.062f, MiddleCenter, Center, 1, 0xFFFFFF, {off, 0x000000, 2}, 0),
    StyleRow(COMMON_OUTLINE_BLUE, 0.09f, MiddleCenter, Center, 1, 0xFFFFFF, {on, 0x1D788B, 2}, 0),
    StyleRow(COMMON_OUTLINE_BLACK, 0.09f, MiddleCenter, Center, 1, 0xFFFFFF, {on, 0x7A7979, 2}, 0),
    StyleRow(CHATTING_MAINTAP_OFF, 0.09f, MiddleCenter, Center, 1, 0xB9BABB, {off, 0x000000, 2}, 0),
    StyleRow(CHATTING_SUBTITLE, 0.08f, MiddleLeft, Center, 1, 0xFFFFFF, {on, 0x000000, 2}, 0),
    StyleRow(CHATTING_LINE_SYSTEM, 0.08f, UpperLeft, Left, 1.3f, 0xFFFFFF, {on, 0x000000, 0.1f}, -1),
    StyleRow(CHATTING_LINE_NORMAL_ALL, 0.08f, UpperLeft, Left, 1.3f, 0xFFFFFF, {on, 0x000000, 0.1f}, -1),
    StyleRow(CHATTING_LINE_PARTY_ALL, 0.08f, UpperLeft, Left, 1.3f, 0x53F1FF, {on, 0x000000, 0.1f}, -1),
    StyleRow(CHATTING_LINE_GUILD_ALL, 0.08f, UpperLeft, Left, 1.3f, 0x48FF00, {on, 0x000000, 0.1f}, -1),
    StyleRow(CHATTING_LINE_WHISPHER_ALL, 0.08f, UpperLeft, Left, 1.3f, 0xFF3B9C, {on, 0x000000, 0.1f}, -1),
    StyleRow(CHATTING_LINE_LOCAL_ALL, 0.08f, UpperLeft, Left, 1.3f, 0x6EA8FF, {on, 0x000000, 0.1f}, -1),
    StyleRow(CHATTING_LINE_NORMAL_ME, 0.08f, UpperLeft, Left, 1.3f, 0xB1B1B1, {on, 0x000000, 0.1f}, -1),
    StyleRow(CHATTING_LINE_PARTY_ME, 0.08f, UpperLeft, Left, 1.3f, 0x8BFFFF, {on, 0x000000, 0.1f}, -1),
    StyleRow(CHATTING_LINE_GUILD_ME, 0.08f, UpperLeft, Left, 1.3f, 0x80F852, {on, 0x000000, 0.1f}, -1),
    StyleRow(CHATTING_LINE_WHISPHER_ME, 0.08f, UpperLeft, Left, 1.3f, 0xFF84C7, {on, 0x000000, 0.1f}, -1),
    StyleRow(CHATTING_LINE_LOCAL_ME, 0.08f, UpperLeft, Left, 1.3f, 0x9DC4FF, {on, 0x000000, 0.1f}, -1),
    StyleRow(CHATTING_INPUT, 0.09f, MiddleLeft, Left, 1, 0xFFFFFF, {off, 0x000000, 0.1f}, -1),
    StyleRow(COMMON_BUTTON_008, 0.08f, MiddleCenter, Center, 1, 0xFFFFFF, {on, 0x9A7225, 2}, 0),
    StyleRow(PARTY_MEMEBER_SLOT_INFO, 0.09f, MiddleLeft, Center, 1, 0xFFFFFF, {on, 0x000000, 2}, 0),
    StyleRow(LIST_COUNT, 0.12f, LowerLeft, Center, 1, 0xFFFFFF, {on, {0.4779412f, 0.4779412f, 0.4779412f}, 2.25f}, -1),
    StyleRow(COMMON_DETAIL_INFO_MAIN, 0.07f, MiddleLeft, Left, 1, 0x8C886C, {off, 0x563F00, 2.25f}, -1),
    Thai("NotoSansThaiUI-Regular",
         StyleRow(NORMAL_MENU, 0.07f, MiddleCenter, Center, 1, 0xFFFFFF, {on, 0x000000, 2.25f}, -1)),
    Thai("NotoSansThai-Bold",
         StyleRow(SHORT_CUT_UI, 0.07f, MiddleCenter, Center, 1, 0xFFFFFF, {on, 0x000000, 2.25f}, -1)),
    StyleRow(DUEL_TEXT, 0.09f, MiddleCenter, Center, 1, 0xFFFFFF, {on, {0.8014706f, 0.241f, 0.2651925f}, 2.25f}, -1),
    StyleRow(DUEL_TEXT_BLOCKED, 0.09f, MiddleCenter, Center, 1, 0x666666,
             {on, {0.4338235f, 0.03508868f, 0.05229996f}, 2.25f}, -1),
    StyleRow(CHATTING_PORTRAIT_LINE_SYSTEM, 0.2f, UpperLeft, Left, 1.5f, 0xFFFFFF, {on, 0x000000, 1.8f}, -1),
    StyleRow(CHATTING_PORTRAIT_LINE_NORMAL_ALL, 0.2f, UpperLeft, Left, 1.5f, 0xFFFFFF, {on, 0x000000, 1.8f}, -1),
    StyleRow(CHATTING_PORTRAIT_LINE_PARTY_ALL, 0.2f, UpperLeft, Left, 1.5f, 0x53F1FF, {on, 0x000000, 1.8f}, -1),
    StyleRow(CHATTING_PORTRAIT_LINE_GUILD_ALL, 0.2f, UpperLeft, Left, 1.5f, 0x48FF00, {on, 0x000000, 1.8f}, -1),
    StyleRow(CHATTING_PORTRAIT_LINE_WHISPHER_ALL, 0.2f, UpperLeft, Left, 1.5f, 0xFF3B9C, {on, 0x000000, 1.8f}, -1),
    StyleRow(CHATTING_PORTRAIT_LINE_LOCAL_ALL, 0.2f, UpperLeft, Left, 1.5f, 0x6EA8FF, {on, 0x000000, 1.8f}, -1),
    StyleRow(CHATTING_PORTRAIT_LINE_NORMAL_ME, 0.2f, UpperLeft, Left, 1.5f, 0xB1B1B1, {on, 0x000000, 1.8f}, -1),
    StyleRow(CHATTING_PORTRAIT_LINE_PARTY_ME, 0.2f, UpperLeft, Left, 1.5f, 0x8BFFFF, {on, 0x000000, 1.8f}, -1),
    StyleRow(CHATTING_PORTRAIT_LINE_GUILD_ME, 0.2f, UpperLeft, Left, 1.5f, 0x80F852, {on, 0x000000, 1.8f}, -1),
    StyleRow(CHATTING_PORTRAIT_LINE_WHISPHER_ME, 0.2f, UpperLeft, Left, 1.5f, 0xFF84C7, {on, 0x000000, 1.8f}, -1),
    StyleRow(CHATTING_PORTRAIT_LINE_LOCAL_ME, 0.2f, UpperLeft, Left, 1.5f, 0x9DC4FF, {on, 0x000000, 1.8f}, -1),
    StyleRow(CHATTING_LANDSCAPE_MEGAPHONE, 0.08f, UpperLeft, Left, 1.3f, {1, 0.607f, 0.945f}, {on, 0x000000, 0.1f}, -1),
    StyleRow(CHATTING_LANDSCAPE_LUXURY_MEGAPHONE, 0.08f, UpperLeft, Left, 1.3f, {0.98f, 0.952f, 0.262f},
             {on, 0x000000, 0.1f}, -1),
    StyleRow(CHATTING_PORTRAIT_MEGAPHONE, 0.2f, UpperLeft, Left, 1.3f, {1, 0.607f, 0.945f}, {on, 0x000000, 0.1f}, -1),
    StyleRow(CHATTING_PORTRAIT_LUXURY_MEGAPHONE, 0.2f, UpperLeft, Left, 1.3f, {0.98f, 0.952f, 0.262f},
             {on, 0x000000, 0.1f}, -1),
};

const CommonTextStyle* FindStyle(E_COMMON_TEXTLAYOUT_STYLE key) {
    const auto style = std::ranges::find(m_StyleList, key, &CommonTextStyle::m_eStyle);
    if (style == std::end(m_StyleList)) return nullptr;
    const bool inEdition = style->m_strFontName == designFont ||
                           Project::ContainProjectType(ProjectType::Marlowe_TH, ProjectType::Marlowe_SEA);
    return inEdition ? style : nullptr;
}

} // namespace

const CommonTextStyle& CommonTextStyle::GetStyle(E_COMMON_TEXTLAYOUT_STYLE style) {
    const CommonTextStyle* found = FindStyle(style);
    return found ? *found : *FindStyle(COMMON_BUTTON);
}

bool CommonTextStyle::HasStyle(E_COMMON_TEXTLAYOUT_STYLE style) { return FindStyle(style); }

void CommonTextStyle::ApplyTo(TextProperties& properties, float sizeFactor) const {
    properties.fontSize = static_cast<int>(m_fFontSize);
    properties.charSize = m_fCharSize * sizeFactor;
    properties.textAnchor = m_eTextAnchor;
    properties.textAlignment = m_eTextAlignment;
    properties.lineSpacing = m_fLineSpaceing;
    properties.characterExtraSpacing = m_fCharacterSpacing;
    properties.fontColorTop = m_TopColor;
    properties.fontColorBottom = m_BottomColor;
    properties.enableShadow = m_bEnableShadow;
    properties.shadowColor = m_ShadowColor;
    properties.shadowDistance = m_vShadowDistance;
    properties.enableOutline = m_bEnableOutline;
    properties.outlineColor = m_OutlineColor;
    properties.outLineWidth = m_fOutlineWidth;
    properties.highQualityOutline = m_bHighQuality;
}
