#include "ground/data/db/PageCodec.h"

#include "engine/Crypto.h"
#include "ground/data/db/SQLiteQuery.h"
#include "ground/data/db/SqlCipher.h"

// The key text is already random, so it doesn't need the slow key derivation that protects passwords. This passes a
// finished page key, and files open at once.
static std::string PageKey(const std::string& key) {
    return key.empty() ? "" : "x'" + Crypto::ToHex(Crypto::Sha256(BytesOf(key))) + "'";
}

void PageCodec::Key(const SQLiteDB& db, const std::string& key) {
    const std::string pageKey = PageKey(key);
    sqlite3_key(db.Connection(), pageKey.data(), static_cast<int>(pageKey.size()));
}

void PageCodec::Attach(const SQLiteDB& db, const std::string& path, const std::string& name, const std::string& key) {
    SQLiteQuery attach(db, "ATTACH ? AS " + QuotedName(name) + " KEY ?");
    attach.Bind(path);
    attach.Bind(PageKey(key));
    attach.Step();
}

// Doesn't use sqlite3_rekey: for an unencrypted file that reports success, but doesn't encrypt it.
void PageCodec::Export(SQLiteDB& db, const std::string& attachedName) {
    SQLiteQuery copy(db, "SELECT sqlcipher_export(?)");
    copy.Bind(attachedName);
    copy.Step();
}
