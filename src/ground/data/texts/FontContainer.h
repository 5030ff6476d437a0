#pragma once
#include "ground/core/Singleton.h"

class Font;
class Shader;

/// A text component as FontContainer sees it.
class IUpdatableFont {
public:
    virtual void SetFontType(std::shared_ptr<Font> newFont) = 0;
    virtual std::shared_ptr<Font> GetFontType() const = 0;
    virtual bool IsDirty() const = 0;
    virtual void ForceRebuild() = 0;

protected:
    ~IUpdatableFont() = default;
};

/// A text component's place in one of FontContainer's lists; a member of the component, so that it leaves with it.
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

/// The fonts of the edition's languages, and the texts that are drawn with them. It comes with the first text.
class FontContainer : public SingletonGameObject<FontContainer> {
public:
    /// The font of that name, else the edition's, else the default one. The font that the designs name stands for the
    /// edition's.
    static std::shared_ptr<Font> GetFont(std::string_view name);
    static std::shared_ptr<Font> DefaultArial();
    static const Shader* DefaultTextShader();
    /// The edition's font for the current language, or for its first one.
    static std::string GetProjectFontName();
    /// The same until the language changes.
    static const std::string& ProjectFontName();

    /// Every live text: gets the font of a new language, and is rebuilt with its font's texture.
    static void EnlistItem(FontListNode& node);
    static void DelistItem(FontListNode& node);
    /// The enabled texts: rebuilt after the frame's updates when they are dirty.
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
