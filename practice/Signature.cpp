/*
 * Checks OAuth 1.0 signatures made with HMAC-SHA1. isSigned takes the sender's fields from
 * signatureOf, rebuilds the request as the client must have signed it, lets sign compute the
 * expected value from the shared secret and compares the two. A POST carries its signature fields
 * in the Authorization header, other requests among their ordinary fields.
 */
#include "practice/Signature.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <algorithm>

namespace practice {

namespace {

std::string encode(std::string_view text) { return platform::percentEncoded(text, "-_.!~*'()"); }

} // namespace

Fields signatureOf(const Request& request) {
    Fields signature;
    if (!request.isPost) {
        for (const auto& field : request.fields)
            if (field.first.starts_with("oauth_")) signature.push_back(field);
        return signature;
    }
    const auto header = request.headers.find("authorization");
    if (header == request.headers.end() || !header->second.starts_with("OAuth ")) return signature;
    std::string_view list = std::string_view(header->second).substr(6);
    while (!list.empty()) {
        const std::string_view field = list.substr(0, list.find(','));
        // The last field has no comma after it, hence the min: remove_prefix must not go past the
        // end.
        list.remove_prefix(std::min(list.size(), field.size() + 1));
        const auto sign = field.find("=\"");
        // The length test rejects a field such as a=" where the opening quote is also the last
        // character. One malformed field discards the whole header.
        if (sign == field.npos || !field.ends_with('"') || field.size() < sign + 3) return {};
        const std::string_view name = field.substr(0, sign),
                               value = field.substr(sign + 2, field.size() - sign - 3);
        // Only the signature is decoded, because isSigned compares it with plain Base64.
        signature.emplace_back(name, name == "oauth_signature" ? platform::percentDecoded(value)
                                                               : std::string(value));
    }
    return signature;
}

std::string sign(const std::string& method, const std::string& address, Fields fields,
                 const std::string& secret) {
    // Names are encoded before the sort, so that their encoded form decides the order.
    for (auto& [name, value] : fields) name = encode(name);
    std::ranges::sort(fields);
    std::string list;
    for (const auto& [name, value] : fields) list += (list.empty() ? "" : "&") + name + "=" + encode(value);

    // The list is encoded a second time as a whole, which turns the & between two fields into %26.
    // The key ends in & because no token secret follows.
    const std::string text = method + "&" + encode(address) + "&" + encode(list), key = secret + "&";
    // Base64 makes 4 characters of 3 bytes, so twice the digest is enough: the 20 bytes of SHA-1
    // become 28 characters.
    unsigned char digest[EVP_MAX_MD_SIZE], base64[EVP_MAX_MD_SIZE * 2];
    unsigned size = 0;
    HMAC(EVP_sha1(), key.data(), int(key.size()), reinterpret_cast<const unsigned char*>(text.data()),
         text.size(), digest, &size);
    return {reinterpret_cast<char*>(base64), std::size_t(EVP_EncodeBlock(base64, digest, int(size)))};
}

bool isSigned(const Request& request, const std::string& secret) {
    const Fields signature = signatureOf(request);
    const std::string given = signature["oauth_signature"];
    Fields fields = request.fields;
    // Without a POST the signature fields are already in request.fields, and adding them would
    // count them twice.
    if (request.isPost) fields += signature;
    // The signature can't cover itself.
    std::erase_if(fields, [](const auto& field) { return field.first == "oauth_signature"; });

    const auto host = request.headers.find("host");
    const std::string address =
        "http://" + (host == request.headers.end() ? "" : host->second) + request.path;
    const std::string expected = sign(request.isPost ? "POST" : "GET", address, fields, secret);
    // An empty secret never passes. The sizes are compared first because CRYPTO_memcmp reads the
    // same number of bytes from both; its time doesn't depend on where they differ.
    return !secret.empty() && given.size() == expected.size()
           && CRYPTO_memcmp(given.data(), expected.data(), given.size()) == 0;
}

} // namespace practice
