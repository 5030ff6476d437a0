#include "ground/ui/framework/windows/OrvaneUIBaseView.h"

#include "engine/Fields.h"

COMPONENT(OrvaneUIBaseView);

void OrvaneUIBaseView::NameFields(Fields& f) { f("uiContainer", uiContainer); }

void UIContainer::NameFields(Fields& f) {
    f("keyList", keyList);
    f("valueList", valueList);
}

void UIContainer::Init() {
    containerDic.emplace();
    for (size_t i = 0; i < std::min(keyList.size(), valueList.size()); i++)
        if (!containerDic->emplace(keyList[i], valueList[i]).second)
            throw KeyError("two parts are named " + keyList[i]);
}

void UIContainer::Clear() {
    if (containerDic) containerDic->clear();
}

Ref<SceneObject> UIContainer::Find(const std::string& key) const {
    if (!containerDic) throw AbsentError("Dictionary is Null");
    const auto found = containerDic->find(key);
    if (found == containerDic->end()) throw KeyError("해당하는 키를 찾을 수 없습니다. (not found key): " + key);
    return found->second;
}
