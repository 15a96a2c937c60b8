#pragma once

#include "src/kessit/ClientNetwork.h"

#include <functional>
#include <memory>

namespace bingo {

using IClientNetworkFactory =
    std::function<std::unique_ptr<ClientNetwork>(DataFilter& codec, const ClientConfig& settings)>;

/// Makes clients. The codec must outlive them.
struct ClientNetworkFactory {
    /// Clients on real sockets.
    static std::unique_ptr<ClientNetwork> defaultClientNetwork(DataFilter& codec,
                                                               const ClientConfig& settings);

    /// Another factory may stand in its place.
    static inline IClientNetworkFactory current = defaultClientNetwork;
    static std::unique_ptr<ClientNetwork> create(DataFilter& codec, const ClientConfig& settings) {
        return current(codec, settings);
    }
};

} // namespace bingo
