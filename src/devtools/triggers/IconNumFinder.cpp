/*
 * Turns a list of sprite names into a column of labelled icons and collects their ids. IconFinding
 * removes the column of the previous run, makes a new container, and then copies the icon template
 * once for each name. The copy's sprite is set by name, and the id it then reports goes to both
 * the label and iconNameSave.
 */
#include "devtools/triggers/IconNumFinder.h"

#include "engine/Fields.h"
#include "engine/Scene.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/util/GameObjectUtils.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(IconNumFinder);

static constexpr float RowHeight = 10;

void IconNumFinder::NameFields(Fields& f) {
    f("iconName", iconName);
    f("icon", icon);
    f("emptyObj", emptyObj);
    f("iconNameSave", iconNameSave);
    f.Action("IconFinding", &IconNumFinder::IconFinding);
}

void IconNumFinder::IconFinding() {
    // Must come before the new container gets the same name, or the search could find the new one.
    // The old column has to be gone at once, not at the end of the frame.
    DestroyNow(Scene::Find("Setting"));
    const auto container = Instantiate(emptyObj, &Object());
    container->SetLocalPosition({});
    container->name = "Setting";
    text = GameObjectUtils::GetChild(icon, 0);
    iconNameSave.clear();

    int number = 0;
    // "\r\n" counts as an empty name in between
    for (size_t start = 0; start <= iconName.size(); number++) {
        // After the last separator the search returns npos, which is cut to the length. For "a\nb"
        // the names span 0 to 1 and 2 to 3; start then becomes 4, which is past the size of 3, and
        // the loop ends. An empty iconName still makes one row.
        const size_t end = std::min(iconName.find_first_of(sp, start), iconName.size());
        const auto copy = Instantiate(icon, container);
        // Rows go downwards: the first is at 0, the second at -10.
        copy->SetLocalPosition({0, -RowHeight * static_cast<float>(number), 0});
        copy->name = "ICON" + std::to_string(number + 1);
        copy->SetActive(true);
        const auto sprite = copy->Get<Kit2dSprite>();
        sprite->SetSprite(iconName.substr(start, end - start));
        // Read after SetSprite, since the id belongs to the sprite just chosen.
        const std::string id = std::to_string(sprite->SpriteId());
        const auto label = copy->Child(0)->Get<CustomTextMesh>();
        label->SetText(id);
        label->ForceRebuild();
        iconNameSave += id + "\n";
        start = end + 1;
    }
}
