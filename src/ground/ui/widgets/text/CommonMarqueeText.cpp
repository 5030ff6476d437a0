/*
 * Scrolls a line of text without end by moving two copies of it and swapping their roles. Init
 * sets and measures the text and places the copies; Play then starts the Scroll routine, which
 * moves both until the front one has left and goes behind the other. Scroll relies on the widths
 * that Init stores, so Init has to come before Play.
 */
#include "ground/ui/widgets/text/CommonMarqueeText.h"

#include "engine/BoxCollider.h"
#include "engine/Clock.h"
#include "engine/draw/ClipRect.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"

COMPONENT(CommonMarqueeText);

static void Shift(const CommonTextLayout& copy, float by) {
    copy.Object().SetLocalPosition(copy.Object().LocalPosition() + Vector3{by, 0, 0});
}

// The result is a multiple of the text's width, which CalcSpace turns into a distance: at a width
// of 300, HALF_BLOCK gives a gap of 150.
void CommonMarqueeSpace::SetSpace(float fCustomSpace) {
    using enum E_COMMONM_MARQUEE_SPACE_TYPE;
    switch (m_eSpaceType) {
    case NO_SPACE: m_fCustomSpace = 0; break;
    case ONE_BLOCK: m_fCustomSpace = 1; break;
    case CUSTOM: m_fCustomSpace = fCustomSpace; break;
    case HALF_BLOCK: m_fCustomSpace = 0.5f; break;
    }
}

void CommonMarqueeText::NameFields(Fields& f) {
    f("m_textMain", m_textMain);
    f("m_textTail", m_textTail);
    f("m_collMainArea", m_collMainArea);
}

void CommonMarqueeText::Init(int nLanguageId, CommonMarqueeSpace Space) { Init(cText::GetText(nLanguageId), Space); }

void CommonMarqueeText::Init(std::string_view strText, CommonMarqueeSpace Space) {
    m_textMain->SetText(strText, true);
    m_textTail->SetText(strText, true);
    m_textMain->Object().SetActive(true);
    // Stays hidden until Scroll starts, so a text that doesn't scroll is shown once.
    m_textTail->Object().SetActive(false);

    m_fTextMeshWidth = m_textMain->g_TextMesh->GetTextMeshWidth();
    Space.CalcSpace(m_fTextMeshWidth);
    m_fOneBlockWidth = m_fTextMeshWidth + Space.m_fSpace;
    m_textMain->Object().SetLocalPosition({1, 0, 0});
    m_textTail->Object().SetLocalPosition({m_fOneBlockWidth, 0, 0});

    auto view = Object().Get<ClipRect>();
    if (!view) view = Object().Add<ClipRect>();
    view->size = {m_collMainArea->size.x, 3 * m_textMain->g_TextMesh->GetTextMeshHeight()}; // clips only the sides
    view->center = {view->size.x / 2, 0};
}

void CommonMarqueeText::Play(float fSpeed, float fDelayTime) {
    // Without this, a second Play would leave two routines moving the copies, at double the speed.
    Stop();
    m_fSpeed = fSpeed;
    CoroutineManager::Instance()->AddCoroutine(this, Scroll(fDelayTime));
}

void CommonMarqueeText::PlayAuto(float fSpeed, float fDelayTime) {
    if (m_textMain->g_TextMesh->GetTextMeshWidth() > m_collMainArea->size.x) return Play(fSpeed, fDelayTime);
    Stop();
    Reset();
}

void CommonMarqueeText::Stop() {
    if (const auto runner = CoroutineManager::Instance()) runner->RemoveAllCoroutines(this);
}

void CommonMarqueeText::SetTextColor(Color color) {
    m_textMain->g_TextMesh->SetColor(color);
    m_textTail->g_TextMesh->SetColor(color);
}

Routine CommonMarqueeText::Scroll(float delay) {
    m_textTail->Object().SetActive(true);
    if (delay > 1e-8f) co_yield CoroutineManager::Wait(delay);
    for (;;) {
        Shift(*m_textMain, -m_fSpeed * Clock::FixedStep());
        Shift(*m_textTail, -m_fSpeed * Clock::FixedStep());
        if (CheckLine()) {
            // The swap comes first because Reset moves m_textTail, which must be the copy that has
            // just left. With a width of 100 and a block of 200, it goes from about -100 to 300,
            // while the new front copy is at about 99.
            std::swap(m_textMain, m_textTail);
            Reset();
        }
        co_yield nullptr;
    }
}

bool CommonMarqueeText::CheckLine() const { return m_textMain->Object().LocalPosition().x <= -m_fTextMeshWidth; }
void CommonMarqueeText::Reset() { Shift(*m_textTail, 2 * m_fOneBlockWidth); }
