/*
 * Links handler objects into a list as they are constructed; AddAll then lets each add its
 * commands to the given server.
 */
#include "OfflineServer/OfflineServerHandlers.h"

namespace Kvd::ServerProtocol::Offline {

static const OfflineServerHandlers* first = nullptr;

OfflineServerHandlers::OfflineServerHandlers(Add add) : _add(add), _next(std::exchange(first, this)) {}

void OfflineServerHandlers::AddAll(OfflineServer& server) {
    for (const OfflineServerHandlers* entry = first; entry; entry = entry->_next) entry->_add(server);
}

} // namespace Kvd::ServerProtocol::Offline
