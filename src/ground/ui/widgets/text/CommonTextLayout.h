#pragma once
#include "engine/Format.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/text/styles/CommonTextStyle.h"

/// Gives a text mesh a built-in style, and its text by id. Templates make both with "Label" (Label.h).
class CommonTextLayout : public Component {
public:
    /// Moves an object onto a button inside the text, once the interface's resources are there.
    struct Command {
        int index = 0;
        Ref<SceneObject> target;
        void NameFields(Fields& f);
    };

    Ref<CustomTextMesh> g_TextMesh;
    E_COMMON_TEXTLAYOUT_STYLE g_eStyle = E_COMMON_TEXTLAYOUT_STYLE::NONE;
    const CommonTextStyle* m_Style = nullptr; // the last one applied
    int g_nLanguageID = 0;
    bool m_bAutoInit_TextLayout = false; // applies g_eStyle at its start
    bool m_bAutoInit_LanguageID = false; // shows g_nLanguageID at its start, unless a text was set by then
    std::vector<Command> CommandList;

    void SetText(std::string_view strText, bool bRefreshImmediately = false);
    void SetText(int nLanguageID, bool bRefreshImmediately = false);
    template <class... Args>
    void SetTextFormat(std::string_view format, const Args&... args) {
        SetText(Format(format, args...));
    }

    /// A key without a style changes nothing.
    void SetStyle(E_COMMON_TEXTLAYOUT_STYLE eStyle, float fFontSizeX = 1);
    void SetStyle() { SetStyle(g_eStyle); }

    void SetTextWrapMode(TextWrapMode eWrapMode) { g_TextMesh->SetOverflowOptions(eWrapMode); }
    // In font units; they count from the next rebuild on.
    void SetTextArea(float fWidth, float fHeight) { g_TextMesh->textArea = {fWidth, fHeight}; }
    void SetTextAreaX(float fWidth) { g_TextMesh->textArea.x = fWidth; }
    void SetTextAreaY(float fHeight) { g_TextMesh->textArea.y = fHeight; }

    void SetSprite(int nIndex, Ref<Component> spriteTarget) { g_TextMesh->SetSprite(nIndex, spriteTarget); }
    void MatchCommonButton(int nIndex, Ref<SceneObject> trTarget) { g_TextMesh->MatchCommonButton(nIndex, trTarget); }
    void ExecuteCommands();

    void NameFields(Fields& f) override;
    void OnStart() override;
};
