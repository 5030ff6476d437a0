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
    int plain = 0, zipped = 0; // in bytes; 0 if the world has no such table
};

/// Saved between runs, so that phones download only the tables that have changed.
struct Versions {
    struct Table {
        std::string hash;
        int16_t version = 0;
    };
    std::map<uint8_t, Table> tables; // by type
    int16_t newest = 0;
};

struct Catalog {
    using NotSaved = void;
    std::map<uint8_t, Sizes> tables;                    // by type; English ones for texts
    std::map<std::pair<uint8_t, uint8_t>, Sizes> texts; // by type and language
};

Sizes Offer(Files& files, const std::string& name, const std::string& content, const std::string& key) {
    if (content.empty()) return {};
    const auto offer = [&](const std::string& path, const Bytes& bytes) {
        const Files::Page page{TextFrom(bytes)};
        files.SetPage(path, [page](const std::string&) { return page; });
        return static_cast<int>(page.body.size());
    };
    const auto [plain, zipped] = SampleData::Download(name, content, key);
    return {offer("/resources/" + name, plain), offer("/resources/Z" + name, zipped)};
}

/// `flag` means "not for clients" in the list of all tables, and "zipped" in the list of texts.
std::shared_ptr<GSObject> VersionEntry(User& user, uint8_t type, const Sizes& sizes, bool flag) {
    auto entry = std::make_shared<GSObject>();
    entry->PutByte("1", type);
    entry->PutShort("2", user.world.Of<Versions>().tables[type].version);
    entry->PutByte("3", flag);
    entry->PutInt("4", sizes.plain);
    entry->PutInt("5", sizes.zipped);
    return entry;
}

} // namespace

void OfferDownloads(Files& files, Server& server) {
    int edition = 0;
    DataKeys keys;
    Versions versions;
    server.Do([&](World& world) {
        edition = world.Of<Edition>().number;
        keys = world.Of<DataKeys>();
        versions = world.Of<Versions>();
    });
    if (keys.iv.empty()) keys = {Crypto::ToHex(Crypto::RandomBytes(16)), Crypto::ToHex(Crypto::RandomBytes(16))};

    keys.port = files.Port();

    Catalog catalog;
    const int16_t next = versions.newest + 1;
    for (const OrvaneDataDBType& type : OrvaneDataDBType::GetValues()) {
        std::map<const Language*, std::string> contents;
        Crypto::Digest digest("SHA256");
        for (const Language& language : Language::Rows())
            if (&language == Language::ENGLISH || SampleData::IsOfTexts(&type))
                digest.Add(BytesOf(contents[&language] = SampleData::Content(type, language.Code, edition)));
        Versions::Table& table = versions.tables[type.Key];
        if (const std::string hash = Crypto::ToHex(digest.Finish()); std::exchange(table.hash, hash) != hash)
            table.version = versions.newest = next;
        for (const auto& [language, content] : contents) {
            const std::string name = SampleData::FileName(type, language->Code, table.version);
            const Sizes sizes = Offer(files, name, content, keys.iv);
            if (language == Language::ENGLISH) catalog.tables[type.Key] = sizes;
            if (SampleData::IsOfTexts(&type)) catalog.texts[{type.Key, language->Key}] = sizes;
        }
    }
    SampleBundles::Offer(files);
    server.Do([&](World& world) {
        world.Of<DataKeys>() = keys;
        world.Of<Versions>() = versions;
        world.Of<Catalog>() = catalog;
    });
}

COMMAND(RESOURCE_VERSION) {
    const Catalog& catalog = user.world.Of<Catalog>();
    const auto items = std::make_shared<GSArray>();
    for (const auto& [type, sizes] : catalog.tables) {
        const bool isServerDB = sizes.plain == 0; // so that the client doesn't request it
        items->AddGSObject(VersionEntry(user, type, sizes, isServerDB));
    }
    reply.PutShort("3", user.world.Of<Versions>().newest);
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
