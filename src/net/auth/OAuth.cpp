/*
 * Signs a request with HMAC-SHA1 over its method, address and parameters. setPlayer() has to come
 * first, since filterRequest() throws without a key and a secret. filterRequest() gathers the form
 * and the oauth fields, prepareRequestSignature() adds the parameters in the address and signs,
 * and the result goes into the form of a GET or into an Authorization header.
 */
#include "src/net/auth/OAuth.h"

#include "platform/core/Secure.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <algorithm>
#include <chrono>
#include <stdexcept>

namespace bingo {

using platform::HttpFields;
using platform::HttpRequest;

namespace {

std::string encoded(std::string_view text) { return platform::percentEncoded(text, "-_.!~*'()"); }

/// "name=value&name=value", in the order of the encoded names, then of the plain values.
std::string normalizeParameters(HttpFields parameters) {
    for (auto& [name, value] : parameters) name = encoded(name);
    std::sort(parameters.begin(), parameters.end());
    std::string text;
    for (const auto& [name, value] : parameters)
        text += (text.empty() ? "" : "&") + name + "=" + encoded(value);
    return text;
}

std::string hmacSha1(const std::string& key, const std::string& text) {
    // SHA-1 gives 20 bytes, which make 28 letters of base64, and EVP_EncodeBlock writes a closing
    // zero behind them.
    unsigned char digest[EVP_MAX_MD_SIZE], base64[EVP_MAX_MD_SIZE * 2];
    unsigned size = 0;
    HMAC(EVP_sha1(), key.data(), static_cast<int>(key.size()),
         reinterpret_cast<const unsigned char*>(text.data()), text.size(), digest, &size);
    return {base64, base64 + EVP_EncodeBlock(base64, digest, static_cast<int>(size))};
}

} // namespace

std::string prepareRequestSignature(const HttpRequest& request, HttpFields parameters,
                                    const std::string& key) {
    const std::string_view url = request.url;
    // Without a "?" the mark is the whole length, and the query comes out empty instead of out of
    // range. An address "/a?b=1" is signed as "/a", with b=1 among the parameters.
    const auto mark = std::min(url.size(), url.find('?'));
    std::string_view query = url.substr(std::min(url.size(), mark + 1));
    query = query.substr(0, query.find_first_of("?#"));
    for (auto& field : platform::formDecoded(query)) parameters.push_back(std::move(field));
    // The parameters are encoded once more as one text, so a blank in a value, "%20" by then, is
    // signed as "%2520".
    return hmacSha1(key, request.method + "&" + encoded(url.substr(0, mark)) + "&"
                             + encoded(normalizeParameters(std::move(parameters))));
}

void OAuth::setPlayer(const std::string& appId, const std::string& userId, const std::string& token) {
    // App 12 and user 34 under the default role give "bingo_game_user__12_34".
    consumerKey = role + "__" + appId + "_" + userId;
    consumerSecret = token;
}

void OAuth::filterRequest(HttpRequest& request) const {
    if (consumerKey.empty() || consumerSecret.empty())
        throw std::logic_error("Missing consumer key or secret");
    using namespace std::chrono;
    const auto now = duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
    HttpFields signature = {{"oauth_consumer_key", consumerKey},
                            {"oauth_signature_method", "HMAC-SHA1"},
                            {"oauth_timestamp", std::to_string(now)},
                            {"oauth_nonce", platform::uniqueId()},
                            {"oauth_version", "1.0"}};
    HttpFields parameters = request.form;
    parameters.insert(parameters.end(), signature.begin(), signature.end());
    // The key ends in "&" with nothing behind it, where OAuth 1.0 has the token's secret.
    const std::string signedWith =
        prepareRequestSignature(request, std::move(parameters), consumerSecret + "&");
    const bool inQuery = request.method == "GET";
    // Put in only now, since a signature can't cover itself. Base64 may hold "+", "/" and "=", so
    // the header gets it encoded.
    signature.insert(signature.begin() + 2, {"oauth_signature", inQuery ? signedWith : encoded(signedWith)});

    if (inQuery) {
        request.form.insert(request.form.end(), signature.begin(), signature.end());
        return;
    }
    std::string header;
    for (const auto& [name, value] : signature)
        header += (header.empty() ? "OAuth " : ",") + name + "=\"" + value + "\"";
    request.headers.emplace_back("Authorization", header);
}

} // namespace bingo
