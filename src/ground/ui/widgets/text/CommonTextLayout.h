#pragma once
#include "engine/Format.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/text/styles/CommonTextStyle.h"

/// Gives a CustomTextMesh one of the built-in styles, and its text by id. Templates create both with "Label" (Label.h).
class CommonTextLayout : public Component {
public:
    /// Moves an object to the position of a button inside the text, once the UI resources are loaded.
    struct Command {
        int index = 0;
        Ref<SceneObject> target;
        void NameFields(Fields& f);
    };

    Ref<CustomTextMesh> g_TextMesh;
    E_COMMON_TEXTLAYOUT_STYLE g_eStyle = E_COMMON_TEXTLAYOUT_STYLE::NONE;
    const CommonTextStyle* m_Style = nullptr; // the style applied last
    int g_nLanguageID = 0;
    bool m_bAutoInit_TextLayout = false; // apply g_eStyle when the component starts
    bool m_bAutoInit_LanguageID = false; // show g_nLanguageID when the component starts, unless a text was set before
    std::vector<Command> CommandList;

    void SetText(std::string_view strText, bool bRefreshImmediately = false);
    void SetText(int nLanguageID, bool bRefreshImmediately = false);
    template <class... Args>
    void SetTextFormat(std::string_view format, const Args&... args) {
        SetText(Format(format, args...));
    }

    /// Ignores a key without a style.
    void SetStyle(E_COMMON_TEXTLAYOUT_STYLE eStyle, float fFontSizeX = 1);
    void SetStyle() { SetStyle(g_eStyle); }

    void SetTextWrapMode(TextWrapMode eWrapMode) { g_TextMesh->SetOverflowOptions(eWrapMode); }
    // In font units. Takes effect with the next rebuild.
    void SetTextArea(float fWidth, float fHeight) { g_TextMesh->textArea = {fWidth, fHeight}; }
    void SetTextAreaX(float fWidth) { g_TextMesh->textArea.x = fWidth; }
    void SetTextAreaY(float fHeight) { g_TextMesh->textArea.y = fHeight; }

    void SetSprite(int nIndex, Ref<Component> spriteTarget) { g_TextMesh->SetSprite(nIndex, spriteTarget); }
    void MatchCommonButton(int nIndex, Ref<SceneObject> trTarget) { g_TextMesh->MatchCommonButton(nIndex, trTarget); }
    void ExecuteCommands();

    void NameFields(Fields& f) override;
    void OnStart() override;
};
