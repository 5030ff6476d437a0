#include "sample/server/Downloads.h"

#include "ground/core/edition/Language.h"
#include "ground/core/util/AesEncrypter.h"
#include "sample/files/Files.h"
#include "sample/files/SampleBundles.h"
#include "sample/files/SampleData.h"
#include "sample/server/Edition.h"
#include "sample/server/Server.h"
#include "sample/server/User.h"

namespace {

struct Sizes {
    int plain = 0, zipped = 0; // 0: the world has no such table
};

/// Clients that know the world load its tables anew with each of its runs: they may have changed, and so have the keys.
struct Starts {
    int16_t count = 0;
};

struct Catalog {
    using OfThisRun = void;
    std::map<uint8_t, Sizes> tables;                    // by type; of texts, the English ones
    std::map<std::pair<uint8_t, uint8_t>, Sizes> texts; // by type and language
};

Sizes Offer(Files& files, const OrvaneDataDBType& type, const Language& language, const std::string& key, int edition) {
    const std::string name = SampleData::FileName(type, language.Code);
    const auto offer = [&](const std::string& path, const Bytes& bytes) {
        const Files::Page page{TextFrom(bytes)};
        if (!page.body.empty()) files.SetPage(path, [page](const std::string&) { return page; });
        return static_cast<int>(page.body.size());
    };
    const auto [plain, zipped] = SampleData::Download(type, language.Code, key, edition);
    return {offer("/resources/" + name, plain), offer("/resources/Z" + name, zipped)};
}

/// The flag says "not for clients" in the list of all tables, and "zipped" in that of the texts.
std::shared_ptr<GSObject> VersionEntry(User& user, uint8_t type, const Sizes& sizes, bool flag) {
    auto entry = std::make_shared<GSObject>();
    entry->PutByte("1", type);
    entry->PutShort("2", user.world.Of<Starts>().count);
    entry->PutByte("3", flag);
    entry->PutInt("4", sizes.plain);
    entry->PutInt("5", sizes.zipped);
    return entry;
}

} // namespace

void OfferDownloads(Files& files, Server& server) {
    const auto newKey = [] { return Crypto::ToHex(Crypto::RandomBytes(16)); };
    const DataKeys keys{newKey(), newKey()};
    int edition = 0;
    server.Do([&](World& world) { edition = world.Of<Edition>().number; });
    Catalog catalog;
    for (const OrvaneDataDBType& type : OrvaneDataDBType::GetValues()) {
        catalog.tables[type.Key] = Offer(files, type, *Language::ENGLISH, keys.iv, edition);
        if (SampleData::IsOfTexts(&type))
            for (const Language& language : Language::Rows())
                catalog.texts[{type.Key, language.Key}] = Offer(files, type, language, keys.iv, edition);
    }
    SampleBundles::Offer(files);
    server.Do([&](World& world) {
        world.Of<Starts>().count++;
        world.Of<DataKeys>() = keys;
        world.Of<Catalog>() = catalog;
    });
}

COMMAND(RESOURCE_VERSION) {
    const Catalog& catalog = user.world.Of<Catalog>();
    const auto items = std::make_shared<GSArray>();
    for (const auto& [type, sizes] : catalog.tables) {
        const bool isServerDB = sizes.plain == 0; // so the client doesn't ask for it
        items->AddGSObject(VersionEntry(user, type, sizes, isServerDB));
    }
    reply.PutShort("3", user.world.Of<Starts>().count);
    reply.PutGSArray("4", items);
    reply.PutGSArray("5", std::make_shared<GSArray>());
    const AesEncrypter cipher(user.token);
    const DataKeys& keys = user.world.Of<DataKeys>();
    reply.PutByteArray("k1", std::make_shared<ByteArray>(cipher.encrypt(BytesOf(keys.key))));
    reply.PutByteArray("k2", std::make_shared<ByteArray>(cipher.encrypt(BytesOf(keys.iv))));
}

COMMAND(RESOURCE_COUNTRY) {
    const Catalog& catalog = user.world.Of<Catalog>();
    const auto versions = std::make_shared<GSArray>(), languages = std::make_shared<GSArray>();
    for (const auto& [type, sizes] : catalog.tables)
        if (SampleData::IsOfTexts(OrvaneDataDBType::GetByKey(type)))
            versions->AddGSObject(VersionEntry(user, type, sizes, true));
    for (const auto& [which, sizes] : catalog.texts) {
        const auto entry = std::make_shared<GSObject>();
        entry->PutByte("1", which.first);
        entry->PutByte("2", which.second);
        entry->PutInt("3", sizes.plain);
        entry->PutInt("4", sizes.zipped);
        languages->AddGSObject(entry);
    }
    reply.PutGSArray("4", versions);
    reply.PutGSArray("6", languages);
}
