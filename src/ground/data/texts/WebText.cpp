#include "ground/data/texts/WebText.h"

#include "engine/net/WebRequest.h"
#include "ground/core/edition/Language.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/texts/CustomUtilsText.h"

Observable<std::string> DownloadText(const std::string& url) {
    std::vector<std::string> headers;
    if (const Language* own = Language::GetByKey(UserGameSettings::LanguageSetting()))
        headers.push_back("Accept-Language: " + std::string(own->SystemName()));
    return WebRequest::Get(CustomUtils::URLNoCache(url), headers).TimeOut(60);
}
