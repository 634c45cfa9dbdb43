// The record in which clients look up their servers when they start.
#pragma once
#include "peer/web/WebServer.h"

namespace peer {

struct ServerRecord {
    static const std::vector<Faults::Kind> kFaults;

    std::string clientVersion;  // of the client's build
    // Encrypted, as clients expect it.
    WebServer::Answer Answer(const WebServer::Request& request, Faults& faults) const;
};

}  // namespace peer
