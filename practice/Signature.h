#pragma once

#include "practice/http/Server.h"

namespace practice {

// Who a request says it comes from: the six signature fields, from its query or its header.
Fields signatureOf(const Request& request);

// The signature that a request to this address with these fields must carry.
std::string sign(const std::string& method, const std::string& address, Fields fields,
                 const std::string& secret);

// Whether a request was signed with the secret. The address is that of this server as the client calls it.
bool isSigned(const Request& request, const std::string& secret);

} // namespace practice
