#include "game/chat/ui/BFChattingUIView.h"

#include "engine/Pixels.h"
#include "engine/Template.h"
#include "game/chat/ui/ChattingTemplate.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(BFChattingUIView);

void BFChattingUIView::NameFields(Fields& f) {
    f("lineTemplate", lineTemplate);
    f("invitation", invitation);
    f("maxTemplateCount", maxTemplateCount);
    InPixels(f, "lineHeight", lineHeight);
    f.Action("Click", &BFChattingUIView::Click);
}

void BFChattingUIView::Clear() {
    for (const auto& line : std::exchange(templateInstList, {})) Destroy(&line->Object());
    invitation->SetActive(true);
}

/// Fits a line into the box: shrinks it if it is slightly too long, otherwise cuts it off.
static void Fit(CustomTextMesh& line, const CustomTextMesh& normal) {
    constexpr float smallest = 0.8f, endless = 1e5f;
    line.SetSize(normal.Size());
    line.textArea.x = endless;
    const float room = normal.textArea.x * normal.Size(), share = room / std::max(line.GetTextWidth(), room);
    if (share >= smallest) return line.SetSize(normal.Size() * share);
    line.textArea.x = normal.textArea.x;
    line.Changed();
}

void BFChattingUIView::AddChat(const ChatData& line) {
    invitation->SetActive(false);
    if (std::ssize(templateInstList) < maxTemplateCount)
        templateInstList.push_back(Instantiate(lineTemplate, lineTemplate->Object().Parent()));
    else {
        templateInstList.push_back(templateInstList.front());
        templateInstList.pop_front();
    }
    CustomTextMesh& newest = *templateInstList.back();
    newest.Object().SetActive(true);
    newest.SetText(SenderPart(line, false) + line.m_Data.m_strChat);
    Fit(newest, *lineTemplate);
    const CommonTextStyle& style = CommonTextStyle::GetStyle(ChatType::StyleOf(line, E_CHAT_INIT_TYPE::MAIN));
    newest.SetColor(style.m_TopColor, style.m_BottomColor);

    const Vector3 bottom = lineTemplate->Object().LocalPosition();
    for (int i = 0, count = static_cast<int>(templateInstList.size()); i < count; i++)
        MoveLocally(templateInstList[i]->Object(),
                    {bottom.x, bottom.y + lineHeight * static_cast<float>(count - 1 - i)});
}
