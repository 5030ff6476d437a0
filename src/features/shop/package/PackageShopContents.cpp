/*
 * Connects a package tab to its shop window: shows and repaints the tab, and raises the window's
 * mask while it is blocked.
 */
#include "features/shop/package/PackageShopContents.h"

#include "features/shop/package/PackageShopUI.h"

void PackageShopContents::Init(PackageShopUI& parent) {
    parentUI = &parent;
    Build();
}

void PackageShopContents::TurnOn() {
    Object().SetActive(true);
    Repaint();
}

void PackageShopContents::SetBlock(bool block) {
    blockVal = block;
    parentUI->billingMask->SetActive(block);
}
