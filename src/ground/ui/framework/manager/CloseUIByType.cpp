/*
 * Closes only the lowest window of a type, looked up first in the normal and then in the system
 * list.
 */
#include "ground/ui/framework/manager/CloseUIByType.h"

#include "ground/ui/framework/manager/OrvaneUIManager.h"

void CommonUtil::CloseUIByType(const UIControlType* type) {
    if (const auto window = OrvaneUIManager::FindUIControlByUIView(type)) window->CloseIfNotDestoried();
}

void CommonUtil::CloseUIByType(std::initializer_list<const UIControlType*> types) {
    for (const UIControlType* type : types) CloseUIByType(type);
}
