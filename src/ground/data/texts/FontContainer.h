#pragma once
#include "ground/core/Singleton.h"

class Font;
class Shader;

/// The interface of a text component for FontContainer.
class IUpdatableFont {
public:
    virtual void SetFontType(std::shared_ptr<Font> newFont) = 0;
    virtual std::shared_ptr<Font> GetFontType() const = 0;
    virtual bool IsDirty() const = 0;
    virtual void ForceRebuild() = 0;

protected:
    ~IUpdatableFont() = default;
};

/// The entry of a text component in one of FontContainer's lists. It is a member of the component, so it removes itself
/// from the list when the component is destroyed.
class FontListNode {
public:
    explicit FontListNode(IUpdatableFont* item) : item(item) {}
    FontListNode(const FontListNode&) = delete;
    ~FontListNode();

private:
    friend class FontList;
    IUpdatableFont* item;
    class FontList* list = nullptr;
    size_t place = 0;
};

/// The fonts of the edition's languages, and the texts drawn with them. Created with the first text.
class FontContainer : public SingletonGameObject<FontContainer> {
public:
    /// Returns the font with that name, or else the edition's font, or else the default one. The name used in the UI
    /// designs also means the edition's font.
    static std::shared_ptr<Font> GetFont(std::string_view name);
    static std::shared_ptr<Font> DefaultArial();
    static const Shader* DefaultTextShader();
    /// The edition's font for the current language; if there is none, for its first language.
    static std::string GetProjectFontName();
    /// The result of GetProjectFontName, cached until the language changes.
    static const std::string& ProjectFontName();

    /// Every live text is listed here. It gets the font of a new language, and is rebuilt when its font's texture is.
    static void EnlistItem(FontListNode& node);
    static void DelistItem(FontListNode& node);
    /// Enabled texts are also listed here. They are rebuilt after the frame's updates if they are dirty.
    static void EnlistListner(FontListNode& node);
    static void DelistListner(FontListNode& node);

    void OnWake() override;
    void OnStart() override { OnChangedLanguage(); }
    void OnEnable() override;
    void OnDisable() override;
    void OnAfterFrame() override;

protected:
    void OnDestroyCall() override;

private:
    void OnChangedLanguage();
    void OnTextureRebuilt(const Font& font);
};
