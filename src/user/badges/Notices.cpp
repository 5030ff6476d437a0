#include "user/badges/Notices.h"

#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/texts/cText.h"

void TellInField(const std::string& text) { ShowSmallNotice(text); }
void TellInField(int textId) { TellInField(cText::GetText(textId)); }

void WarnInField(const std::string& text) { AddNotice({NotificationType::IMPORTANT, 0, 5, text}); }
void WarnInField(int textId) { WarnInField(cText::GetText(textId)); }
