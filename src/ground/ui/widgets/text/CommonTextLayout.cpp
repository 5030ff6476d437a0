/*
 * Connects a text mesh with a style, a text id and the objects to be placed on its inline buttons.
 * On start it applies what the flags ask for, then runs the commands at once or waits for the end
 * of the bundle download. Changes are passed on to g_TextMesh, which does the layout and drawing.
 */
#include "ground/ui/widgets/text/CommonTextLayout.h"

#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

COMPONENT(CommonTextLayout);

void CommonTextLayout::Command::NameFields(Fields& f) {
    f("index", index);
    f("target", target);
}

void CommonTextLayout::NameFields(Fields& f) {
    f("g_TextMesh", g_TextMesh);
    f("g_eStyle", g_eStyle);
    f("g_nLanguageID", g_nLanguageID);
    f("m_bAutoInit_TextLayout", m_bAutoInit_TextLayout);
    f("m_bAutoInit_LanguageID", m_bAutoInit_LanguageID);
    f("CommandList", CommandList);
}

void CommonTextLayout::OnStart() {
    if (m_bAutoInit_TextLayout) SetStyle();
    if (m_bAutoInit_LanguageID) g_TextMesh->SetInitialText(g_nLanguageID);
    if (CommandList.empty()) return;
    if (OrvaneUIManager::Instance()->g_bCanLoad) ExecuteCommands();
    else BundlePatchManager::Instance()->OnDownloadEndAssetBundles.Add(this, &CommonTextLayout::ExecuteCommands);
}

void CommonTextLayout::SetText(std::string_view strText, bool bRefreshImmediately) {
    g_TextMesh->SetText(strText);
    if (bRefreshImmediately) g_TextMesh->ForceRebuild();
}

void CommonTextLayout::SetText(int nLanguageID, bool bRefreshImmediately) {
    g_nLanguageID = nLanguageID;
    SetText(cText::GetText(nLanguageID), bRefreshImmediately);
}

void CommonTextLayout::SetStyle(E_COMMON_TEXTLAYOUT_STYLE eStyle, float fFontSizeX) {
    if (!CommonTextStyle::HasStyle(eStyle)) return;
    g_eStyle = eStyle;
    m_Style = &CommonTextStyle::GetStyle(eStyle);
    // SetFontType rebuilds the mesh at once, so it is called only if the font differs.
    if (g_TextMesh->properties.fontName != m_Style->m_strFontName)
        g_TextMesh->SetFontType(FontContainer::GetFont(m_Style->m_strFontName));
    m_Style->ApplyTo(g_TextMesh->properties, fFontSizeX);
    // ApplyTo writes to the properties directly, which doesn't mark the mesh as dirty.
    g_TextMesh->Changed();
}

void CommonTextLayout::ExecuteCommands() {
    BundlePatchManager::Instance()->OnDownloadEndAssetBundles.RemoveOwner(this);
    // Inline buttons are created during a rebuild, and only if the UI resources are loaded. An
    // earlier rebuild may have left them out, and the commands below would find nothing.
    g_TextMesh->ForceRebuild();
    for (const Command& command : CommandList) MatchCommonButton(command.index, command.target);
}
