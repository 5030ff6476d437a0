/*
 * Switches between alternative objects by hiding the current one and activating another.
 */
#include "ground/ui/widgets/text/StyleView.h"

#include "engine/Fields.h"
#include "engine/SceneObject.h"

COMPONENT(StyleView);

void StyleView::NameFields(Fields& f) {
    f("m_nCurrStyle", m_nCurrStyle);
    f.Optional("m_StyleList", m_StyleList);
}

void StyleView::Init() {
    for (int style = 0; style < std::ssize(m_StyleList); style++) Show(style, false);
    // Has to be forced, as the index is already the current one and the call would otherwise
    // return with everything hidden. An invalid index does leave everything hidden.
    ChangeStyle(m_nCurrStyle, true);
}

void StyleView::ChangeStyle(int nStyle, bool bForced) {
    if (nStyle < 0 || nStyle >= std::ssize(m_StyleList) || (!bForced && nStyle == m_nCurrStyle)) return;
    Show(m_nCurrStyle, false);
    m_nCurrStyle = nStyle;
    Show(nStyle, true);
}

void StyleView::Show(int style, bool on) {
    if (style >= 0 && style < std::ssize(m_StyleList) && m_StyleList[style]) m_StyleList[style]->SetActive(on);
}
