#include "ground/data/texts/FontContainer.h"

#include "engine/Resources.h"
#include "engine/Text.h"
#include "engine/draw/Font.h"
#include "ground/core/Debugs.h"
#include "ground/core/edition/Project.h"
#include "ground/core/settings/UserGameSettings.h"

#include <map>

COMPONENT(FontContainer);

/// A list of texts in the order in which they were added. Adding and removing take constant time, even during a loop
/// over the list.
class FontList {
public:
    void Add(FontListNode& node) {
        if (node.list) return;
        if (!walks && gaps > nodes.size() / 2) CloseGaps();
        node.list = this;
        node.place = nodes.size();
        nodes.push_back(&node);
    }
    void Remove(FontListNode& node) {
        if (node.list != this) return;
        node.list = nullptr;
        nodes[node.place] = nullptr;
        gaps++;
    }
    void Clear() {
        for (FontListNode* node : nodes)
            if (node) Remove(*node);
    }
    /// An exception from one text doesn't stop the loop.
    template <class F>
    void Each(F visit) {
        walks++;
        for (size_t i = 0; i < nodes.size(); i++) try {
                if (nodes[i]) visit(*nodes[i]->item);
            } catch (...) {
                PlatformLog::CurrentException("text");
            }
        walks--;
    }

private:
    void CloseGaps() {
        std::erase(nodes, nullptr);
        for (size_t i = 0; i < nodes.size(); i++) nodes[i]->place = i;
        gaps = 0;
    }
    std::vector<FontListNode*> nodes;
    size_t gaps = 0;
    int walks = 0;
};

FontListNode::~FontListNode() {
    if (list) list->Remove(*this);
}

namespace {

constexpr const char *FontBasePath = "Font/", *designFontName = "NANUMBARUNGOTHICBOLD";

PerRun<std::map<std::string, std::shared_ptr<Font>>> FontDictionary; // by name in lower case
PerRun<std::string> projectFontName, curFontName{designFontName};
PerRun<FontList> allTextItems, updateList;

std::shared_ptr<Font> Cached(std::string_view name) {
    const auto found = FontDictionary->find(Text::ToLower(name));
    return found != FontDictionary->end() ? found->second : nullptr;
}

std::shared_ptr<Font> LoadFont(std::string_view name) {
    const std::string path = FontBasePath + std::string(name);
    return Resources::Has(path, Font::Kind) ? Resources::Load<Font>(path) : nullptr;
}

std::string CurrentLanguagesFont() {
    const auto edition = Project::curProjectInfo();
    return edition ? edition->GetFontName(UserGameSettings::LanguageSetting()) : "";
}

} // namespace

std::shared_ptr<Font> FontContainer::GetFont(std::string_view name) {
    if (name == designFontName && name != *curFontName) name = ProjectFontName();
    if (auto cached = Cached(name)) return cached;
    auto font = LoadFont(name);
    if (!font && name != ProjectFontName()) return GetFont(ProjectFontName());
    if (!font) {
        Debugs::LogError("Cannot find ", name);
        font = DefaultArial();
    }
    font->material->shader = DefaultTextShader();
    return (*FontDictionary)[Text::ToLower(name)] = font;
}

std::shared_ptr<Font> FontContainer::DefaultArial() { return Font::Default(); }
const Shader* FontContainer::DefaultTextShader() { return Shader::Find("Orvane/TextShader"); }

std::string FontContainer::GetProjectFontName() {
    const std::string name = CurrentLanguagesFont();
    const auto edition = Project::curProjectInfo();
    if (!edition) return designFontName;
    return name.empty() && !edition->languageDic.empty() ? edition->languageDic.front().second : name;
}

const std::string& FontContainer::ProjectFontName() {
    if (projectFontName->empty()) *projectFontName = GetProjectFontName();
    return *projectFontName;
}

void FontContainer::EnlistItem(FontListNode& node) {
    if (Instance()) allTextItems->Add(node);
}
void FontContainer::EnlistListner(FontListNode& node) {
    if (Instance()) updateList->Add(node);
}
void FontContainer::DelistItem(FontListNode& node) { allTextItems->Remove(node); }
void FontContainer::DelistListner(FontListNode& node) { updateList->Remove(node); }

void FontContainer::OnWake() { UserGameSettings::onChangedLanguage().Add(this, &FontContainer::OnChangedLanguage); }
void FontContainer::OnEnable() { Font::OnTextureRebuilt().Add(this, &FontContainer::OnTextureRebuilt); }
void FontContainer::OnDisable() { Font::OnTextureRebuilt().Remove(this, &FontContainer::OnTextureRebuilt); }

void FontContainer::OnDestroyCall() {
    allTextItems->Clear();
    updateList->Clear();
}

void FontContainer::OnChangedLanguage() {
    projectFontName->clear();
    *curFontName = CurrentLanguagesFont();
    const auto font = GetFont(*curFontName);
    allTextItems->Each([&](IUpdatableFont& text) { text.SetFontType(font); });
}

void FontContainer::OnTextureRebuilt(const Font& font) {
    allTextItems->Each([&](IUpdatableFont& text) {
        if (text.GetFontType().get() == &font) text.ForceRebuild();
    });
}

void FontContainer::OnAfterFrame() {
    updateList->Each([](IUpdatableFont& text) {
        if (text.IsDirty()) text.ForceRebuild();
    });
}
