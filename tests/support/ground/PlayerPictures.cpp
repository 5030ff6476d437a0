#include "engine/BoxCollider.h"
#include "engine/Rects.h"
#include "engine/Scene.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MixedCall.h"
#include "engine/draw/Screen.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/windows/OrvaneUIBoundary.h"
#include "ground/ui/widgets/effects/AnimatedTextShower.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/support/ground/GivenScreen.h"
#include "tests/support/ground/Player.h"
#include "tests/support/ground/Sight.h"

#include <fstream>

using namespace Sight;

namespace {

Rect Grown(const Rect& r, float layoutPixels) {
    const float by = layoutPixels * LayoutPixel();
    return {r.x - by, r.y - by, r.width + 2 * by, r.height + 2 * by};
}

bool Inside(const Rect& inner, const Rect& outer) {
    const Rect room = Grown(outer, 1.5f);
    return inner.x >= room.x && inner.y >= room.y && inner.Right() <= room.Right() && inner.Top() <= room.Top();
}

bool IsParked(const Rect& r) { return !HasArea(Overlap(r, Grown(WholeScreen(), 480))); }

// A sprite as wide or as high as the screen is a background, which may extend beyond it in that direction.
bool SticksOut(Rect r) {
    const Rect screen = WholeScreen();
    if (r.width >= screen.width - 1) {
        r.x = 0;
        r.width = screen.width;
    }
    if (r.height >= screen.height - 1) {
        r.y = 0;
        r.height = screen.height;
    }
    return !Inside(r, screen);
}

/// The guide's highlight appears whenever a beginner is idle. It pulses and turns around a control, also at the edge of
/// the screen.
bool IsGuideGlow(const SceneObject& object) { return PathOf(object).find("HighlightEffect") != std::string::npos; }

bool HasPlaceholder(const std::string& text) {
    for (size_t open = text.find('{'); open != text.npos; open = text.find('{', open + 1))
        if (const size_t end = text.find_first_of("} ", open); end != text.npos && text[end] == '}' && end > open + 1)
            return true;
    return false;
}

float Depth(const Component& component) { return component.Object().Position().z; }
std::string Quoted(const Text& text) { return "\"" + text.shown + "\" (" + PathOf(text.mesh->Object()) + ")"; }

/// Checks the visible parts of the top window, or of the whole UI if no window is open.
class Inspection {
public:
    std::vector<std::string> faults;

    explicit Inspection(const std::vector<std::string>& exceptNodes) : exceptNodes(exceptNodes), texts(DrawnTexts()) {
        for (const auto& each : Scene::FindAll<Kit2dSprite>())
            if (each->Enabled() && each->CurrentSprite() && each->Color().a > 0.05f)
                sprites.push_back({each, OnScreen(each->Object(), RectOf(each->Bounds()))});
        FindTopWindow();
        std::erase_if(texts, [&](const Text& each) { return !Counts(*each.mesh, each.rect); });
        std::erase_if(sprites, [&](const Sprite& each) { return !Counts(*each.sprite, each.rect); });

        for (const Sprite& each : sprites)
            if (SticksOut(each.rect) && !IsGuideGlow(each.sprite->Object()))
                faults.push_back(PathOf(each.sprite->Object()) + " lies outside the screen");
        for (const Text& each : texts) CheckText(each);
        for (const auto& each : Scene::FindAll<Kit2dUIItem>()) CheckButton(*each);
    }

private:
    struct Sprite {
        Ref<Kit2dSprite> sprite;
        Rect rect;
    };

    void FindTopWindow() {
        float nearest = INFINITY;
        const auto consider = [&](const Component& part, const Rect& rect) {
            const auto window = WindowOf(part.Object());
            if (!window || !HasArea(Overlap(rect, WholeScreen())) || Depth(part) >= nearest) return;
            nearest = Depth(part);
            top = window;
        };
        for (const Sprite& each : sprites) consider(*each.sprite, each.rect);
        for (const Text& each : texts) consider(*each.mesh, each.rect);
    }

    bool Counts(const Component& part, const Rect& rect) const {
        for (const SceneObject* each = &part.Object(); each; each = each->Parent().Get())
            if (std::ranges::count(exceptNodes, each->name)) return false;
        return HasArea(rect) && !IsParked(rect) && InInterface(part.Object()) && (!top || part.Object().IsBelow(*top));
    }

    void CheckText(const Text& text) {
        if (!Inside(text.rect, WholeScreen())) faults.push_back(Quoted(text) + " lies outside the screen");
        if (text.shown.find("TEXT_ERROR") != std::string::npos) faults.push_back(Quoted(text) + " is a missing text");
        if (HasPlaceholder(text.shown)) faults.push_back(Quoted(text) + " has an unfilled placeholder");
        if (const Sprite* panel = PanelThatItLeaves(text))
            faults.push_back(Quoted(text) + " runs out of " + PathOf(panel->sprite->Object()));
        for (const Text* other = texts.data(); other != &text; other++)
            if (Collide(text, *other)) faults.push_back(Quoted(*other) + " and " + Quoted(text) + " overlap");
    }

    // Texts may overlap if a panel is between them, and so may the letters of an animated line.
    bool Collide(const Text& a, const Text& b) const {
        const auto line = a.mesh->Object().Parent();
        if (line && line == b.mesh->Object().Parent() && line->Get<AnimatedTextShower>()) return false;
        const Rect both = Overlap(Grown(a.rect, -1.5f), Grown(b.rect, -1.5f));
        const float near = std::min(Depth(*a.mesh), Depth(*b.mesh)), far = std::max(Depth(*a.mesh), Depth(*b.mesh));
        return HasArea(both) && std::ranges::none_of(sprites, [&](const Sprite& each) {
                   const float depth = Depth(*each.sprite);
                   return depth > near && depth < far && each.sprite->Color().a > 0.9f && Inside(both, each.rect);
               });
    }

    // A text's panel is the nearest sliced sprite in the scene tree that is behind the text's centre. Thin bars don't
    // count.
    const Sprite* PanelThatItLeaves(const Text& text) const {
        for (Ref<SceneObject> branch = &text.mesh->Object(); branch; branch = branch->Parent()) {
            const Sprite* left = nullptr;
            for (const Sprite& each : sprites) {
                const SceneObject& object = each.sprite->Object();
                if ((branch != &object && branch != object.Parent()) || !As<Kit2dSlicedSprite>(each.sprite)) continue;
                if (Depth(*each.sprite) < Depth(*text.mesh) || !each.rect.Contains(CenterOf(text.rect))) continue;
                if (Inside(text.rect, each.rect)) return nullptr;
                if (each.rect.height >= 20 * LayoutPixel()) left = &each;
            }
            if (left) return left;
        }
        return nullptr;
    }

    void CheckButton(const Kit2dUIItem& item) {
        const auto box = item.Object().Get<BoxCollider>();
        const Rect area = TouchArea(item);
        if (!box || !box->Enabled() || !item.Enabled() || !Counts(item, area) || Inside(WholeScreen(), area)) return;
        // not a real button, but the area around a window in portrait mode
        if (item.Object().GetInParents<OrvaneUIBoundary>()) return;
        if (const std::string whyNot = ReachOf(item).whyNot; !whyNot.empty())
            faults.push_back("the button " + PathOf(item.Object()) + " " + whyNot);
    }

    const std::vector<std::string>& exceptNodes;
    std::vector<Text> texts;
    std::vector<Sprite> sprites;
    Ref<SceneObject> top;
};

} // namespace

std::vector<std::string> Player::Faults(const std::vector<std::string>& exceptNodes) {
    Step(0);
    return Inspection(exceptNodes).faults;
}

namespace {

/// Hides the notices over the field from all cameras for as long as this object exists.
class WithoutNotices {
public:
    WithoutNotices() {
        for (const auto& camera : Scene::FindAll<Camera>())
            masks.emplace_back(camera, std::exchange(camera->layerMask, camera->layerMask & ~(1 << Unseen)));
        if (const auto notices = PassingNotices())
            for (SceneObject* each : notices->Tree(true))
                layers.emplace_back(each, std::exchange(each->layer, Unseen));
    }
    ~WithoutNotices() {
        for (const auto& [object, layer] : layers)
            if (object) object->layer = layer;
        for (const auto& [camera, mask] : masks)
            if (camera) camera->layerMask = mask;
    }

private:
    static constexpr int Unseen = 31;
    std::vector<std::pair<Ref<SceneObject>, int>> layers;
    std::vector<std::pair<Ref<Camera>, int>> masks;
};

} // namespace

void Player::Picture(const std::string& name, const std::vector<std::string>& exceptNodes, Here here) {
    Wait(0.4); // wait until windows have slid or faded in
    // Software rendering is slow, so only this frame is drawn.
    const bool wasOpen = Screen::IsOpen();
    if (!wasOpen) Screen::Open({name, Screen::Width(), Screen::Height(), false});
    std::optional<WithoutNotices> hidden;
    if (!picturesShowNotices) hidden.emplace();
    MixedCall::MixAlways(false); // don't mix textures, as with software rendering
    Step(0);
    MixedCall::MixAlways();
    const std::filesystem::path file = std::filesystem::path("build/pictures") / GivenScreen().name / (name + ".png");
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file, std::ios::binary) << Screen::Shot().ToPng(true);
    if (!wasOpen) Screen::Close();

    for (const std::string& fault : Faults(exceptNodes))
        ADD_FAILURE_AT(here.file_name(), static_cast<int>(here.line())) << "In " << file.string() << ": " << fault;
}
