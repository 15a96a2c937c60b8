/*
 * Keeps each record in a file of its own, sealed with AES-256-GCM under a key that lies in the
 * same folder. save() prints the record, seals it and writes nonce, tag and ciphertext in that
 * order; read() takes the file apart the same way and parses the text only if the tag fits. Both
 * get the key from secret(), which goes to the folder each time.
 */
#include "platform/files/Store.h"

#include "platform/core/Log.h"
#include "platform/core/Secure.h"

#include <openssl/evp.h>

namespace platform {

namespace {
constexpr std::size_t secretSize = 32, nonceSize = 12, tagSize = 16;
const Logger logger("platform::Store");

unsigned char* raw(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
const unsigned char* raw(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

/// AES-256-GCM, one way or the other. `about` is not in the result, but must be the same both times.
std::optional<std::string> crypt(bool encrypt, std::string_view secret, std::string_view nonce,
                                 std::string_view about, std::string_view text, std::string& tag) {
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                                 &EVP_CIPHER_CTX_free);
    std::string result(text.size(), '\0');
    int size = 0;
    // When decrypting, the tag must be set before the final step, which compares it; when
    // encrypting, it can be fetched only after that step. GCM adds no padding, so the result is as
    // long as the text.
    const bool done =
        EVP_CipherInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, raw(secret), raw(nonce), encrypt)
        && (encrypt || EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, tagSize, tag.data()))
        && EVP_CipherUpdate(cipher.get(), nullptr, &size, raw(about), static_cast<int>(about.size()))
        && EVP_CipherUpdate(cipher.get(), raw(result), &size, raw(text), static_cast<int>(text.size()))
        && EVP_CipherFinal_ex(cipher.get(), raw(result) + size, &size)
        && (!encrypt || EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, tagSize, tag.data()));
    return done ? std::optional(std::move(result)) : std::nullopt;
}
} // namespace

Store::Store(const WritableFolder& storage, const std::string& name) : storage_(storage), name_(name) {}

std::string Store::place(std::string_view key) const { return name_ + "/" + fileNameFor(key) + ".record"; }

/// The key of all records, made when there is none. It is not replaced while it is there but can't be read.
std::string Store::secret() const {
    const std::string name = name_ + "/key";
    const auto held = storage_.read(name);
    // A key file of another length falls through and is replaced, and what was sealed with it then
    // reads as missing. One that is there but unreadable gives an empty text, which callers take
    // as failure.
    if (held ? held->size() == secretSize : storage_.has(name)) return held.value_or("");
    const std::string made = secureBytes(secretSize);
    return storage_.write(name, made) ? made : "";
}

bool Store::save(std::string_view key, const Json& record) {
    // Each save asks for a new nonce, as GCM must not meet the same one twice under a key.
    const std::string secret = this->secret(), nonce = secureBytes(nonceSize);
    std::string tag(tagSize, '\0');
    // The record's key goes in as `about`, so a file moved to another record's place fails to
    // decrypt.
    const auto sealed = secret.empty() ? std::nullopt : crypt(true, secret, nonce, key, record.print(), tag);
    if (!sealed) logger.error("{0} can't be encrypted", key);
    return sealed && storage_.write(place(key), nonce + tag + *sealed);
}

Json Store::read(std::string_view key) const {
    const auto bytes = storage_.read(place(key));
    if (!bytes) return {};
    if (const std::string secret = this->secret(); !secret.empty() && bytes->size() >= nonceSize + tagSize) {
        std::string tag = bytes->substr(nonceSize, tagSize);
        const auto text = crypt(false, secret, bytes->substr(0, nonceSize), key,
                                std::string_view(*bytes).substr(nonceSize + tagSize), tag);
        if (text) return Json::parse(*text);
    }
    logger.error("{0} can't be decrypted", key);
    return {};
}

bool Store::remove(std::string_view key) { return storage_.remove(place(key)); }
// Takes the key along with the records; the next save makes a new one.
bool Store::clear() { return storage_.remove(name_); }

} // namespace platform
