#include "app/patch/datacheck/DBVersionInfo.h"

#include "engine/Format.h"
#include "engine/device/Preferences.h"
#include "ground/core/edition/Language.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/net/NetworkManager.h"

DBVersionInfo::DBVersionInfo(const OrvaneDataDBType* type)
    : type(type), clientVersion(static_cast<int16_t>(Preferences::GetInt(type->GetDataTypeKey(), -1))),
      language(UserGameSettings::LanguageSetting()) {
    if (IsLanguage() && Preferences::GetInt(type->GetLanguageKey(), language) != language) clientVersion = -1;
}

void DBVersionInfo::Update(int16_t version, bool useZip, int plainSize, int zipSize) {
    serverVersion = version;
    use_zip = useZip;
    size = plainSize;
    zip_size = zipSize;
    downURL = NetworkManager::Instance()->orvaneServerInfo.dataDownURL + GetResourceFormat();
}

bool DBVersionInfo::IsLanguage() const {
    return type == OrvaneDataDBType::LANGUAGE || type == OrvaneDataDBType::SCENARIO_LANGUAGE;
}

std::string DBVersionInfo::MakeFileName() const {
    const std::string name = Format("{0}_{1}", type->fileName(), serverVersion);
    const Language* ofTexts = IsLanguage() ? Language::GetByKey(language) : nullptr;
    return ofTexts ? Format("{0}.{1}", name, ofTexts->Code) : name;
}

int64_t DBVersionInfo::BytesToFetch() {
    int64_t bytes = 0;
    for (const auto& each : *dbList)
        if (each->needUpdate) bytes += each->DownloadSize();
    return bytes;
}

std::shared_ptr<DBVersionInfo> DBVersionInfo::Find(const OrvaneDataDBType* type) {
    const auto found = std::ranges::find(*dbList, type, &DBVersionInfo::type);
    return found == dbList->end() ? nullptr : *found;
}
